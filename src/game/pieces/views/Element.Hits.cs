using WqKit;

namespace Brisklume;

// How a piece takes hits and taps. What it looks like afterwards shows when that is over, and so does its end.
public partial class Element
{
    /// <param name="Seconds">Until it looks as it is now, or leaves.</param>
    /// <param name="Anim">By the hit points that are left.</param>
    /// <param name="AtEnd">If the last hit takes longer.</param>
    readonly record struct Reaction(float Seconds, Func<ElementModel, string>? Anim = null, float AtEnd = 0);

    static readonly Dictionary<ElementType, Reaction> Reactions = new()
    {
        [ElementType.CupCake] = new(0.4f),
        [ElementType.Alternater] = new(0.4f),
        [ElementType.Waffle] = new(0.7f, static e => $"Waffle_broken_{e.hp + 1}"),
        [ElementType.CottonCandy] = new(0.3f, static _ => "cottin_break"),
        [ElementType.Button] = new(0.97f, static e => $"Button_break_{e.lastHp}_{e.hp}"),
        [ElementType.Lock] = new(0.6f),
        [ElementType.Lamp] = new(0.6f),
        [ElementType.AntiqueBox] = new(0.633f, static e => e.hp > 0 ? $"antiquebox_broken_{e.hp + 1}" : $"antiquebox_broken_1_{(Holds(e, CollectionType.Antique) ? "has" : "none")}"),
        [ElementType.MiceBox] = new(0.833f, static e => $"MiceBox_broken_{e.hp + 1}"),
        [ElementType.Clock] = new(0.57f),
        [ElementType.Telephone] = new(0.533f),
        [ElementType.RedCarpetRolls] = new(1.1f),
        [ElementType.FireWork] = new(1.2f, static e => $"break_{3 - e.lastHp}_{3 - e.hp}"),
        [ElementType.FlyMob] = new(0.467f, static e => e.hp > 0 ? "hit" : "eliminate", 0.767f),
    };

    /// <summary>What follows when the animation that shows now is over. Another hit takes its place.</summary>
    Routine? _later;

    void Later(float seconds, Action next)
    {
        _later?.Stop();
        _later = After(seconds, next);
    }

    /// <summary>It has something else to show now.</summary>
    void FinishHit()
    {
        if (_later is not { Done: false }) return;
        _later.Stop();
        UpdateView();
    }

    public override void OnHPChange()
    {
        EffectController.current?.PlayElimElementEffect(this);
        var hasReaction = Reactions.TryGetValue(element!.type, out var reaction);
        if (!hasReaction && !element.isDead)
        {
            base.OnHPChange();
            return;
        }
        // The second of two quick hits finds it as the first one leaves it.
        if (element.type == ElementType.Waffle && _later is { Done: false }) SetAnimSkin($"Waffle{element.hp + 1}");
        if (element.type == ElementType.FireWork) UpdateAnimSkin();
        Object.SetActive(true);
        if (!IsDrawnIn) ShowAnim(reaction.Anim?.Invoke(element) ?? Join(AnimPrefix, "eliminate"));
        PlayAlong(element);
        var seconds = !hasReaction ? GameConfig.ELIMINATE_TIME : element.isDead && reaction.AtEnd > 0 ? reaction.AtEnd : reaction.Seconds;
        RefreshAfter(seconds);
    }

    Action? _afterHit;

    /// <summary>Until then it shows what the hit does.</summary>
    protected void RefreshAfter(float seconds) => Later(seconds, _afterHit ??= base.OnHPChange);

    /// <summary>What else belongs to the hits of a few.</summary>
    void PlayAlong(ElementModel hit)
    {
        switch (hit.type)
        {
            case ElementType.Clock:
                TransformUtil.AddPositionZ(Object, -0.01f);
                ClockNumber?.Hide(0.4f);
                break;
            case ElementType.FlyMob when hit.isDead: SoundManager.ElimMonster(); break;
            case ElementType.FlyMob: SoundManager.MonsterDizzy(); break;
        }
    }

    /// <summary>Another lamp of the big bomb has come on.</summary>
    public void ShowStruck()
    {
        UpdateAnimSkin("strike");
        AddAnim(Join(AnimPrefix, "still"), true);
    }

    /// <summary>All lamps of the big bomb are on. It stands before all that it is about to take.</summary>
    public void ShowCharging()
    {
        if (Board is { } board) Object.Position = Object.Position with { Z = board.GetZBetweenItemTopAndEffect() - 0.05f };
        SetAnimSkin(SkinOf(element!), "charge");
    }

    // ---- what acts after so many hits

    /// <summary>One hit less is missing.</summary>
    public void OnTriggerCDChange()
    {
        if (element is { type: ElementType.PopcornBucket, triggerCD: >= 0 and var missing })
        {
            UpdateAnimSkin($"broken_{2 - missing}_{3 - missing}");
            Later(0.9f, UpdateView);
        }
        else if (element!.type != ElementType.PopcornBucket)
        {
            UpdateAnimSkin("strike");
            Later(0.4f, ShowStillAnim);
        }
        EffectController.current?.PlayElimElementEffect(this);
    }

    /// <summary>It throws something out.</summary>
    public void ShowTriggerAnim()
    {
        switch (element!.type)
        {
            case ElementType.JamJar:
                ShowAnim("launch");
                Later(0.74f, UpdateView);
                EffectController.current?.ShowEffectAndDestroy("Effects/Particle/jam/jam_launch", row, col, duration: 1.5f);
                break;
            case ElementType.BubbleNozzle:
                ShowAnim("launch");
                Later(0.6f, UpdateView);
                break;
            case ElementType.PopcornBucket:
                SoundManager.PopcornBucketEruption();
                ShowAnim("broken_3_0");
                Later(0.87f, UpdateView);
                break;
        }
    }

    // ---- the mouse in a house

    public void ShowMouseLeft() => SetAnimSkin(animSkin?.Replace("_has", "_none"));

    /// <summary>A mouse comes in on its way, or hides again.</summary>
    public void ShowMouseMoveAnim(Vector2 way)
    {
        _later?.Stop();
        UpdateView();
        ShowAnim("MiceBox_move" + GetDirectionalName(way, false));
        AddAnim("still", true);
    }

    // ---- into a lawnmower

    const string IntoLawnmower = "Cart_suck";

    bool IsDrawnIn => anim?.Current()?.Animation.StartsWith(IntoLawnmower) == true;

    /// <summary>A lawnmower that comes this way draws it in.</summary>
    public void ShowMoveToLawnmowerAnim(Direction driving)
    {
        if (element is not { isSupportMoveToLawnmower: true }) return;
        var side = driving switch { Direction.Up => "_x", Direction.Down => "_s", Direction.Left => "_y", Direction.Right => "_z", _ => null };
        if (side != null) ShowAnim(IntoLawnmower + side);
    }

    // ---- what doesn't harm it

    /// <summary>What can be swapped yields to the finger at once.</summary>
    public void ShowTouched()
    {
        if (element is { type: ElementType.Jelly or ElementType.MarkedJelly or ElementType.Fish or ElementType.Bomb }) ShowAnim("click");
    }

    public override void OnClick()
    {
        switch (element!.type)
        {
            case ElementType.AntiqueBox when element.hp == 1 && Holds(element, CollectionType.Antique):
                ShowAnim("antiquebox_click");
                break;
            case ElementType.MiceBox when Holds(element, CollectionType.Mice):
                ShowAnim("MiceBox_click");
                break;
            case ElementType.Lock or ElementType.Clock or ElementType.CuckooClock or ElementType.CupCake or ElementType.PopcornBucket
                or ElementType.EndlessWell or ElementType.Alternater or ElementType.Climber or ElementType.Lawnmower:
                ShowAnim(AnimPrefix + "click");
                break;
        }
    }
}
