using WqKit;

namespace Brisklume;

/// <summary>Foam swallows a neighbour. The piece in it is gone for the rules at once.</summary>
public abstract class SwallowCmd(CellModel target) : BaseCommand
{
    readonly Engine _engine = Engine.Instance;
    readonly ElementModel _foam = ElementModel.CreateCottonCandy();
    Element? _oldView;
    float _time;

    protected Element? NewView { get; private set; }
    protected abstract float Seconds { get; }

    /// <summary>The foam is on its way in; the board is there.</summary>
    protected abstract void Show(Grid board, Element foam);

    public override void Start()
    {
        var board = _engine.currGridView.Alive();
        _oldView = board?.GetElement(target.element);
        _foam.SetPosition(target.row, target.col);
        target.AddElement(_foam);
        _engine.level?.TryAddReqItemToTargets(ItemType.Element, (int)ElementType.CottonCandy, ElementColor.None);
        _engine.grid.cornerModel?.Refresh(_foam.range);
        if (board == null) return;
        board.AddItem(NewView = AssetUtility.CreateElement(_foam));
        NewView.Object.SetActive(true);
        Show(board, NewView);
    }

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) >= Seconds) Done();
    }

    /// <summary>From now on the corners of the layer draw it, together with its neighbours.</summary>
    public override void Done()
    {
        NewView.Alive()?.Object.SetActive(false);
        if (_engine.currGridView.Alive() is { } board)
        {
            board.DestroyItem(_oldView, true);
            board.UpdateCornerItemViews(_foam.range);
        }
        base.Done();
    }
}

/// <summary>Foam spreads from the foam beside it.</summary>
public sealed class SprawlCottonCmd(CellModel target) : SwallowCmd(target)
{
    const float From = 0.6f;

    readonly CellModel _target = target;

    protected override float Seconds => 0.45f;

    protected override void Show(Grid board, Element foam)
    {
        SoundManager.SprawlCotton();
        var grid = board.model;
        foreach (var side in Engine.SIDE_DIRECTIONS)
            if (grid.GetActiveCellByDirection(_target.row, _target.col, side) is { element.isCottonCandy: true } source)
            {
                foam.PlaceAt(Vector2.Lerp(new(_target.col, _target.row), new(source.col, source.row), From));
                break;
            }
        var whole = foam.Object.LocalScale;
        foam.Object.LocalScale = whole * 0.4f;
        foam.Object.RunActions(new WqSpawn(new WqMoveTo(Seconds, new(_target.col, _target.row, foam.Object.LocalPosition.Z)), new WqScaleTo(Seconds, whole.X)));
        EffectController.current?.ShowCottonGlitter(_target.row, _target.col);
    }
}

/// <summary>Where there is no foam left, its machine shoots some out.</summary>
public sealed class SprawlCottonFromCreatorCmd(CellModel target) : SwallowCmd(target)
{
    readonly CellModel _target = target;
    Element? _creator;

    protected override float Seconds => 1;

    protected override void Show(Grid board, Element foam)
    {
        var (grid, sides) = (board.model, Engine.SIDE_DIRECTIONS);
        foreach (var side in sides)
        {
            if (grid.GetActiveCellByDirection(_target.row, _target.col, side) is not { element: { type: ElementType.CottonCandyCreator } machine } cell) continue;
            _creator = board.GetElement(machine);
            _creator?.ShowAnim("launch_" + (_target.row - cell.row, _target.col - cell.col) switch { (0, > 0) => "r", (0, _) => "l", ( > 0, _) => "u", _ => "d" });
            break;
        }
        foam.ShowAnim("cotton_generate");
    }

    public override void Done()
    {
        base.Done();
        _creator.Alive()?.ShowStillAnim();
    }
}
