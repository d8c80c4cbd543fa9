using WqKit;

namespace Brisklume;

/// <summary>Foam swallows a neighbour. The piece in it is gone for the rules at once.</summary>
public abstract class SwallowCmd(CellModel target) : PieceCommand
{
    protected readonly CellModel _target = target;
    readonly ElementModel _foam = ElementModel.CreateCottonCandy();
    Element? _oldView;
    float _time;

    protected abstract float Seconds { get; }

    /// <summary>The foam is on its way in, and somebody watches. Its own view is hidden.</summary>
    protected abstract void Show(Grid board, Element foam);

    public override void Start()
    {
        _oldView = ViewOf(_target.element);
        _foam.SetPosition(_target.row, _target.col);
        _target.AddElement(_foam);
        _engine.level?.TryAddReqItemToTargets(ItemType.Element, (int)ElementType.CottonCandy, ElementColor.None);
        _grid.cornerModel?.Refresh(_foam.range);
        if (Board is not { } board) return;
        var view = AssetUtility.CreateElement(_foam);
        board.AddItem(view);
        Show(board, view);
    }

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) >= Seconds) Done();
    }

    /// <summary>From now on the corners of the layer draw it, together with its neighbours.</summary>
    public override void Done()
    {
        if (Board is { } board)
        {
            board.GetElement(_foam)?.Object.SetActive(false);
            board.DestroyItem(_oldView, true);
            board.UpdateCornerItemViews(_foam.range);
        }
        base.Done();
    }
}

/// <summary>Foam spreads from the foam beside it.</summary>
public sealed class SprawlCottonCmd : SwallowCmd
{
    static readonly Vector2[] Sides = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    readonly List<Vector2> _sources = [];
    FoamSprawl? _view;

    public SprawlCottonCmd(CellModel target) : base(target)
    {
        foreach (var side in Sides)
            if (Engine.Instance.grid.GetActiveCellByDirection(target.row, target.col, side) is { element.isCottonCandy: true }) _sources.Add(side);
        // Between two that face each other it comes from one of them only.
        if (_sources is [var first, var second] && first == -second) _sources.RemoveAt(1);
    }

    protected override float Seconds => FoamSprawl.SecondsFrom(_sources.Count);

    public override void Start()
    {
        SoundManager.SprawlCotton();
        base.Start();
    }

    protected override void Show(Grid board, Element foam)
    {
        _view = new(board, _target.pos, _sources);
        EffectController.current?.ShowCottonGlitter(_target.row, _target.col);
    }

    public override void Done()
    {
        base.Done();
        _view?.End();
    }
}

/// <summary>Where there is no foam left, its machine shoots some out.</summary>
public sealed class SprawlCottonFromCreatorCmd(CellModel target) : SwallowCmd(target)
{
    Element? _creator;

    protected override float Seconds => 1;

    protected override void Show(Grid board, Element foam)
    {
        var first = Rng.OfLooks.Next(Engine.SIDE_DIRECTIONS.Length);
        for (var i = 0; i < Engine.SIDE_DIRECTIONS.Length && _creator == null; i++)
        {
            var side = Engine.SIDE_DIRECTIONS[(first + i) % Engine.SIDE_DIRECTIONS.Length];
            if (board.model.GetActiveCellByDirection(_target.row, _target.col, side) is not { element: { type: ElementType.CottonCandyCreator } machine }) continue;
            _creator = board.GetElement(machine);
            _creator?.ShowAnim("launch" + ItemView.GetDirectionalName(-side, false));
        }
        TransformUtil.AddPositionZ(foam.Object, -0.1f);
        foam.Object.SetActive(true);
        foam.ShowAnim("cotton_generate");
    }

    public override void Done()
    {
        base.Done();
        _creator.Alive()?.ShowStillAnim();
    }
}
