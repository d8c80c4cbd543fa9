using WqKit;

namespace Brisklume;

/// <summary>
/// Shows an item of the board: an object at its cell with a template's instance below it, which is used again for other views.
/// It follows what it is told, and decides on nothing but looks.
/// </summary>
public class ItemView : Component
{
    /// <summary>Where a smooth layer covers its cell. Each corner is named by where the cell lies as seen from it.</summary>
    [Runtime] public bool leftUpActive = true, leftDownActive = true, rightUpActive = true, rightDownActive = true;

    /// <summary>The instance to give back; the view's own object for views that are part of their template.</summary>
    [Runtime] public SceneObject? pooledObj;

    /// <summary>What jumps and shakes within the view, and how it rests.</summary>
    public SceneObject? childNode { get; private set; }
    public Vector3 childNodeInitLocalPos { get; private set; }
    public Vector3 childNOdeInitLocalScale { get; private set; }

    /// <summary>Added to the depth of its cell.</summary>
    protected float _zOffset;

    ItemModel _model;
    Skeleton? _anim;
    bool _isGridMasked;

    /// <summary>Setting it shows it at once.</summary>
    public virtual ItemModel model
    {
        get => _model;
        set
        {
            _model = value;
            InitView();
            UpdateView();
            PostInitView();
        }
    }

    protected static Grid? Board => LevelController.current.Alive()?.currGridView.Alive();
    protected static CellModel? CellOf(ItemModel item) => Board?.model.GetCellAt(item.position);

    public virtual int row => model.row;
    public virtual int col => model.col;

    /// <summary>What some views begin the names of their animations with.</summary>
    public string AnimPrefix { get; protected set; } = "";

    protected virtual void InitView()
    {
        if (Board is { } board) UpdateHolder(board);
        if (anim is { } skeleton) skeleton.DefaultMix = 0;
        if (Object.Children.Count > 0)
        {
            childNode = Object.Children[0];
            (childNodeInitLocalPos, childNOdeInitLocalScale) = (childNode.LocalPosition, childNode.LocalScale);
        }
        leftUpActive = leftDownActive = rightUpActive = rightDownActive = true;
    }

    protected virtual void PostInitView() { }
    public virtual void UpdateView() => UpdateAnimSkin();

    /// <summary>Wears what its model looks like now.</summary>
    protected virtual void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0)
    {
        if (model.hp <= 0) Object.SetActive(false);
    }

    public virtual void OnHPChange()
    {
        if (model.hp <= 0) DestroySelf();
        else UpdateView();
    }

    /// <summary>Sends it to a level target in the bar. Whether anything flies.</summary>
    public virtual bool ShowCollectAnim(int index) => index >= 0;

    // ---- its place

    /// <summary>Hangs itself into its layer of the board.</summary>
    public virtual void UpdateHolder(Grid grid) { }

    protected void HangInto(Grid grid, GridHolderType layer)
    {
        Object.SetParent(grid.GetHolder(layer), keepWorld: false);
        AdjustZOrder(grid);
    }

    public virtual void AdjustZOrder(Grid grid) => TransformUtil.SetPositionZ(Object, grid.GetZOrder(row, col) + _zOffset);

    public virtual void ResetPosition() => PlaceAt(new(col, row));

    /// <summary>Columns and rows, also between cells.</summary>
    public void PlaceAt(Vector2 cell) => TransformUtil.SetPositionXY(Object, cell.X, cell.Y);

    /// <summary>It is only seen where the board is.</summary>
    public bool isGridMasked
    {
        get => _isGridMasked;
        set
        {
            _isGridMasked = value;
            GridMask.MaskObject(Object, value);
        }
    }

    /// <summary>On its way it is hidden by the edge of the board.</summary>
    public void BeginMaskedMove()
    {
        if (!isGridMasked) isGridMasked = true;
    }

    /// <summary>It has come to rest, or the camera has. Where the window shows all of it, it may reach over the edge.</summary>
    public virtual void EndMaskedMove()
    {
        var masked = Board is { } board && board.IsCut(model.range);
        if (masked != isGridMasked) isGridMasked = masked;
    }

    /// <summary>It goes up, before all that it passes.</summary>
    public virtual void ShowRise() => TransformUtil.AddPositionZ(Object, BeforeOthers);

    // ---- swaps; directions point to where it goes

    public virtual void OnClick() { }
    public virtual void ShowStillAnim() => ShowAnim("still");
    public virtual void ShowHintAnim(Vector2 direction) { }

    /// <param name="active">The player moves it, and so it passes before the other one.</param>
    public virtual void ShowMoveAnim(bool active, Vector2 direction, float startTime = 0)
    {
        if (active) TransformUtil.AddPositionZ(Object, BeforeOthers);
        ShowAnim((active ? "move0" : "move1") + GetDirectionalName(direction, !active), startTime: startTime);
    }

    /// <summary>The swap did nothing, and it comes home from its neighbour.</summary>
    public void ShowMoveBackAnim(bool active, Vector2 direction)
    {
        PlaceAt(new Vector2(col, row) - direction);
        ShowMoveAnim(active, direction);
    }

    public void ShowBorderBlockAnim(Vector2 direction) => ShowAnim("move3" + GetDirectionalName(direction, false));

    /// <summary>The swap is over, and it rests in this cell.</summary>
    public void ShowArrived(GridPosition cell)
    {
        PlaceAt(new(cell.col, cell.row));
        if (Board is { } board) AdjustZOrder(board);
        ShowStillAnim();
    }

    /// <summary>Nearer than all cells of its layer.</summary>
    const float BeforeOthers = -0.5f;

    // ---- its end

    /// <summary>It leaves the board, and what it is made of may soon serve another view.</summary>
    public virtual void OnRecycled()
    {
        _anim.Alive()?.Completed -= OnAnimCompleteDelegate;
        _anim = null;
    }

    public void DestroySelf() => Board?.DestroyItem(this, true);

    /// <summary>Returns the instance to its pool; what was made around it goes.</summary>
    public void GiveBack()
    {
        if (pooledObj is { Destroyed: false } instance) AssetUtility.PoolDestroy(instance, 0, false);
        if (!ReferenceEquals(pooledObj, Object)) Object.Destroy();
    }

    /// <summary>What it showed is gone from the board already.</summary>
    public void RemoveAfter(float seconds) => After(seconds, DestroySelf);

    public void FadeOut(float seconds) => Object.RunAction(new WqSpineFadeOut(seconds));

    // ---- animations; one that the skeleton lacks is ignored

    public Skeleton? anim
    {
        get
        {
            if (_anim == null && (_anim = Object.GetInChildren<Skeleton>() ?? Object.GetInChildren<Skeleton>(inactive: true)) is { } found)
            {
                found.ForgetCompletedListeners();
                found.Completed += OnAnimCompleteDelegate;
            }
            return _anim;
        }
    }

    protected virtual void OnAnimCompleteDelegate(TrackEntry entry) { }

    public string? animSkin => anim?.Skin;

    /// <summary>The skin that the animation was set up with.</summary>
    public string? GetAnimSkin() => anim?.InitialSkin;

    public void SetAnimSkin(string? skinName, string? animName = null, bool loop = false, float startTime = 0)
    {
        if (skinName == null || anim is not { } skeleton) return;
        skeleton.Skin = skinName;
        if (animName != null) ShowAnim(animName, loop, startTime);
    }

    /// <summary>Begins it, even if it is what plays already.</summary>
    public void ShowAnim(string animName, bool loop = false, float startTime = 0, bool setUpPose = true)
    {
        if (anim is not { } skeleton || !skeleton.Has(animName)) return;
        if (setUpPose) skeleton.SetToSetupPose();
        skeleton.Show(animName, loop);
        if (startTime > 0) skeleton.Advance(startTime);
    }

    public void AddAnim(string animName, bool loop = false, float delay = 0) => anim?.Queue(animName, loop, delay);

    static readonly Dictionary<(string, string, string), string> Joined = [];

    /// <summary>A name that is needed again and again is put together once.</summary>
    protected static string Join(string prefix, string name, string end = "") =>
        Joined.TryGetValue((prefix, name, end), out var joined) ? joined : Joined[(prefix, name, end)] = prefix + name + end;

    /// <summary>The end of the names of animations that go some way.</summary>
    /// <param name="hasHorizontalInfo">Tells diagonals apart; otherwise they only go up or down.</param>
    public static string GetDirectionalName(Vector2 direction, bool hasHorizontalInfo) => DirectionUtil.v2ToDir(direction) switch
    {
        Direction.Up => "_u",
        Direction.Right => "_r",
        Direction.Down => "_d",
        Direction.Left => "_l",
        Direction.LeftUp => hasHorizontalInfo ? "_lu" : "_u",
        Direction.RightUp => hasHorizontalInfo ? "_ru" : "_u",
        Direction.LeftDown => hasHorizontalInfo ? "_ld" : "_d",
        Direction.RightDown => hasHorizontalInfo ? "_rd" : "_d",
        _ => "",
    };
}
