/*
 * Holds what is drawn of a board against the board itself. A game must run the same with a view as
 * without, pieces need a picture for their states, and pooled carts, walls, arrows, the camera's
 * edge and praise are tested apart. Watch turns a PlayedBoard into the Grid that shows it, whose
 * items lead from a model to its picture. The view may lag behind a settled board, hence the extra
 * steps before it is checked.
 */
using Brisklume;
using WqKit;

namespace BoardTests;

public class BoardViewTests : ContentTest
{
    /// <summary>
    /// Prepares a seeded board with its pools filled. The unseen game gets the same preparation as
    /// the watched one, so that the two differ in nothing but the view.
    /// </summary>
    PlayedBoard NewBoard(int seed)
    {
        var board = RandomBoardTests.NewBoard(seed);
        Assets.Find<SceneObject>("Pools")!.Clone();
        // The pools fill over several steps, so the loop below goes on until the progress has
        // reached 1.
        GameObjectPoolManager.instance!.OnSceneLoad(PoolPlace.Level);
        while (GameObjectPoolManager.instance.preloadProgress < 1) Step();
        Errors.Clear();                                             // there is no level to which the pools could be fitted
        return board;
    }

    /// <summary>Nobody who watches changes a game, and nothing of it is lost to sight or left behind.</summary>
    [Fact]
    public void A_game_is_the_same_seen_and_unseen()
    {
        // Forty boards are played twice from the same seed, first without and then with a view,
        // and compared by the text of the final board.
        for (var seed = 1; seed <= 40; seed++)
        {
            var unseen = Play(NewBoard(seed), null);
            var board = NewBoard(seed);
            var view = board.Watch();
            Assert.Equal(unseen, Play(board, view));
            Assert.Empty(Errors);

            // The order matters: the view goes first, a step carries out what that sets off, and
            // then the pools are examined.
            view.Object.Root.DestroyNow();
            Step();
            PlayedBoard.CheckPools();
        }

        static string Play(PlayedBoard board, Grid? view)
        {
            // Seeded anew for each game. The swaps are drawn at random, and another draw would
            // make the boards differ for reasons that have nothing to do with the view.
            Rng.Seed(7);
            for (var swaps = 0; swaps < 12; swaps++)
            {
                // A board that offers no pair ends the game before its twelve swaps, in both runs
                // alike.
                if (PlayedBoard.Engine.GetRandomSwapablePairs(board.Grid, board.Grid.activeRange) is not { } pair) break;
                board.Swap(pair.activeCell.row, pair.activeCell.col, pair.passiveCell.row, pair.passiveCell.col);
                board.Settle();
                // What has burst is still seen for a moment, and a board without a move is dealt anew.
                Step(60);
                board.Settle();
                if (view != null) CheckViews(board, view);
            }
            return board.ToString();
        }
    }

    /// <summary>Whatever a level may hold has a template, which knows the skin of each of its states.</summary>
    [Fact]
    public void Every_piece_has_its_picture()
    {
        Assets.Find<SceneObject>("Pools")!.Clone();
        // Gathered instead of asserted one by one, so that a single failure names all that is
        // missing.
        var missing = new List<string>();
        foreach (var type in Enum.GetValues<ElementType>().Except([ElementType.None, ElementType.Mob]))
            foreach (var (subType, color, hp) in States(type))
            {
                var view = AssetUtility.CreateElement(new(type, subType, color, hp, direction: WqKit.Direction.Left));
                // Fails without skeleton data, or when the skeleton lacks the skin that SkinOf
                // asks for. A null from SkinOf leaves nothing to look for and passes.
                if (view.anim is not { Data: not null } skeleton) missing.Add($"{type}");
                else if (Element.SkinOf(view.element!) is { } skin && !skeleton.Skins.Contains(skin)) missing.Add(skin);
                // Whoever lets it grow or fly scales it from 1.
                if (view.Object.LocalScale != Vector3.One) missing.Add($"{type} of natural size");
                view.Object.DestroyNow();
            }
        Assert.Empty(missing.Distinct());
        Assert.Empty(Errors);

        // Gives sub-type, colour and hp. By default that is seven colours times the hit points up
        // to MaxHp: a MaxHp of 3 makes 21 states, while 9 or more is cut to 1 and makes 7. A bomb
        // has five kinds with 1 hp and the big one with 1 to 8, 13 in all.
        static IEnumerable<(int, ElementColor, int)> States(ElementType type) => type switch
        {
            ElementType.Bomb => [.. from kind in new[] { 1, 2, 3, 4, 6 } select (kind, ElementColor.None, 1), .. from hp in Enumerable.Range(1, 8) select ((int)BombType.BigBomb2x2, ElementColor.None, hp)],
            ElementType.AddStep => [(3, default, 1), (5, default, 1)],
            ElementType.Button => from part in Enumerable.Range(0, 4) select (part, ElementColor.None, 4),
            ElementType.Umbrella => from kind in Enumerable.Range(0, 5) select (kind, ElementColor.None, 1),
            ElementType.MusicNote => from kind in Enumerable.Range(1, 3) select (kind, ElementColor.None, 1),
            ElementType.Alternater or ElementType.Mushroom => [(0, default, 1), (1, default, 1)],
            _ => from color in Enumerable.Range(1, 7) from hp in Enumerable.Range(1, ElementKind.Of(type).MaxHp is var most and < 9 ? most : 1) select (0, (ElementColor)color, hp),
        };
    }

    /// <summary>What an earlier level has shown is used again.</summary>
    [Fact]
    public void Mowers_of_the_next_level_have_their_own_colours()
    {
        // Cloned once for both rounds, so the blue mower may get what the red one has left and
        // must not keep its colour or direction.
        Assets.Find<SceneObject>("Pools")!.Clone();
        foreach (var (color, direction) in new[] { (ElementColor.Red, WqKit.Direction.Left), (ElementColor.Blue, WqKit.Direction.Down) })
        {
            var board = new PlayedBoard(". M .", $"M: {{ element: {{ type: Lawnmower, color: {color}, hp: 9, direction: {(int)direction} }} }}");
            var view = board.Watch();
            var carts = view.GetElement(board.Grid[0, 1]!.element)!.Object.Children[0].Children.ToArray();
            // Carts are named after directions. Single throws unless exactly one is active, and
            // its name and skin must both fit this round.
            Assert.Equal((direction.ToString(), $"Cart_{(int)color}"), carts.Where(cart => cart.ActiveSelf).Select(cart => (cart.Name, cart.Get<Skeleton>()!.Skin)).Single());
            view.Object.Root.DestroyNow();
            Step();
        }
        Assert.Empty(Errors);
    }

    /// <summary>Walls meet at the corners of cells; what leads beyond the board is not drawn.</summary>
    [Fact]
    public void Walls_are_joined_at_their_corners()
    {
        // Borders are keyed by doubled row and column: a cell has two even numbers, a wall one
        // odd, a corner two. So 3, 0 and 3, 2 run between rows 1 and 2, counted from the bottom;
        // 4, 3 is a plank in row 2; and 0, 3 stands beside the missing cell at the lower right.
        var board = new PlayedBoard("""
            . . .
            . . .
            . . -
            """, more: """
            grid: { borders: { "3": { "0": { isSteady: true }, "2": { isSteady: true } }, "4": { "3": { isSteady: false, hp: 2 } }, "0": { "3": { isSteady: true } } } }
            """);
        var view = board.Watch();
        // Up, right, down and left, from the corner (doubled row, doubled column).
        Assert.Equal("1001", view.GetBorderContinuousName(3, 3));
        // Corner 3, 1 has walls to its right and left, at 3, 2 and 3, 0: that is 0101. Corner 3, 3
        // has the plank above it and 3, 2 to its left: 1001.
        Assert.Equal("0101", view.GetBorderContinuousName(3, 1));
        // The wall below, at 0, 3, would make this 0010, but it borders the missing cell and does
        // not count.
        Assert.Equal("0000", view.GetBorderContinuousName(1, 3));
        Assert.Equal("border_3_-1 border_3_1 border_3_3 border_5_3 plank_4_3", Pieces());

        // The plank has 2 hp. The first hit changes no piece; the second removes it together with
        // corner 5, 3, which nothing else held.
        Hit();
        Assert.Equal("border_3_-1 border_3_1 border_3_3 border_5_3 plank_4_3", Pieces());
        Hit();
        Assert.Equal("0001", view.GetBorderContinuousName(3, 3));
        Assert.Equal("border_3_-1 border_3_1 border_3_3", Pieces());

        void Hit()
        {
            PlayedBoard.Engine.EliminateBorder(board.Grid.GetBorder(4, 3));
            PlayedBoard.Engine.isStable = false;
            board.Settle();
            Step(30);
        }

        // Sorted, so that the order of the children in their holder plays no part.
        string Pieces() => string.Join(' ', view.GetHolder(GridHolderType.Borders).Children.ToArray().Select(o => o.Name).Order());
    }

    [Fact]
    public void Arrows_run_along_the_streams_from_time_to_time()
    {
        // The guide is not handed the board, so the board has to be there before it.
        _ = new PlayedBoard(string.Join('\n', Enumerable.Repeat(". .", 6)));
        var guide = new SceneObject("guide").Add<DirectionGuide>();
        var (start, seen, known) = (Clock.Time, new List<(float Row, double Time)>(), new HashSet<SceneObject>());
        // An arrow counts at first sight, and the left column stands for both. Seven are needed:
        // the six rows from 5 at the top down to 0, and the first of the next round. Times are cut
        // to tenths below, with 0.01 seconds of slack: 3.1999 still gives 3.2.
        while (seen.Count < 7)
        {
            Step();
            foreach (var arrow in guide.Object.Children)
                if (known.Add(arrow) && arrow.LocalPosition.X == 0) seen.Add((arrow.LocalPosition.Y, Clock.Time - start));
        }
        // After three seconds one after the other, and again twenty seconds after the last has gone.
        Assert.Equal([(5, 3.0), (4, 3.2), (3, 3.4), (2, 3.6), (1, 3.8), (0, 4.0), (5, 25.0)], seen.Select(s => (s.Row, Math.Floor(s.Time * 10 + 0.1) / 10)));
        // The second round has just begun, with one arrow in each of the two columns.
        Assert.Equal(2, guide.Object.Children.Count);
    }

    /// <summary>At rest pieces reach over the edge of the board, but nothing is seen beside the window of the camera.</summary>
    [Fact]
    public void What_the_camera_does_not_show_is_hidden()
    {
        var board = CameraTests.NewBoardOfNotes();
        Assets.Find<SceneObject>("Pools")!.Clone();
        var view = board.Watch();
        var frame = LevelController.current!.gridBorder!;
        // Cells are centred on whole numbers, so a window over columns 0 to 5 reaches from -0.5 to
        // 5.5.
        Check(cell => cell.col < 6, left: -0.5f);

        CameraTests.LetNoteOut(board);
        PlayedBoard.Until(() => board.Grid.activeRange.minCol == 3);
        // While the camera is on its way no cell counts as whole, and the frame follows the
        // viewport.
        Check(_ => false, LevelController.current.gridCamera.viewport.Min.X);
        board.Settle();
        Check(cell => cell.col >= 6, left: 5.5f);
        Assert.Empty(Errors);

        // The item stands in both tuples so that a failure names it. The two exits, in columns 0
        // and 6 of row 0, are active only while their cell is whole.
        void Check(Func<GridPosition, bool> isWhole, float left)
        {
            foreach (var (item, shown) in view.items)
                if (item is ElementModel or ObstacleModel) Assert.Equal((item, !isWhole(item.position)), (item, shown.isGridMasked));
            Assert.Equal([isWhole(new(0, 0)), isWhole(new(0, 6))], view.GetHolder(GridHolderType.OutElements).Children.ToArray().Select(exit => exit.Active));
            Assert.Equal((new Vector2(left, -0.5f), new Vector2(left + 6, 5.5f)), frame.borderRange);
        }
    }

    /// <summary>
    /// Compares both ways: what lies on an available cell must be in items, active and at its
    /// column and row, and whatever else items holds is left over.
    /// </summary>
    static void CheckViews(PlayedBoard board, Grid view)
    {
        var shown = new HashSet<ItemModel>();
        // Chains are passed over, so a chain with an entry of its own in items would be reported
        // as left over.
        foreach (var cell in board.Grid.AllCells().Where(cell => cell.available))
            foreach (var item in new ItemModel?[] { cell.element, cell.obstacle is { type: ObstacleType.Chain } ? null : cell.obstacle, cell.addition })
            {
                // An item held by several cells is checked at the first of them; after that Add
                // returns false.
                if (item == null || !shown.Add(item)) continue;
                if (!view.items.TryGetValue(item, out var seen) || seen.Object is not { Active: true } o) Assert.Fail($"{item} can't be seen\n{board}");
                else if (o.LocalPosition.X != item.col || o.LocalPosition.Y != item.row) Assert.Fail($"{item} is seen at {o.LocalPosition}\n{board}");
            }
        var left = view.items.Keys.Except(shown).ToList();
        if (left.Count > 0) Assert.Fail($"{left[0]} is still seen, and {left.Count - 1} more\n{board}");
    }

    /// <summary>Praise for every other move would mean nothing.</summary>
    [Fact]
    public void A_word_of_praise_is_not_followed_by_another_of_its_size()
    {
        var board = PlayedBoard.Closed(string.Join('\n', Enumerable.Repeat("r b g y r b\ng y r b g y", 4)), "S: { element: { type: Stone, hp: 9 } }", "Jelly Pink: 99");
        board.Watch();
        // The tuple is evaluated from left to right: rows 7 and 6 burst first, and the next burst
        // of twelve cells gets no praise.
        Assert.Equal((true, false), (IsPraised(7, 6), IsPraised(5, 4)));
        // Four small rounds in between are enough for praise to come back.
        for (var i = 0; i < 4; i++)
        {
            board.Hit((3, i));
            board.Settle();
        }
        Assert.True(IsPraised(2, 1));

        // Hits whole rows of six cells at once. The praise may be gone again by the last of the
        // 300 steps, so it is looked for after each.
        bool IsPraised(params int[] rows)
        {
            // Before the hits, or they would belong to no round.
            PlayedBoard.Engine.isStable = false;
            board.Hit([.. rows.SelectMany(static row => Enumerable.Range(0, 6).Select(col => (row, col)))]);
            var said = false;
            for (var steps = 0; steps < 300; steps++)
            {
                Runner.Step();
                said |= LevelController.current!.IsPraising;
            }
            return said;
        }
    }
}
