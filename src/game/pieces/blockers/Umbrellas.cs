using WqKit;

namespace Brisklume;

/// <summary>A parasol on a stand, with a medal for each colour that it wants. They shine as soon as it has got them.</summary>
public sealed class ElementUmbrellaView : Element
{
    /// <summary>A colour flies to it for so long.</summary>
    const float Arrival = 0.4f;

    const float Radius = 0.64f, Gathering = 0.25f, HitTime = 1.14f, EndTime = 2.4f;

    /// <summary>As many as an umbrella can want.</summary>
    public Skeleton[] medals = [];

    readonly List<ElementColor> _colors = [];

    /// <summary>They stand in a ring that is open at the top, where the parasol is.</summary>
    protected override void InitView()
    {
        base.InitView();
        _colors.Clear();
        _colors.AddRange(element!.umbrellaColorsGot.Concat(element.umbrellaColorsToGet).Order());
        for (var i = 0; i < medals.Length; i++)
        {
            var medal = medals[i];
            medal.Object.StopAllActions();
            medal.Object.SetActive(i < _colors.Count && !element.isDead);
            if (i >= _colors.Count) continue;
            var (sin, cos) = MathF.SinCos(MathF.Tau * (0.25f + (i + 1f) / (_colors.Count + 1)));
            medal.Object.LocalPosition = new(Radius * cos, Radius * sin, 0);
            medal.Skin = $"{(int)_colors[i]}";
            medal.Play("empty");
        }
        ShowColor("full", element.umbrellaColorsGot);
    }

    void ShowColor(string animation, IEnumerable<ElementColor> colors)
    {
        foreach (var color in colors) medals[_colors.IndexOf(color)].Play(animation);
    }

    public override void OnHPChange()
    {
        var hit = element!;
        ElementColor[] got = [.. hit.umbrellaColorsGot.Skip(hit.umbrellaColorsNum)];
        hit.umbrellaColorsNum = hit.umbrellaColorsGot.Count;
        After(Arrival, () =>
        {
            SoundManager.PlayUmbrellaSound(SoundManager.UmbrellaSoundType.Match, 0);
            ShowColor("got", got);
            // A blow that brought no colour has left a gap.
            if (hit.isDead) ShowColor("got", hit.umbrellaColorsToGet);
            ShowAnim("strike");
        });
        RefreshAfter(hit.isDead ? EndTime : HitTime);
    }

    public override void OnClick()
    {
        if (anim is { Playing: false }) ShowAnim("click");
    }

    /// <summary>It has got all, opens, and stands before everything else.</summary>
    public void Open()
    {
        Board?.SetBetweenItemTopAndEffect(Object);
        SoundManager.PlayUmbrellaSound(SoundManager.UmbrellaSoundType.Celected, 0);
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Umbrella/Umbrella_eliminate", Vector3.Zero, duration: 2.5f, parent: childNode);
        ShowAnim("eliminate");
        foreach (var medal in medals)
        {
            medal.Play("gone");
            medal.Object.RunAction(new WqMoveTo(Gathering, Vector3.Zero));
        }
    }
}

/// <summary>An umbrella takes a colour. With the last one it opens, and clears the board in rings around it.</summary>
/// <param name="color">What the hit brings, if anything.</param>
public sealed class ElimUmbrellaCmd(ElementModel umbrella, ElementColor color, int targetIndex) : PieceCommand
{
    const float ElIM_ANIM_DURATION = 0.78f, COLOR_BOMB_DELAY = 1.31f, BOOM_DELAY = 0.2f, CollectDelay = 0.15f, RingClosed = 1.2f;

    /// <summary>The explosion draws everything in for so long before it bursts.</summary>
    const float Swelling = 0.6f;

    readonly GridRange _range = umbrella.range;
    int _ring = 1, _lastRing;
    float _time;
    bool _carried;

    ElementUmbrellaView? View => ViewOf(umbrella) as ElementUmbrellaView;
    TargetModel? Target => targetIndex >= 0 ? LevelController.current.Alive()?.level?.targets[targetIndex] : null;

    public override void Start()
    {
        if (umbrella.umbrellaColorsToGet.Remove(color)) umbrella.umbrellaColorsGot.Add(color);
        View?.OnHPChange();
        if (umbrella.isDead) PrepareBoom();
        else Done();
    }

    void PrepareBoom()
    {
        _engine.SetCellRecvDelayTime(_range, BOOM_DELAY + COLOR_BOMB_DELAY + ElIM_ANIM_DURATION);
        var seen = _grid.activeRange;
        _lastRing = Math.Max(Math.Max(seen.maxCol - _range.maxCol, _range.minCol - seen.minCol), Math.Max(seen.maxRow - _range.maxRow, _range.minRow - seen.minRow));
        // It counts when it sets out.
        _carried = Target?.Carry() == true;
    }

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        var before = _time;
        _time += deltaTime;
        const float boom = ElIM_ANIM_DURATION + COLOR_BOMB_DELAY;
        if (Passes(ElIM_ANIM_DURATION)) View?.Open();
        if (Passes(boom - Swelling)) PlayBoomParticle();
        if (Passes(boom + CollectDelay)) Collect();
        for (; _ring <= _lastRing && _time >= boom + BOOM_DELAY * (_ring - 1); _ring++) ElimCurRange();
        if (_ring > _lastRing && _time > boom + CollectDelay) Done();

        bool Passes(float moment) => before < moment && _time >= moment;
    }

    void PlayBoomParticle()
    {
        Effects?.ShowEffectAndDestroy("Effects/Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_2", new Vector3(_range.minCol + 0.5f, _range.minRow + 0.5f, 0), duration: 2);
        SoundManager.PlayUmbrellaSound(SoundManager.UmbrellaSoundType.Explosion, Swelling);
    }

    void Collect()
    {
        if (_carried) Target?.PutDown();
        View?.ShowCollectAnim(targetIndex);
    }

    void ElimCurRange()
    {
        foreach (var (row, col) in _range.Ring(_ring))
        {
            if (_grid.GetActiveCellAt(row, col) is not { } cell) continue;
            _engine.EliminateCell(cell, ElimSource.Umbrella);
            _engine.SetCellRecvDelayTime(cell, RingClosed);
        }
        _engine.StartSideEliminate();
    }
}
