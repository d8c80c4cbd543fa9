using BoardTests;
using Brisklume;

namespace PieceTests;

/// <summary>Pieces that go somewhere by themselves.</summary>
public class FlyerTests : ContentTest
{
    const string Legend = """
        f: { element: Fish Red }, F: { element: { type: FireWork, hp: 1 } }, G: { element: { type: FireWork, hp: 2 } },
        x: { element: Jelly Blue, obstacle: { type: Pretzel, hp: 2 } }, X: { element: Jelly Blue, obstacle: Pretzel }, c: { element: CupCake, obstacle: Chain },
        W: { element: { type: Waffle, hp: 3 } }, w: { element: { type: Waffle, hp: 2 } }, v: { element: { type: Waffle, hp: 1 } },
        T: { element: { type: Table, hp: 8 } }, t: { element: { type: Table, hp: 7 } }, N: { element: { type: Telephone, subType: 1 } },
        P: { element: { type: PopcornBucket, hp: 100 } }, M: { element: MarkedJelly Red }, m: { element: MarkedJelly Purple },
        R: { element: { type: Lawnmower, color: Red, hp: 2, direction: 4 } }, L: { element: { type: Lawnmower, color: Red, hp: 2, direction: 3 } },
        O: { element: { type: Lawnmower, color: Red, hp: 2 } }, S: { element: TrainStation }
        """;

    static PlayedBoard Board(string drawing, string targets = "Jelly Pink: 9999") => PlayedBoard.Closed(drawing, Legend, targets);

    static void Hit(PlayedBoard board, params ReadOnlySpan<ElementType> types)
    {
        foreach (var cell in board.Grid.AllCells())
            if (cell.element is { } element && types.Contains(element.type)) PlayedBoard.Engine.EliminateCell(cell, ElimSource.Undefined);
        PlayedBoard.Engine.isStable = false;
    }

    /// <summary>Two fly from each fish, and three from each firework. While there is anything else, nobody flies to where others are on their way already.</summary>
    [Theory]
    [InlineData("f x r r x", "_ X r r X")]
    [InlineData("f r x r x r x r x r f", "_ r X r X r X r X r _")]
    [InlineData("F x r W W W r x x", "_ X r W W W r X X")]
    [InlineData("G x r x", "F x r x")]
    [InlineData("_ _ _ _\nF T _ c", "_ _ _ _\n_ t _ c")]
    [InlineData("f c N N", "_ c _ N")]
    public void They_seek_what_matters(string before, string after)
    {
        var board = Board(before, "Pretzel: 9, CupCake: 1");
        Hit(board, ElementType.Fish, ElementType.FireWork);
        board.Settle();
        Assert.Equal(after, board.Rows);
        Assert.Empty(Errors);
    }

    /// <summary>Two plain fish would hit two cells. More of them hit all four, and so do two with the power of a bomb, as they keep apart.</summary>
    [Theory]
    [InlineData(ElementType.Fish, BombType.None)]
    [InlineData(ElementType.Bomb, BombType.Horizontal)]
    [InlineData(ElementType.Bomb, BombType.Vertical)]
    [InlineData(ElementType.Bomb, BombType.Square)]
    public void Fish_take_on_what_melts_into_them(ElementType type, BombType kind)
    {
        var board = Board("W W\nW W\n_ -");
        var (fish, other) = (ElementModel.CreateFish(ElementColor.Red, BombType.None), new ElementModel(type, (int)kind));
        fish.position = other.position = new(0, 0);
        PlayedBoard.Engine.AddCommand(new ElimFishOtherCmd(fish, other, PlayedBoard.Engine.FishFinders));
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        Assert.Equal("w w\nw w\n_ -", board.Rows);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Two reds fill one. It drives over holes to the edge, and what stands many hits goes as well; another one in its way is filled by that.
    /// What is chained stays.
    /// </summary>
    [Theory]
    [InlineData("W W W W W W W\nr R W - x W -\nr b W W W W W", "W W W W W W W\n_ _ _ - _ _ -\n_ _ W W W W W", 1)]
    [InlineData("r r R W L W", "_ _ _ _ _ _", 2)]
    [InlineData("r r R", "_ _ _", 1)]
    [InlineData("r r R c W", "_ _ _ c _", 1)]
    [InlineData("r r O W", "_ _ _ W", 1, "割草机方向不支持：None")]
    public void A_full_lawnmower_clears_its_way(string before, string after, int collected, params string[] errors)
    {
        var board = Board(before, "Lawnmower: 9");
        Hit(board, ElementType.Jelly);
        board.Settle();
        Assert.Equal(after, board.Rows);
        Assert.Equal(9 - collected, board.Level.targets[0].GetRemainNum());
        Assert.Equal(errors, Errors);
    }

    /// <summary>Three jellies for each bucket, and no jelly for two of them; marked ones only when there are no others.</summary>
    [Fact]
    public void Buckets_throw_popcorn()
    {
        var board = Board("P r W g W b W y W M W M W M P");
        PlayedBoard.Engine.isStable = false;
        board.Settle();
        var marked = board.Rows.Count(c => c == 'm');
        Assert.Equal("P p W p W p W p W # W # W # P", board.Rows.Replace('m', '#').Replace('M', '#'));
        Assert.Equal(2, marked);
        Assert.False(board[0, 0].element!.isReadyToTrigger);
        Assert.Empty(Errors);
    }

    /// <summary>One that flees is caught in the end; one that is gone is not waited for.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_missile_follows_its_piece(bool isLost)
    {
        var (missile, piece, arrived) = (new SceneObject("missile"), new SceneObject("piece").Add<Element>(), 0);
        piece.Object.LocalPosition = Vector3.One;
        var command = new FollowingMissileCmd(missile, piece, () => arrived++, velocity: 2, acceleration: 5);
        for (var steps = 0; steps < 60; steps++)
        {
            piece.Object.LocalPosition += new Vector3(0.02f, 0.01f, 0);
            if (isLost && steps == 10) piece.Object.DestroyNow();
            command.Update(Clock.Step);
        }
        Assert.True(command.isDone);
        Assert.Equal(1, arrived);
        Assert.Equal(isLost ? 1 : 0, Errors.Count);
    }

    /// <summary>What is still flying when a level is left does nothing any more, and what it is made of can be used again.</summary>
    [Fact]
    public void A_level_can_be_left_while_they_fly()
    {
        for (var steps = 0; steps < 200; steps += 15)
        {
            var board = Board("f F r R W P b\nW W r W W W g");
            board.Watch();
            Hit(board, ElementType.Fish, ElementType.FireWork, ElementType.Jelly);
            Step(steps);
            board.Leave(viewsFirst: true);
            PlayedBoard.CheckPools();
        }
        Assert.Empty(Errors);
    }
}
