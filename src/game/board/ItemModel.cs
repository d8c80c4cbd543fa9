namespace Brisklume;

/// <summary>
/// Anything that occupies cells of a board: where it lies, how many hits it stands, and what can be done with it. What is virtual
/// here may depend on more than its traits, so rules ask the properties.
/// </summary>
public abstract class ItemModel
{
    protected int _hp = 1;
    protected Trait traits;

    /// <summary>When it dies, its cells stay closed to falling pieces for so many seconds.</summary>
    protected float forbiddenRecieveDelayTime;

    public string name { get; protected set; } = "ItemModel";

    /// <summary>Its lowest row and first column.</summary>
    public int row = -1, col = -1;

    public int rowSpan = 1, colSpan = 1;

    /// <summary>What has claimed it: a fish on its way, the trail of a colour bomb. Nothing else eliminates it then.</summary>
    public ItemModel? elimLocker;

    public GridPosition position
    {
        get => new(row, col);
        set => (row, col) = (value.row, value.col);
    }

    public GridSize size
    {
        get => new(rowSpan, colSpan);
        set => (rowSpan, colSpan) = (value.rowSpan, value.colSpan);
    }

    public GridRange range => new(row, col, rowSpan, colSpan);

    /// <summary>Covers more than one cell.</summary>
    public bool isRanged => rowSpan * colSpan > 1;

    public void SetPosition(int row, int col) => (this.row, this.col) = (row, col);
    public void SetSize(int rowSpan, int colSpan) => (this.rowSpan, this.colSpan) = (rowSpan, colSpan);

    // ---- hit points

    public int maxHp { get; protected set; } = 1;

    /// <summary>The hit points before they last changed.</summary>
    public int lastHp { get; set; } = 1;

    public int hp
    {
        get => _hp;
        set
        {
            if (isSteady) return;
            value = Math.Clamp(value, 0, maxHp);
            if (value != _hp) (lastHp, _hp) = (_hp, value);
        }
    }

    public bool isDead => hp <= 0;
    public bool isElimLocked => elimLocker != null;

    /// <summary>Takes what a level says, within bounds.</summary>
    protected void StartWithHp(int value)
    {
        _hp = value;
        hp = value;
    }

    /// <summary>The item is hit in one of its cells. A dead one keeps them closed for as long as its end takes.</summary>
    public void OnEliminate()
    {
        if (isDead && forbiddenRecieveDelayTime > 0 && Engine.IsInstantiated) Engine.Instance.SetCellRecvDelayTime(range, forbiddenRecieveDelayTime);
    }

    // ---- traits

    protected bool Has(Trait trait) => (traits & trait) != 0;
    protected void Set(Trait trait, bool value) => traits = value ? traits | trait : traits & ~trait;

    public virtual bool isSwappable => Has(Trait.Swappable);
    public virtual bool isMovable => Has(Trait.Movable);
    public virtual bool isElimByMatch => Has(Trait.ElimByMatch);

    public virtual bool isSideElimByMatch
    {
        get => Has(Trait.SideElimByPoint | Trait.SideElimByMatch);
        set => Set(Trait.SideElimByMatch, value);
    }

    public virtual bool isElimByBomb => Has(Trait.ElimByBomb);
    public virtual bool isElimByFireWork => Has(Trait.ElimByFireWork);
    public virtual bool isSupportMoveToLawnmower => Has(Trait.SupportMoveToLawnmower);
    public virtual bool CanUseProp(PropsType prop) => false;

    public bool isSteady => Has(Trait.Steady);
    public bool isExitable => Has(Trait.Exitable);
    public bool isMatchElement => Has(Trait.MatchElement);
    public bool isSideElimByPoint => Has(Trait.SideElimByPoint);
    public bool isElimOnUpDead => Has(Trait.ElimOnUpDead);
    public bool isElimBySideElimUp => Has(Trait.ElimBySideElimUp);
    public bool isElimByMatchElimDown => Has(Trait.ElimByMatchElimDown);
    public bool isElimBySideElimDown => Has(Trait.ElimBySideElimDown);
    public bool isPassElim => Has(Trait.PassElim);
    public bool isCoverColor => Has(Trait.CoverColor);
    public bool isReverse => Has(Trait.Reverse);
    public bool isBlockStripedBomb => Has(Trait.BlockStripedBomb);
    public bool isBlockConveyor => Has(Trait.BlockConveyor);

    public bool isInvincible
    {
        get => Has(Trait.Invincible);
        set => Set(Trait.Invincible, value);
    }

    public override string ToString() => $"Item{row}_{col}";
}
