/*
 * Drives the look of a piece at rest, falling, hinting and leaving. InitView picks the animation
 * prefix for the type, and UpdateView ends in ShowStillAnim, which plays what Still names for the
 * present state of the model. Moves, falls and special pieces put their own animation over that;
 * afterwards a queued animation, OnAnimCompleteDelegate or a delayed UpdateView brings the rest
 * back. The model decides everything here, so it has to be changed before the view is told to
 * update.
 */
namespace Brisklume;

/// <summary>Shows a piece or a blocker.</summary>
public partial class Element : ItemView
{
    /// <summary>
    /// Null when there is no model or it is of another kind.
    /// </summary>
    public ElementModel? element => model as ElementModel;

    protected override void InitView()
    {
        _zOffset = element?.type == ElementType.CottonCandyCreator ? -0.01f : 0;
        base.InitView();
        // Set anew at each init, so a view that is used again follows its present type. Animation
        // names are built on it: a Climber that is tapped plays "Balloon_click".
        AnimPrefix = element?.type switch
        {
            ElementType.Bomb => "Bomb_",
            ElementType.CupCake => "Cake_",
            ElementType.ColorCopier => "Mirror_",
            ElementType.Climber => "Balloon_",
            ElementType.Alternater => "safe_",
            _ => "",
        };
    }

    public override void UpdateHolder(Grid grid) =>
        HangInto(grid, element?.type == ElementType.Lock ? GridHolderType.Locks : GridHolderType.Elements);

    public override void UpdateView()
    {
        // Delayed steps after a strike or a launch end in this method, so it must always lead back
        // to rest.
        base.UpdateView();
        ShowStillAnim();
    }

    protected override void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0)
    {
        if (element == null) return;
        SetAnimSkin(SkinOf(element), animName, loop, startTime);
        // The digits are set without a flip and switched on again if they were hidden. With 12,
        // fu1 shows 1, fu2 shows 2 and dan is off.
        if (element.type == ElementType.Clock) ClockNumber?.Init(element.subType);
    }

    /// <summary>
    /// Searched for at each call, and null if the template has no number.
    /// </summary>
    public AlarmClockNumber? ClockNumber => Object.GetInChildren<AlarmClockNumber>();

    // ---- at rest

    /// <summary>With so many moves left a clock urges.</summary>
    const int LastMoves = 3;

    /// <summary>What it does while nothing happens to it, and whether it does that again and again.</summary>
    (string? Name, bool Loops) Still => element?.type switch
    {
        ElementType.Bomb or ElementType.Climber or ElementType.Alternater or ElementType.ColorCopier => (Join(AnimPrefix, "still"), true),
        ElementType.MusicNote or ElementType.CottonCandyCreator or ElementType.EndlessWell or ElementType.FireWork
            or ElementType.Fairy or ElementType.Lollipop or ElementType.FairyDestination => ("still", true),
        ElementType.JamJar or ElementType.BubbleNozzle => (element.triggerCD > 1 ? "still_0" : element.triggerCD == 1 ? "still_2" : "still_3", true),
        ElementType.PopcornBucket when element.triggerCD <= 0 => ("still_3", true),
        ElementType.Button or ElementType.Statue => ($"still_{element.hp}", false),
        ElementType.MiceBox when CellOf(element) is not { mouseState: not MouseState.MouseMoving } => (null, false),
        ElementType.MiceBox => ("still", Holds(element, CollectionType.Mice)),
        ElementType.Clock when element.subType <= LastMoves => ("hurry", true),
        ElementType.FlyMob when element.hp == 1 => ("stun_A", true),
        ElementType.FlyMob => (Rng.OfLooks.Next(100) > 14 ? "still" : "idle", false),
        ElementType.TrainCarriage => ("still_ce", true),
        _ => ("still", false),
    };

    public override void ShowStillAnim()
    {
        var startTime = element?.type switch
        {
            // All mirrors turn in step; mice don't.
            ElementType.ColorCopier => LevelController.current.Alive()?.TimeCount ?? 0,
            ElementType.MiceBox => Rng.OfLooks.NextSingle() * 3,
            _ => 0,
        };
        // Still is read once here because a FlyMob draws anew each time: 85 in 100 for "still",
        // the rest "idle". A null name, as for a MiceBox with its mouse on the move, leaves the
        // current animation alone.
        if (Still is ({ } name, var loops)) ShowAnim(name, loops, startTime);
    }

    protected override void OnAnimCompleteDelegate(TrackEntry entry)
    {
        // A tap is always followed by the rest animation, a landing only if that one loops;
        // otherwise the piece keeps the last pose of its landing.
        if (entry.Animation.EndsWith("click") || entry.Animation.Contains("dropped") && Still.Loops) ShowStillAnim();
    }

    /// <summary>
    /// Only bombs have hints under their prefix. Falling is the other way round: there bombs are
    /// the ones that go without.
    /// </summary>
    public override void ShowHintAnim(Vector2 direction) =>
        ShowAnim(Join(element?.type == ElementType.Bomb ? AnimPrefix : "", "hint", GetDirectionalName(direction, false)), true);

    // ---- on its way

    /// <summary>A moth that was hit flutters in another way.</summary>
    public override void ShowMoveAnim(bool active, Vector2 direction, float startTime = 0)
    {
        base.ShowMoveAnim(active, direction, startTime);
        // Comes after the base call so that it has the last word. With 1 hit point left, an active
        // move begins with "move0B", any other with "move1B".
        if (element is { type: ElementType.FlyMob })
            ShowAnim((active ? "move0" : "move1") + (element.hp == 1 ? "B" : "A") + GetDirectionalName(direction, !active), startTime: startTime);
    }

    public bool CanShowFallingOrDroppedAnim => element is { isElimLocked: false };

    public void ShowFallingAnim(Vector2 direction)
    {
        // A refresh still pending from a hit would cut into the fall: the one of a PopcornBucket
        // comes 0.9 s after the strike and starts the rest animation.
        FinishHit();
        ShowAnim(Join(element?.type == ElementType.Bomb ? "" : AnimPrefix, "falling", GetDirectionalName(direction, false)));
    }

    public void ShowDroppedAnim(Vector2 direction) => ShowAnim(Join(AnimPrefix, "dropped", GetDirectionalName(direction, false)));

    public override void ShowRise()
    {
        base.ShowRise();
        if (element is { type: ElementType.Climber }) ShowAnim("Balloon_fly_up");
    }

    /// <summary>A balloon leaves over the frame of the board.</summary>
    public void ShowFlyAway(float seconds)
    {
        // Without an effects controller it stays where it hangs, but still plays and is removed in
        // time.
        if (EffectController.current is { } effects) Object.SetParent(effects.gridEffectsHolder, keepWorld: false);
        ShowAnim("Balloon_away");
        RemoveAfter(seconds);
    }

    // ---- special pieces

    /// <summary>It gathers with others into a special piece.</summary>
    public void ShowGroup() => ShowAnim("group");

    /// <summary>It has just been made.</summary>
    public void ShowBombAnim()
    {
        ShowAnim("bomb");
        // Has to be queued, as the end of "bomb" doesn't bring back the rest animation by itself.
        if (element is { isBomb: true }) AddAnim("Bomb_still", true);
    }
}
