namespace Brisklume;

/// <summary>
/// A carpet rolls out to both sides of its row, as far as it can. What stands there jumps. It comes in steps of half a cell: even ones lay it on
/// the next cell, odd ones show the nearer half of it.
/// </summary>
public sealed class ElimRedCarpetRollsCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex)
{
    const float REDCARPET_ROLL_SPEED = 7, WaitTime = 0.26f;

    /// <summary>What a roll in each direction has come to.</summary>
    sealed class Side(int step, string template)
    {
        public readonly int Step = step;
        public readonly string Template = template;
        public bool IsDone;
        public RedCarpetMove? Roll;

        /// <summary>What was laid last and is not complete.</summary>
        public RedCarpetAddition? Last;
    }

    readonly Side[] _sides = [new(-1, "Level/RedCarpetSmooth/RedCarpetMoveLeft"), new(1, "Level/RedCarpetSmooth/RedCarpetMoveRight")];
    bool _isRolling;
    float _time;
    int _elimStep;

    bool ElimDone => _sides[0].IsDone && _sides[1].IsDone;

    public override void Update(float deltaTime)
    {
        _time += deltaTime;
        if (_isRolling) Roll(_time * REDCARPET_ROLL_SPEED);
        else if (_time > WaitTime) BeginRolling();
    }

    void BeginRolling()
    {
        (_isRolling, _time) = (true, 0);
        SoundManager.PlaySoundRedCarpet();
        foreach (var side in _sides)
            if (!CanCarpet(CellAt(side.Step))) side.IsDone = true;
            else if (Board is { } board && AssetUtility.InstantiatePrefab(side.Template)?.Get<RedCarpetMove>() is { } roll)
            {
                side.Roll = roll;
                roll.Object.SetParent(board.GetHolder(GridHolderType.RedCarpet), keepWorld: false);
                Place(roll, 0);
            }
        if (ElimDone) LayFirst();
    }

    /// <param name="way">Cells that the rolls have run.</param>
    void Roll(float way)
    {
        for (; !ElimDone && _elimStep < (int)(2 * way + 2); _elimStep++)
            if (_elimStep == 0) LayFirst();
            else
                foreach (var side in _sides)
                    if (_elimStep % 2 == 0) LayNext(side, _elimStep / 2);
                    else side.Last.Alive()?.ScrollPart2(leftToRight: side.Step > 0);
        foreach (var side in _sides)
        {
            if (side.Roll.Alive() is not { } roll) continue;
            Place(roll, side.Step * way);
            if (!side.IsDone) continue;
            roll.FadeAway();
            side.Roll = null;
        }
        if (ElimDone) Done();
    }

    void Place(RedCarpetMove roll, float cols) => roll.Object.LocalPosition = new(_element.col + cols, _element.row, -0.1f);

    void LayFirst() => CarpetAtCell(CellAt(0));

    void LayNext(Side side, int cols)
    {
        side.Last.Alive()?.ScrollDown();
        side.Last = null;
        var cell = CellAt(side.Step * cols);
        side.IsDone |= !CanCarpet(cell);
        if (side.IsDone) return;
        side.Last = CarpetAtCell(cell, rollsIn: true);
        ShowJump(cell!);
    }

    /// <summary>Carpet that lies there already stays as it is.</summary>
    RedCarpetAddition? CarpetAtCell(CellModel? cell, bool rollsIn = false)
    {
        if (!CanCarpet(cell)) return null;
        var board = Board;
        if (cell!.addition != null) return board?.GetAddition(cell.addition) as RedCarpetAddition;
        cell.AddAddition(AdditionType.RedCarpet, 1);
        if (board == null) return null;
        var view = (RedCarpetAddition)AssetUtility.CreateAddition(cell.addition!);
        board.AddItem(view);
        if (rollsIn) view.BeginScroll();
        return view;
    }

    void ShowJump(CellModel cell)
    {
        if (cell.element == null || Board is not { } board) return;
        var obstacle = board.GetObstacle(cell.obstacle);
        obstacle?.ShowJump();
        board.GetElement(cell.element)?.ShowJump(obstacle == null ? 1 : 0.5f);
    }

    CellModel? CellAt(int cols) => _grid.GetCellAt(_element.row, _element.col + cols);

    /// <summary>Not under what stands fast, and not on belts, rugs and other layers.</summary>
    public static bool CanCarpet(CellModel? cell) =>
        cell is { available: true, HasBackground: false, addition: null or { IsRedCarpet: true }, element: null or { isSteady: false } };
}
