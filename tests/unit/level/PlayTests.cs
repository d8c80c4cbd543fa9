/*
 * Plays whole levels on small drawn boards and watches how they end. Play creates the board and
 * records each Ended event in _ends; the tests then swap, let the board settle and check the step,
 * the log and the moves. A win leads through JammingTime before Ended is raised, a loss doesn't
 * need that bonus. SeedTests stands apart and checks how DiffController deals out board seeds.
 */
using System.Runtime.CompilerServices;
using Brisklume;
using BoardTests;

namespace LevelPlayTests;

public class PlayTests : StageTest
{
    /// <summary>
    /// Rows count from the bottom. Swapping cell (0, 2), a red, with (1, 2), a blue, makes row 1
    /// all red: four pieces, enough for a target of 3.
    /// </summary>
    const string OneMove = """
        b g b g
        g b g b
        r r b r
        b g r g
        """;

    /// <summary>
    /// True for a win and false for a loss, one entry for each time Ended is raised, so that a
    /// second ending would be noticed.
    /// </summary>
    readonly List<bool> _ends = [];

    PlayedBoard Play(string drawing, string targets, string legend = "", int moves = 40)
    {
        // The board comes first, because the handler is added to the controller that is current
        // once it exists.
        var board = new PlayedBoard(drawing, legend, targets, moves: moves);
        LevelController.current!.Ended += _ends.Add;
        return board;
    }

    /// <summary>The bonus follows, in which the moves that are left go off; only then the level has ended.</summary>
    [Fact]
    public void A_level_is_won_once_its_targets_are_met_and_the_rest_has_gone_off()
    {
        var board = Play(OneMove, "Jelly Red: 3", moves: 5);
        board.Swap(0, 2, 1, 2);
        Assert.Equal(LevelPlayStep.Playing, LevelController.current!.PlayStep);
        board.Settle();
        Assert.Equal(LevelPlayStep.JammingTime, LevelController.current.PlayStep);
        Assert.Empty(_ends);
        PlayedBoard.Until(() => _ends.Count > 0, 60);
        Assert.Equal((true, 0, LevelLogResult.Succ), (_ends.Single(), board.Level.moves, LevelController.current.levelLog.result));
        // The log keeps the moves left at the moment of winning, 5 - 1 = 4, although the bonus
        // then uses them up to 0.
        Assert.Equal(board.Level.originalMoves - 1, LevelController.current.levelLog.moveStepLeft);
        Assert.Empty(Errors);
    }

    /// <summary>Others come only when it goes on for long.</summary>
    [Fact]
    public void The_bonus_begins_with_the_colours_of_its_level()
    {
        var board = Play(string.Join('\n', Enumerable.Repeat(". . . . . . . . .", 9)), "Jelly Red: 3", moves: 20);
        WinAtOnce(board);
        PlayedBoard.Until(() =>
        {
            // Colours are compared by their order in the enumeration: those after Yellow are
            // foreign to this level.
            foreach (var cell in new ActiveCellWalk(board.Grid))
                if (cell.element is { isJelly: true, color: > ElementColor.Yellow and var foreign }) Assert.Fail($"{foreign} has come.");
            // Watching ends with the level or once matches and blasts together exceed 7 in the
            // bonus, as other colours may come from then on.
            return _ends.Count > 0 || Engine.Instance.round is { collapseTimes: var matches, jammingTimeAutoBombTimes: var blasts } && matches + blasts > 7 && LevelController.current!.PlayStep == LevelPlayStep.JammingTime;
        });
    }

    [Fact]
    public void The_reward_comes_even_when_the_board_never_rests()
    {
        var board = Play(OneMove, "Jelly Red: 3");
        WinAtOnce(board);
        PlayedBoard.Until(static () => LevelController.current!.PlayStep == LevelPlayStep.JammingTime);
        PlayedBoard.Until(() =>
        {
            // Painting all jellies red at each check makes new matches without end, so only the
            // time limit of the bonus can finish it.
            foreach (var cell in new ActiveCellWalk(board.Grid))
                if (cell.element is { isJelly: true } jelly) jelly.color = ElementColor.Red;
            return _ends.Count > 0;
        }, LevelController.LongestBonus + 15);
        // Waits as long again, to catch an ending that is raised twice.
        Runner.Advance(LevelController.LongestBonus);
        Assert.Equal([true], _ends);
    }

    /// <summary>
    /// CheatWin needs a move after it to bring the win, so the first possible swap is made. The
    /// board settles before, as pairs are looked for among resting pieces.
    /// </summary>
    static void WinAtOnce(PlayedBoard board)
    {
        board.Settle();
        board.Level.CheatWin();
        var pair = Engine.Instance.GetAllSwapablePairs(board.Grid.activeRange)![0];
        LevelController.current!.DoSwap(pair.activeCell, pair.passiveCell);
    }

    /// <summary>Or a watch would make leaving free again.</summary>
    [Fact]
    public void Moves_that_were_won_back_were_made_all_the_same()
    {
        var board = Play(OneMove, "Jelly Red: 99", moves: 5);
        board.Swap(0, 2, 1, 2);
        board.Settle();
        // Moves go from 5 to 4 and up to 9. The cost stays 1, so it can't be reckoned as the
        // original moves less those left.
        board.Level.moves += 5;
        Assert.Equal(1, board.Level.costMoves);
    }

    /// <summary>Or each game would be slower than the last.</summary>
    [Fact]
    public void Nothing_of_a_level_stays_when_the_next_one_is_played()
    {
        var first = PlayOne();
        // The second level replaces what static members such as LevelController.current still hold
        // of the first; only then can its grid be collected.
        PlayOne();
        GC.Collect();
        Assert.False(first.IsAlive);

        // Without inlining, the local board is gone with its stack frame and can't keep the grid
        // alive during the collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference PlayOne()
        {
            var board = Play(OneMove, "Jelly Red: 99");
            board.Swap(0, 2, 1, 2);
            board.Settle();
            LevelController.current!.Object.DestroyNow();
            return new(board.Grid);
        }
    }

    [Fact]
    public void Without_moves_it_is_lost()
    {
        var board = Play(OneMove, "Jelly Red: 99", moves: 1);
        board.Swap(0, 2, 1, 2);
        board.Settle();
        PlayedBoard.Until(() => _ends.Count > 0, 10);
        Assert.Equal((false, LevelLogResult.Failed), (_ends.Single(), LevelController.current!.levelLog.result));
        // After the loss the board takes no more swaps.
        Assert.False(board.Swap(0, 0, 0, 1));
    }
}

public class SeedTests
{
    [Fact]
    public void Every_board_of_a_stretch_is_dealt_before_one_comes_again()
    {
        var deck = new DiffController();
        // Attempts 1 and 2 draw from 11 and 12, later ones from 20, 21 and 22. One deck serves all
        // the calls, since it has to remember what was dealt.
        int[] Deal(int level, int first, int count) => [.. Enumerable.Range(first, count).Select(attempt => deck.GetLevelSeed(level, attempt, "3:11,12;20,21,22"))];
        // Sorted, because the order within a stretch is left open; what counts is that each seed
        // comes once before any returns, as attempts 3 to 5 and 6 to 8 show.
        Assert.Equal([11, 12], Deal(1, 1, 2).Order());
        Assert.Equal([20, 21, 22], Deal(1, 3, 3).Order());
        Assert.Equal([20, 21, 22], Deal(1, 6, 3).Order());
        Assert.Equal(0, deck.GetLevelSeed(2, 1, ""));
    }
}
