/*
 * Draws one target in the places named by RequireType. InitView turns a TargetModel into
 * properties, and each property setter redraws the whole view through UpdateView. The box for five
 * more moves then writes its label directly, and the top bar may swap the still picture for a
 * moving one. During play the public properties, the collect effects and ShowCompleteAnim change
 * what InitView has set up.
 */
using WqKit;

namespace Brisklume;

/// <summary>Where a target is shown.</summary>
public enum RequireType { LevelRequirePreview, LevelTopBar, LevelFailed, LevelAddFive, LevelStartPreview }

/// <summary>Shows one target of a level: its picture, how many are wanted, and whether it is reached.</summary>
public sealed class Require : Component
{
    const string Green = "#178100ff", Brown = "#8b4506ff", Red = "#da1e1eff";

    /// <summary>The tick of a reached target, and the mark of one that isn't.</summary>
    public SceneObject? complete, uncomplete;

    /// <summary>Tells that the number counts blows.</summary>
    public SceneObject? blows;

    public Text? numLabel;
    public Image? numBg, itemRender;

    readonly TargetCollectEffect _targetCollectEffect = new();

    /// <summary>In place of the still picture: one that moves when something arrives.</summary>
    SceneObject? itemSpine;

    /// <summary>The number.</summary>
    public int num { get; set => Change(ref field, value); }
    public bool ShowNum { get; set => Change(ref field, value); }
    bool CountsBlows { get; set => Change(ref field, value); }
    public bool Completed { get; set => Change(ref field, value); }

    /// <summary>Shows the tick or the mark.</summary>
    public bool ShowCompleted { get; set => Change(ref field, value); }

    /// <summary>The name of the picture, and of another one until the target is reached.</summary>
    public string CompletedIconDir { get; set => Change(ref field, value); } = "";
    /// <summary>
    /// Empty means that one picture serves both states.
    /// </summary>
    public string UncompletedIconDir { get; set => Change(ref field, value); } = "";

    /// <summary>
    /// Redraws even when the value is the same, so whatever was set past the properties, such as
    /// the label of ShowWhatIsLeft, is overwritten by the next setter.
    /// </summary>
    void Change<T>(ref T field, T value)
    {
        field = value;
        UpdateView();
    }

    /// <summary>
    /// Parts that are null are skipped, so a layout may leave some of them out.
    /// </summary>
    void UpdateView()
    {
        if (numLabel != null)
        {
            if (ShowNum) numLabel.Content = $"{num}";
            numLabel.Object.SetActive(ShowNum);
        }
        numBg?.Object.SetActive(ShowNum);
        blows?.SetActive(ShowNum && CountsBlows);
        complete?.SetActive(ShowCompleted && Completed);
        uncomplete?.SetActive(ShowCompleted && !Completed);
        // The other picture is used only while the target is open and has one. If both names are
        // empty, the picture stays as it is.
        var icon = Completed || UncompletedIconDir == "" ? CompletedIconDir : UncompletedIconDir;
        if (itemRender != null && icon != "") itemRender.Picture = AssetUtility.CreateRequireImage(icon);
    }

    public void InitView(RequireType kind, TargetModel target)
    {
        // Only the top bar changes this, so the other places keep the still picture.
        var type = TargetType.None;
        switch (kind)
        {
            case RequireType.LevelRequirePreview: (num, ShowNum, ShowCompleted) = (target.numReq, true, false); break;
            // Counts down: with 20 wanted and 5 done it starts at 15. A lollipop shows no number
            // here.
            case RequireType.LevelTopBar:
                (num, ShowNum, ShowCompleted) = (target.numReq - target.numElim, !IsLollipop(target), false);
                type = WelcomeOf(target);
                break;
            // The tick or the mark replaces the number, except for a lollipop, which shows its
            // state by its picture: the one ending in "_f" until it is reached.
            case RequireType.LevelFailed:
                (num, ShowNum, Completed, ShowCompleted) = (target.numReq - target.numElim, false, target.isComplete, !IsLollipop(target));
                if (IsLollipop(target)) UncompletedIconDir = target.resource + "_f";
                break;
            case RequireType.LevelStartPreview: (num, ShowNum, ShowCompleted) = (target.numReq, !target.isDynamic, false); break;
        }
        (CompletedIconDir, CountsBlows) = (target.resource, target.countsBlows);
        // Has to follow the setters above. ShowNum isn't set for this place, so a later redraw
        // would switch the label off again and put the usual picture back.
        if (kind == RequireType.LevelAddFive) ShowWhatIsLeft(target);
        // Tile has no moving picture here, but the effect below still learns the type.
        if (type is not (TargetType.None or TargetType.Tile)) ShowSpine(type);
        _targetCollectEffect.SetView(itemSpine ?? itemRender?.Object, type);
    }

    static bool IsLollipop(TargetModel target) => target is { type: ItemType.Element, subType: (int)ElementType.Lollipop };

    void ShowWhatIsLeft(TargetModel target)
    {
        (Completed, ShowCompleted) = (target.isComplete, true);
        // The setters have just redrawn the view, so from here on label and picture are set
        // directly.
        if (numLabel == null) return;
        var left = target.GetRemainNum();
        if (left > 0 && target is { type: ItemType.Element, subType: (int)ElementType.Table })
        {
            // A table that has lost nearly all of its cups was nearly done.
            left = CupsOnTables();
            itemRender?.Picture = Assets.Find<Picture>("Blockers/plate");
        }
        numLabel.Object.SetActive(true);
        // A reached target reads like 10/10, done before wanted; an open one gives only what is
        // left, in red.
        numLabel.Content = target.isComplete
            ? $"<color={Green}>{target.numElim}</color><color={Brown}>/{target.numReq}</color>"
            : string.Format(LangConfig.Current.GetLangByKey("TextLeftNum"), Red, left);
    }

    static int CupsOnTables()
    {
        var cups = 0;
        // A table can be met from several cells, so it counts only at the cell of its own
        // position. Two tables with 3 and 1 hp give 4.
        foreach (var cell in new ActiveCellWalk(LevelController.current?.level?.currGrid))
            if (cell.element is { type: ElementType.Table } table && table.position == cell.pos) cups += table.hp;
        return cups;
    }

    /// <summary>Which targets are shown by a picture that moves.</summary>
    static TargetType WelcomeOf(TargetModel target) => target.type switch
    {
        ItemType.Addition => TargetType.Tile,
        ItemType.Element => (ElementType)target.subType switch
        {
            ElementType.EndlessWell => TargetType.EndlessWall,
            ElementType.CupCake or ElementType.Waffle or ElementType.Button or ElementType.Alternater or ElementType.MusicNote or ElementType.Clock
                or ElementType.Umbrella or ElementType.Table or ElementType.Statue or ElementType.Lamp or ElementType.Telephone or ElementType.CuckooClock
                or ElementType.Door or ElementType.MarkedJelly or ElementType.TrainCarriage => Enum.Parse<TargetType>($"{(ElementType)target.subType}"),
            _ => TargetType.None,
        },
        ItemType.Collection => (CollectionType)target.subType switch
        {
            CollectionType.Antique => TargetType.Antique,
            CollectionType.ToyUnicorn => TargetType.Envelope,
            CollectionType.Mice => TargetType.Mice,
            _ => TargetType.None,
        },
        _ => TargetType.None,
    };

    /// <summary>In the place and size of the still picture.</summary>
    void ShowSpine(TargetType type)
    {
        // Without a still picture to replace, or a moving one to put there, everything stays as it
        // was.
        if (itemRender == null || AssetUtility.CreateTargetSpine(type) is not { } made) return;
        itemSpine = made;
        made.SetParent(itemRender.Object.Parent, keepWorld: false);
        made.SiblingIndex = 0;
        made.LocalPosition = itemRender.Object.LocalPosition;
        // Scaled by the ratio of the widths: a still picture 80 wide and a moving one 160 wide
        // give 0.5.
        made.LocalScale = new(itemRender.Object.Rect!.Width / made.Rect!.Width);
        // UpdateView may still change this picture but doesn't switch it on again, so it stays
        // hidden behind the moving one.
        itemRender.Object.SetActive(false);
        if (made.GetInChildren<Skeleton>() is not { } skeleton) return;
        // The skin is chosen before the pose is reset, so that the reset works with the new skin.
        if (type == TargetType.Alternater) skeleton.Skin = "safe_layer2";
        skeleton.SetToSetupPose();
    }

    /// <summary>Where things fly to that count for it: the middle of the picture, in the world.</summary>
    public Vector3 CollectPos => (itemSpine ?? itemRender?.Object ?? Object).Position;

    public void ShowCollectAnimAndPlaySound()
    {
        _targetCollectEffect.ShowAnimCollected();
        SoundManager.CollectElement();
    }

    public void ShowParticleEffect(string path, float seconds) => EffectController.current?.ShowOverBars(path, CollectPos, duration: seconds);

    /// <summary>The target is reached: a tick takes the place of the number.</summary>
    public void ShowCompleteAnim(TargetModel target)
    {
        (Completed, ShowNum, ShowCompleted) = (true, false, !IsLollipop(target));
        // The setters have already switched the tick on, or left it off for a lollipop; only its
        // bounce follows.
        if (complete == null) return;
        complete.LocalScale = new(2);
        complete.RunActions(new WqScaleTo(0.2f, 0.8f), new WqScaleTo(0.2f, 1.2f), new WqScaleTo(0.1f, 1));
    }
}
