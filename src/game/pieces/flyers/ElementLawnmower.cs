using WqKit;

namespace Brisklume;

/// <summary>A cart that faces the way in which it will drive. It says how many jellies it still wants.</summary>
public sealed class ElementLawnmower : Element
{
    static readonly Color[] Tints = [Color.White, .. new[] { "#ff6240", "#43bfec", "#9de826", "#fecd00", "#e158ee", "#fa9c0b", "#ff96cf" }.Select(Color.Parse)];

    /// <summary>What is seen when a jelly comes in, and while it drives. The first part of each has its colour.</summary>
    public SceneObject collectParticles, runParticles;

    public AlarmClockNumber number;

    bool _shakes;

    /// <summary>The last cell that it has driven over, as column and row.</summary>
    Vector2 _mown;

    /// <summary>Where jellies fly into it, in cells from its own.</summary>
    public Vector2 jellyFlyOffset => element!.direction switch
    {
        Direction.Up => new(0, 0.1f),
        Direction.Down => new(0, 0.35f),
        Direction.Left => new(0.03f, 0.25f),
        Direction.Right => new(-0.08f, 0.25f),
        _ => default,
    };

    LawnmowerProgress Progress => element!.progress!;

    protected override void InitView()
    {
        (_shakes, _mown) = (false, new(element!.col, element.row));
        var faces = false;
        foreach (var cart in Object.Children[0].Children)
        {
            cart.SetActive(cart.Name == element.direction.ToString());
            faces |= cart.ActiveSelf;
        }
        if (!faces) WqDebug.LogError("lawnmower not support direction:" + element.direction);
        base.InitView();
        foreach (var effect in (ReadOnlySpan<SceneObject>)[collectParticles, runParticles])
        {
            effect.SetActive(false);
            if (effect.Children[0].Get<Particles>() is { } tinted) tinted.Color = Tints[(int)element!.color];
        }
        Object.SetAlpha(1);
        number.Object.SetActive(!Progress.isFull);
        number.Init(Missing);
    }

    int Missing => Progress.targetCount - Progress.currentCount;

    public override void ShowStillAnim()
    {
        if (_shakes) ShowAnim("shake", true);
        else base.ShowStillAnim();
    }

    // ---- charging

    /// <summary>A jelly has come in. The number follows a little later.</summary>
    public void AddTarget()
    {
        ShowAnim("collect");
        SoundManager.PlaySoundLanwmower(SoundManager.LawnmowerSoundType.Chargging, 0);
        ShowCollectJellyEffect();
        After(LawnmowerProgress.DELAY_TIME_ADDPROGRESS, ShowMissing);
    }

    /// <summary>It was filled by something else than jellies.</summary>
    public void FullProgressValue()
    {
        if (!_shakes) AddTarget();
    }

    public void ShowCollectJellyEffect() => Burst(collectParticles);

    static void Burst(SceneObject effect)
    {
        effect.SetActive(true);
        effect.PlayParticle();
    }

    void ShowMissing()
    {
        if (Progress.isFull) number.Object.SetActive(false);
        else number.Change(Missing);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_shakes || element is not { isDead: false, progress.ReadToRun: true }) return;
        _shakes = true;
        ShowStillAnim();
    }

    // ---- its run

    public void ShowRunAnim()
    {
        // Before all that it breaks.
        if (Board is { } board) Object.Position = Object.Position with { Z = board.GetZBetweenItemTopAndEffect() - 0.2f };
        ShowAnim("go", true);
        number.Object.SetActive(false);
        SoundManager.PlaySoundLanwmower(SoundManager.LawnmowerSoundType.Trigger, 0);
    }

    public void ShowRunEffect() => Burst(runParticles);

    /// <param name="place">In columns and rows.</param>
    public void ShowOnItsWay(Vector2 place, float alpha)
    {
        PlaceAt(place);
        Object.SetAlpha(alpha);
        var cell = new Vector2(MathF.Round(place.X), MathF.Round(place.Y));
        if (cell == _mown) return;
        _mown = cell;
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Lawnmower/cut_grass", new Vector3(cell, 0), duration: 1.6f);
    }

    public void Over() => DestroySelf();
}
