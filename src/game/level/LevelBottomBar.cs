using WqKit;

namespace Brisklume;

/// <summary>
/// The boosters that are used on the board. One that is pressed waits for a cell: the screen darkens but for those on which it can be used.
/// </summary>
public sealed class LevelBottomBar : Component, IEscape
{
    const string Highlight = "Effects/Particle/item_highlight/item_highlight";

    /// <summary>What the booster does that waits for its cell.</summary>
    public SceneObject? PropIntroBox;
    public UITextLanguagePropDes? PropContent;

    /// <summary>Darkens the screen meanwhile.</summary>
    public SceneObject PropMask;

    readonly Dictionary<PropsType, LevelBottomBarItem> _items = [];
    SceneObject? _activeHolo;

    public static LevelBottomBar? current { get; private set; }

    /// <summary>Waits for its cell, or none.</summary>
    public PropsType activeProp { get; private set; }

    static LevelController? Level => LevelController.current.Alive();
    static UserModel User => GameManager.Instance!.User!;

    /// <summary>A lesson is shown that has nothing to do with boosters.</summary>
    public static bool IsInTheWay => TutorManager.isTutorAct && Level?.CanUsePropWhenShowTutor != true;

    protected override void OnCreate()
    {
        current = this;
        Object.Tag = EscapeTraverse.Tag;
        var found = new List<LevelBottomBarItem>();
        Object.CollectInChildren(found);
        foreach (var item in found) _items.Add(item.type, item);
        ModelBinder.BindProp(nameof(ModelPropKey.UserProps), OnPropsChanged);
    }

    protected override void OnDestroy()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserProps), OnPropsChanged);
        if (ReferenceEquals(current, this)) current = null;
    }

    /// <summary>Whether a level has a button for it.</summary>
    public static bool Offers(PropsType type) => type == PropsType.Spoon;

    public void Init()
    {
        PropMask.SetActive(false);
        PropIntroBox?.SetActive(false);
        foreach (var (type, item) in _items) item.Show = Offers(type);
    }

    public SceneObject? GetItem(PropsType type) => _items.GetValueOrDefault(type)?.Object;

    void OnPropsChanged(object? change)
    {
        foreach (var item in _items.Values) item.UpdateView();
    }

    /// <summary>Chooses a booster, or gives up the one that was chosen.</summary>
    public void Press(LevelBottomBarItem item)
    {
        if (Level is not { } level || !level.IsOperatable()) return;
        if (activeProp != PropsType.None)
        {
            CancelPropState();
            return;
        }
        if (!TutorManager.isTutorAct)
        {
            level.gridMaskForUseProp.Alive()?.Show();
            PropMask.SetActive(true);
        }
        level.currGridView?.toucher?.CancelTouch();
        activeProp = item.type;
        _activeHolo = AssetUtility.InstantiatePrefab(Highlight);
        _activeHolo?.SetParent(item.Object, keepWorld: false);
        // Light comes from behind the button.
        _activeHolo?.SiblingIndex = 0;
        PropContent?.SetProp(item.type);
        PropIntroBox?.SetActive(true);
    }

    /// <summary>The booster in hand is put back before anything else.</summary>
    public bool CanEscape()
    {
        if (activeProp == PropsType.None) return false;
        CancelPropState();
        return true;
    }

    public void CancelPropState()
    {
        Level?.gridMaskForUseProp.Alive()?.Hide();
        activeProp = PropsType.None;
        PropMask.SetActive(false);
        ObjectPool.PoolDestroy(_activeHolo);
        _activeHolo = null;
        PropIntroBox?.SetActive(false);
    }

    /// <summary>Whether a booster takes the touch. None is on a cell when the touch is beside the board.</summary>
    public bool UsingProps(CellModel? cell)
    {
        if (activeProp == PropsType.None || IsInTheWay || Level is not { } level) return false;
        if (level.MustUsePropWhenShowTutor && (cell == null || !TutorManager.Instance!.CheckCellHighlight(cell))) return false;
        if (cell == null) CancelPropState();
        else
        {
            if (TutorManager.isTutorAct) TutorManager.Instance!.TutoDone();
            OnPropsUse(cell);
        }
        return true;
    }

    /// <summary>On a cell that doesn't take it the booster is only put back.</summary>
    void OnPropsUse(CellModel cell)
    {
        if (cell.CanUseProp(activeProp))
        {
            Engine.Instance.UseProps(activeProp, cell);
            User.ReduceProp(activeProp, 1, 0);
        }
        CancelPropState();
    }
}
