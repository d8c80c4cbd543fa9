namespace Brisklume;

/// <summary>A table with a plate for each hit that it stands. They fall off one after the other; without them it breaks.</summary>
public sealed class ElementTable : Element
{
    const float DropingTime = 0.88f, AtMostApart = 0.08f, AllWithin = 0.4f, BreakTime = 1, CONFIG_PLATE_CLICK_GAP = 0.2f;

    /// <summary>Clockwise from the top. The last ones fall first.</summary>
    public Skeleton[] plates = [];

    /// <summary>So many still stand there, also of those that are about to fall.</summary>
    int _standing;

    /// <summary>When the last of them falls that were knocked off so far.</summary>
    double _lastDrop;
    bool _broken, _flies;

    protected override void InitView()
    {
        base.InitView();
        (_standing, _lastDrop, _broken, _flies) = (model.hp, 0, false, false);
        for (var i = 0; i < plates.Length; i++)
        {
            plates[i].Object.SetActive(i < model.hp);
            plates[i].Object.LocalPosition = plates[i].Object.LocalPosition with { Z = -0.001f };
            plates[i].Play("still");
        }
    }

    public override void OnHPChange()
    {
        if (_broken) return;
        if (model.hp > 0)
        {
            SoundManager.PlayTableSound(SoundManager.TableSoundType.Match, 0);
            ShowAnim("strike_1_7");
            ShakePlates("Shake");
            KnockOff(_standing - model.hp);
            return;
        }
        _broken = true;
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Table/Table_eliminate", new Vector3(col + 0.5f, row + 0.5f, 0), duration: 3);
        SoundManager.PlayTableSound(SoundManager.TableSoundType.Collected, 0.12f);
        ShowAnim(_flies ? "cleared" : "strike_8");
        for (var i = 0; i < plates.Length; i++)
            if (plates[i].Object.ActiveSelf) Drop(i);
        RemoveAfter(BreakTime);
    }

    public override bool ShowCollectAnim(int index) => _flies = base.ShowCollectAnim(index);

    /// <summary>Those of a later hit wait for those that still wobble.</summary>
    void KnockOff(int count)
    {
        var apart = MathF.Min(AllWithin / Math.Max(count, 1), AtMostApart);
        for (; count > 0; count--)
        {
            var plate = --_standing;
            _lastDrop = Math.Max(_lastDrop, Clock.Time) + apart;
            After((float)(_lastDrop - Clock.Time), () => Drop(plate));
        }
    }

    void Drop(int index)
    {
        var plate = plates[index];
        if (plate.Current()?.Animation.StartsWith("eliminate") == true) return;
        Board?.SetBetweenItemTopAndEffect(plate.Object);
        plate.Play(index switch { 1 or 2 => "eliminate23", 5 or 6 => "eliminate67", _ => "eliminate1458" });
        After(DropingTime, () => plate.Object.SetActive(false));
    }

    void ShakePlates(string animation, int first = 0, int step = 1)
    {
        for (var i = first; i < model.hp; i += step) plates[i].Play(animation);
    }

    public override void OnClick()
    {
        if (_broken) return;
        ShowAnim("click");
        ShakePlates("click", 0, 2);
        After(CONFIG_PLATE_CLICK_GAP, () => ShakePlates("click", 1, 2));
    }

    public override void PlayAffectedAni()
    {
        if (_broken || anim is not { Playing: false }) return;
        ShowAnim("affected", setUpPose: false);
        ShakePlates("click");
    }
}
