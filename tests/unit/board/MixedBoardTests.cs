/*
 * Plays numbered random games on MixedBoards and collects what goes wrong as text. PlayMany runs
 * the games, and PlayMixed seeds the chance, builds the board and lets Act make a move each turn;
 * once the board has settled, the Check methods compare pieces, layers, locks and, if somebody
 * watches, views. A game yields its course, the boards after each turn, and a fault or null. The
 * seeds must be set before the board is made, since its size, its kinds and later the moves draw
 * from the same Rng.
 */
using Brisklume;

namespace BoardTests;

/// <summary>Random games with all that levels can hold.</summary>
public class MixedBoardTests : ContentTest
{
    /// <summary>Three kinds of all that levels hold, mixed at random. A game that fails goes the same way each time; GAMES=5000 plays more of them.</summary>
    [Fact]
    public void Whatever_is_mixed_no_board_hangs_loses_a_piece_or_stays_locked() => PlayMany(400, game => PlayMixed(game, seen: false).Fault);

    /// <summary>Views tell the rules nothing, and draw from another chance.</summary>
    [Fact]
    public void Whatever_is_mixed_a_board_plays_the_same_seen_and_unseen()
    {
        // The number of the game picks the first kind, modulo the length of the table, so numbers
        // 1 to Count put each kind first once.
        PlayMany(MixedBoard.Count, game =>
        {
            var (course, fault) = PlayMixed(game, seen: true);
            var unseen = PlayMixed(game, seen: false).Course;
            return fault ?? (course == unseen ? null : $"{course}\n\nbut unseen\n\n{unseen}");
        });
    }

    static void PlayMany(int games, Func<int, string?> play)
    {
        if (int.TryParse(Environment.GetEnvironmentVariable("GAMES"), out var more)) games = more;
        // OfType drops the nulls of games that went well. The list is filled before anything is
        // asserted, so one run reports the faults of all its games.
        var faults = Enumerable.Range(1, games).Select(play).OfType<string>().ToList();
        Assert.True(faults.Count == 0, string.Join("\n\n", faults));
    }

    /// <summary>The board after each turn, and what went wrong.</summary>
    (string Course, string? Fault) PlayMixed(int game, bool seen)
    {
        const int turns = 8;
        Runner.Reset();
        Errors.Clear();
        Rng.Seed(game);
        WqKit.WqRandom.Randomize(game);
        var mixed = new MixedBoard(game);
        var course = $"Game {game}: {mixed.Name}";
        try
        {
            var board = mixed.Play();
            // Watch takes a step of its own. The unseen board takes one here, so that both start
            // equally far along.
            if (seen) board.Watch();
            else Step();
            // Act comes last because it makes the move: it must not run after the last turn or
            // when the level is over. It returns false when it finds no move, which ends the game
            // without a fault.
            for (var turn = 0; turn < turns && LevelController.current!.PlayStep == LevelPlayStep.Playing && Act(board); turn++)
            {
                // Taken when the move is made but not yet played out. Without those still there
                // after settling, the set holds just the pieces that vanished, and IsLost judges
                // these.
                var before = Pieces(board).ToHashSet();
                board.Settle();
                RandomBoardTests.CheckSettled(board);
                CheckLocks(board);
                CheckLayers(board);
                if (seen) CheckViews(board);
                before.ExceptWith(Pieces(board));
                if (before.FirstOrDefault(piece => IsLost(piece, board)) is { } lost) Assert.Fail($"{lost} is lost\n{board}");
                Assert.Empty(Errors);
                course += $"\n\n{board}";
            }
            // Win adds nothing to the course, so the comparison of seen and unseen games is not
            // touched by it.
            if (!seen && LevelController.current!.PlayStep == LevelPlayStep.Playing) Win(board);
            return (course, null);
        }
        catch (Exception e)
        {
            // Failed assertions are exceptions, too. They end only this game, and the course so
            // far shows the boards that led there.
            return (course, $"{course}\n\n{e.Message}");
        }
    }

    /// <summary>The moves that are left turn into bombs, and when all have gone off the level ends.</summary>
    void Win(PlayedBoard board)
    {
        var ended = false;
        // Listens before the win is forced, so that an early end isn't missed.
        LevelController.current!.Ended += _ => ended = true;
        board.Level.CheatWin();
        board.Level.moves = 5;
        if (!Act(board)) return;
        PlayedBoard.Until(() =>
        {
            // Honey that runs meanwhile is asked for, too.
            if (!board.Level.isComplete) board.Level.CheatWin();
            return ended;
        }, 120);
        CheckLocks(board);
        CheckLayers(board);
        Assert.Empty(Errors);
    }

    /// <summary>Pieces that match turn into others, pillows go off under ice and are there again, notes leave the board, and cotton candy swallows bombs. All else stays until it dies.</summary>
    static bool IsLost(ElementModel gone, PlayedBoard board) =>
        gone is { isDead: false, isMatchElement: false, isExitable: false, color: not ElementColor.MagicMirror } && board.Grid.GetCellAt(gone.position)?.element is not { isCottonCandy: true };

    static IEnumerable<ElementModel> Pieces(PlayedBoard board) => board.Grid.AllCells().Select(cell => cell.element).OfType<ElementModel>();

    /// <summary>All that lies in a cell knows that.</summary>
    static void CheckLayers(PlayedBoard board)
    {
        foreach (var cell in board.Grid.AllCells())
        {
            foreach (var item in new ItemModel?[] { cell.obstacle, cell.addition, cell.roadNodeModel })
                if (item != null && (item.position != cell.pos || item.isDead)) Assert.Fail($"{item} lies in {cell.pos}\n{board}");
            if (cell.dyeRug is { } rug && rug.pos != cell.pos) Assert.Fail($"{rug} lies in {cell.pos}\n{board}");
            if (cell.element is { isDead: true } dead) Assert.Fail($"{dead} is dead\n{board}");
            if (cell.mouseState != MouseState.Empty) Assert.Fail($"a mouse still runs to {cell.pos}\n{board}");
        }
        // The "or" belongs to the pattern, so the check of the cell holds for mice and antiques
        // alike; toys are passed over.
        foreach (var hidden in board.Grid.collections)
            if (hidden.type is CollectionType.Mice or CollectionType.Antique && board.Grid.GetCellAt(hidden.pos)?.collectionModel != hidden) Assert.Fail($"{hidden.name} isn't there\n{board}");
    }

    /// <summary>Once all effects are over, each thing is seen where it lies, nothing else, and none of it beside the window.</summary>
    static void CheckViews(PlayedBoard board)
    {
        // Views of what has just burst would otherwise be reported below as still seen.
        Step(240);
        var view = LevelController.current!.currGridView!;
        var items = new HashSet<ItemModel>(Pieces(board));
        foreach (var cell in board.Grid.AllCells())
        {
            // Chains are looked up by their cell further down instead.
            if (cell.obstacle is { type: not ObstacleType.Chain } obstacle) items.Add(obstacle);
            if (cell.addition is { } addition) items.Add(addition);
            if (cell.hasJam) IsSeen(view.GetJamView(cell), cell.pos, "jam");
            else if (view.GetJamView(cell) != null) Assert.Fail($"jam is still seen at {cell.pos}\n{board}");
            if (cell.dyeRug is { } rug) IsSeen(view.GetDyeRugView(rug), cell.pos, rug);
            if (cell.roadNodeModel is { } node) IsSeen(view.GetRoadNodeView(node), cell.pos, node);
            // "is" binds tighter than "!=", so a missing view and an inactive one both count as no
            // chain: without a chain and without a view it compares false with false, and all is
            // well.
            if (cell.HasChain != view.GetChainViewByPos(cell.pos, cell.pos)?.Object.ActiveSelf is true) Assert.Fail($"{(cell.HasChain ? "no" : "a")} chain is seen at {cell.pos}\n{board}");
        }
        foreach (var item in items)
        {
            // Fails if the item has no view, so the lookup in the next line finds one.
            IsSeen(view.items.GetValueOrDefault(item), item.position, item);
            var shown = view.items[item].Object;
            // An item that lies only partly in the active range counts as outside, too.
            if (!board.Grid.activeRange.Contains(item.range)) IsHidden(shown, item);
            else if (!shown.Active && item is not ElementModel { isCottonCandy: true }) Assert.Fail($"{item} can't be seen\n{board}");
        }
        foreach (var (from, to) in view.buttonLines.Keys)
            if (board.Grid.GetCellAt(from)?.element is not { isButton: true } || board.Grid.GetCellAt(to)?.element is not { isButton: true }) Assert.Fail($"a string still leads from {from} to {to}\n{board}");
        // The other way round: each view that is left must belong to something on the board.
        foreach (var (item, shown) in view.items)
            if (shown != null && item is not OutBubbleNozzleModel && !items.Contains(item)) Assert.Fail($"{item} is still seen\n{board}");

        void IsHidden(SceneObject o, object what)
        {
            // Outside the window an object may stay active as long as what it draws is masked to
            // the inside.
            if (o.Active && o.GetAllInChildren<Drawable>().FirstOrDefault(drawn => drawn.Mask != GridMask.Inside) is { } drawn) Assert.Fail($"{what} is seen outside of {board.Grid.activeRange}\n{board}");
        }

        void IsSeen(Component? shown, GridPosition cell, object what)
        {
            if (shown == null) Assert.Fail($"{what} isn't seen\n{board}");
            var at = shown.Object.LocalPosition;
            // Columns run along x and rows along y, one unit a cell: row 2, column 3 belongs at
            // (3, 2). Depth is not compared.
            if (Vector2.Distance(new(at.X, at.Y), new(cell.col, cell.row)) > 0.01f) Assert.Fail($"{what} of {cell} is seen at {at}\n{board}");
        }
    }

    /// <summary>Nobody keeps a cell closed any more, or has opened it once too often. Each chain is held by the locks that are left.</summary>
    static void CheckLocks(PlayedBoard board)
    {
        var locks = Pieces(board).Where(piece => piece.isElementLock).ToList();
        foreach (var cell in board.Grid.AllCells())
        {
            // A cell that was opened once too often stands at -1, and one locker more brings it
            // only to 0, so it is not locked. The lockers are taken off again below, to leave the
            // cell as it was.
            cell.AddOneDropLocker();
            cell.AddOneRecieveLocker();
            if (!cell.isDropLocked || !cell.isReciveLocked) Assert.Fail($"{cell.pos} was opened once too often\n{board}");
            cell.RemoveOneDropLocker();
            cell.RemoveOneRecieveLocker();
            // A chain's hp counts the locks connected to it: with two of them left it must be 2.
            if (cell.HasChain && cell.obstacle!.hp != locks.Count(piece => board.Grid.chainController.GetConnectedObstacles(piece).Contains(cell)))
                Assert.Fail($"the chain at {cell.pos} has {cell.obstacle.hp} locks\n{board}");
        }
    }

    static readonly PropsType[] Boosters = [PropsType.Spoon, PropsType.Cross, PropsType.ColorBomb];

    /// <summary>Swaps two pieces, sometimes special ones that weren't there before, taps one, or uses a booster.</summary>
    static bool Act(PlayedBoard board)
    {
        // One draw decides the way: below 0.15 a booster, below 0.25 a tap, otherwise a swap. If
        // no cell suits a booster, a tap is tried next and then a swap.
        var (engine, grid, way) = (PlayedBoard.Engine, board.Grid, Rng.Value);
        var booster = Boosters[Rng.Range(0, Boosters.Length)];
        if (way < 0.15f && Engine.GetActiveCells(grid, cell => cell.CanUseProp(booster), true, 1) is [{ } struck]) engine.UseProps(booster, struck);
        else if (way < 0.25f && Engine.GetActiveCells(grid, static cell => cell.HasTriggerableBomb, true, 1) is [{ } tapped]) engine.TriggerBombByClick(tapped);
        else if (engine.GetRandomSwapablePairs(grid, grid.activeRange) is { } pair)
        {
            // Above 0.7 both pieces become bombs before they are swapped, each drawn by itself, so
            // that pairs of bombs meet more often. Only jellies with nothing over them are
            // replaced, which leaves the kinds that are being tested on the board.
            if (way > 0.7f && pair is { activeCell: { obstacle: null, element: { isJelly: true } first }, passiveCell: { obstacle: null, element: { isJelly: true } second } })
                foreach (var jelly in new[] { first, second })
                    engine.ReplaceElement(jelly, ElementModel.CreateBomb(Bombs[Rng.Range(0, Bombs.Length)], ElementColor.None));
            board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
        }
        else return false;
        return true;
    }

    static readonly BombType[] Bombs = [BombType.Horizontal, BombType.Vertical, BombType.Square, BombType.Cross, BombType.Color];
}
