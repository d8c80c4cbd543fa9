using WqKit;

namespace Brisklume;

/// <summary>One step of a shake: how far in cells, and how long.</summary>
public readonly record struct ElementShakeInfo(Vector2 direction, float time);

/// <summary>Shows a piece or a blocker.</summary>
[Unbuilt("how pieces jump and are collected")]
public partial class Element : ItemView
{
    public ElementModel? element => model as ElementModel;

    protected override void InitView()
    {
        _zOffset = element?.type == ElementType.CottonCandyCreator ? -0.01f : 0;
        base.InitView();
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
        base.UpdateView();
        ShowStillAnim();
    }

    protected override void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0)
    {
        if (element == null) return;
        SetAnimSkin(SkinOf(element), animName, loop, startTime);
        if (element.type == ElementType.Clock) Object.GetInChildren<AlarmClockNumber>()?.Init(element.subType);
    }

    public override void ShowStillAnim()
    {
        var (name, loops) = element?.type switch
        {
            ElementType.Bomb or ElementType.Climber or ElementType.Alternater or ElementType.ColorCopier => (AnimPrefix + "still", true),
            ElementType.MusicNote or ElementType.CottonCandyCreator or ElementType.EndlessWell or ElementType.FireWork or ElementType.Fairy => ("still", true),
            ElementType.JamJar or ElementType.BubbleNozzle => (element.triggerCD > 1 ? "still_0" : element.triggerCD == 1 ? "still_2" : "still_3", true),
            ElementType.PopcornBucket when element.triggerCD <= 0 => ("still_3", true),
            ElementType.Button or ElementType.Statue => ($"still_{element.hp}", false),
            ElementType.Telephone => (element.isInvincible ? "still_1" : "still_2", true),
            ElementType.TrainCarriage => ("still_ce", true),
            _ => ("still", false),
        };
        ShowAnim(name, loops);
    }

    public bool CanShowFallingOrDroppedAnim => element is { isElimLocked: false };

    public void ShowFallingAnim(Vector2 direction)
    {
        FinishHit();
        ShowAnim((element?.type == ElementType.Bomb ? "" : AnimPrefix) + "falling" + GetDirectionalName(direction, false));
    }

    public void ShowDroppedAnim(Vector2 direction) => ShowAnim(AnimPrefix + "dropped" + GetDirectionalName(direction, false));

    public override void ShowHintAnim(Vector2 direction) =>
        ShowAnim((element?.type == ElementType.Bomb ? AnimPrefix : "") + "hint" + GetDirectionalName(direction, false), true);

    protected override void OnAnimCompleteDelegate(TrackEntry entry)
    {
        if (entry.Animation.Contains("dropped") || entry.Animation.EndsWith("click")) ShowStillAnim();
    }

    /// <summary>Of the numbered parts below its body, the first ones show.</summary>
    protected void ShowParts(string name, int count)
    {
        foreach (var part in Object.Children[0].Children) part.SetActive(int.Parse(part.Name[name.Length..]) <= count);
    }

    /// <summary>Hidden by the edge of the board from now on, and until it has come in.</summary>
    public void BeginMaskedMove() => isGridMasked = true;
    public void EndMaskedMove() => isGridMasked = LevelController.current.Alive()?.currGridView.Alive()?.IsInViewport(model.range) == false;

    public void ShowGroup() => ShowAnim("group");

    public void ShowBombAnim()
    {
        ShowAnim("bomb");
        if (element is { isBomb: true }) AddAnim("Bomb_still", true);
    }
}
