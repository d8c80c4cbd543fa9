/*
 * Clicks the mallet's button in a LevelBottomBar and passes touches on to the bar as the board
 * would. A press makes the booster active and shows a mask; the next call of UsingProps either
 * spends it on a cell or puts it back. The tests follow activeProp, the mask and the player's
 * stock of three.
 */
using BoardTests;
using Brisklume;

namespace LevelPlayTests;

/// <summary>The booster on its button, from the press to the strike.</summary>
public sealed class BottomBarTests : LevelBoxTest
{
    readonly PlayedBoard _board;
    readonly LevelBottomBar _bar;

    public BottomBarTests()
    {
        // At level 5 the mallet is open, at level 4 still locked.
        User.LevelStatus.Reset(5);
        _board = new("""
            b g b g b
            g b x b g
            b g b g b
            """, "x: { element: Jelly, obstacle: { type: Chain, hp: 1 } }");
        _bar = Assets.Find<SceneObject>("Level/BottomBar")!.Clone(Canvas).Get<LevelBottomBar>()!;
        _bar.Init();
        _board.Settle();
    }

    LevelBottomBarItem Mallet => _bar.GetItem(PropsType.Spoon)!.Get<LevelBottomBarItem>()!;

    void Press()
    {
        Click(Mallet.Object);
        Step();
    }

    [Fact]
    public void It_strikes_the_cell_that_is_touched_next()
    {
        var piece = _board[0, 0].element!;
        // Without an active booster the bar doesn't claim the touch and returns false.
        Assert.False(_bar.UsingProps(_board[0, 0]));
        Press();
        Assert.Equal((PropsType.Spoon, true), (_bar.activeProp, _bar.PropMask.Active));
        Assert.True(_bar.UsingProps(_board[0, 0]));
        Assert.Equal((PropsType.None, false, 2, "2"), (_bar.activeProp, _bar.PropMask.Active, User.GetProp(PropsType.Spoon), Mallet.numText.Content));
        _board.Settle();
        Assert.True(piece.isDead);
    }

    /// <summary>A cell that can't be hit, a touch beside the board, a second press and the back key put it back.</summary>
    [Fact]
    public void It_is_put_back_unused()
    {
        // Cell [1, 2] holds the chained x. The bar claims a touch even when it only puts the
        // booster back, so true doesn't mean that one was spent. Each round starts with a new
        // press and must find all three still there.
        foreach (var touch in (Action[])[() => Assert.True(_bar.UsingProps(_board[1, 2])), () => Assert.True(_bar.UsingProps(null)), Press, () => Assert.True(EscapeTraverse.CanEscape())])
        {
            Press();
            touch();
            Assert.Equal((PropsType.None, 3), (_bar.activeProp, User.GetProp(PropsType.Spoon)));
        }
    }

    [Fact]
    public void When_none_is_left_more_are_for_sale()
    {
        // With the whole stock gone the number gives way to the plus, and a press opens the shop
        // instead of making the booster active.
        User.ReduceProp(PropsType.Spoon, 3, 0);
        Assert.Equal((false, true), (Mallet.numBg.Active, Mallet.plusIcon.Active));
        Press();
        Runner.Advance(1);
        Assert.Equal(("# PropBuyBox", PropsType.None), (Layers(), _bar.activeProp));
    }

    [Fact]
    public void Before_its_level_only_those_show_that_were_won()
    {
        User.LevelStatus.Reset(4);
        // Only the 2 added here are shown, and though they are there, a press doesn't make the
        // booster active before its level.
        User.AddProp(PropsType.Spoon, 2, TrackGotSource.MailWq);
        Assert.Equal((false, true, "2"), (Mallet.LockedBG.Object.Active, Mallet.LockedHalfBG.Object.Active, Mallet.LockedHalfBG.Object.GetInChildren<Text>()!.Content));
        Press();
        Assert.Equal(PropsType.None, _bar.activeProp);
    }
}
