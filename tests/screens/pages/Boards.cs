/*
 * Builds playable boards from level texts written into the pages and photographs them at rest and
 * in motion. The text overload of Show clones the pools, parses the text and passes a LevelModel
 * to the model overload, which brings up the controller; the overload with a page first wraps a
 * drawn board and its legend into such a text. Pages then act on the controller, often through
 * Swap, and let time run with Pass and Film. Swap and Hit pass no time themselves, so their caller
 * must do so before anything can be seen.
 */
using System.Text;
using Brisklume;
using Packer;

/// <summary>Boards as levels show them.</summary>
static class Boards
{
    /// <summary>A level as content/levels has them, shown in the middle of the page.</summary>
    public static LevelController Show(string level)
    {
        // The pools enter the scene before the level is made. The model overload leaves this out,
        // so a caller that goes there directly has to bring its own.
        Assets.Find<SceneObject>("Pools")!.Clone();
        var node = Node.Read("a level", Encoding.UTF8.GetBytes(level));
        return Show(new LevelModel(LevelReader.ReadConfig(1, node, node), 0));
    }

    /// <summary>
    /// The background is set on Camera.Main, so a main camera has to exist once the level is up.
    /// </summary>
    public static LevelController Show(LevelModel model)
    {
        var (controller, _) = Packer.Films.Show(model);
        Camera.Main!.Background = Color.Parse("#e8d3a9");
        return controller;
    }

    /// <summary>A drawn board after its first moments, with a legend of its own and what flies over it.</summary>
    /// <param name="size">Of the camera; none leaves it as it is.</param>
    /// <param name="more">Further members of the level.</param>
    public static LevelController Show(Page page, string board, string legend, string targets, float? size = null, double after = 0.1, string more = "")
    {
        // Double braces insert a value, which leaves single ones free for the level text. Inserted
        // text keeps its own line starts, so each line break in legend and board gets two spaces
        // after it: "a: 1" and "b: 2" on two lines both end up indented under legend, where the
        // second would otherwise fall out of the block. The text in more is inserted as it is, so
        // its lines stand at the top level of the level.
        var level = Show($$"""
            moves: 20
            targets: { {{targets}} }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            legend:
              {{legend.ReplaceLineEndings("\n  ")}}
            board: |
              {{board.ReplaceLineEndings("\n  ")}}
            {{more}}
            """);
        new SceneObject("Curves").Add<WqKit.AnimCurveManager>();
        // Without a size the camera gets its own value back, so framing set earlier by the page
        // stands.
        page.Camera.Size = size ?? page.Camera.Size;
        page.Pass(after);
        return level;
    }

    /// <summary>
    /// Goes through the overload below, so the engine is marked unstable here too.
    /// </summary>
    public static void Hit(LevelController level, params ReadOnlySpan<(int Row, int Col)> cells) => Hit(level, ElimSource.Undefined, cells);

    /// <summary>
    /// Eliminates the cells in the order given and clears isStable once, after the last of them.
    /// With no cells the flag is cleared all the same. The level must have its grid, and the change
    /// goes through the one shared Engine.Instance.
    /// </summary>
    public static void Hit(LevelController level, ElimSource source, params ReadOnlySpan<(int Row, int Col)> cells)
    {
        foreach (var (row, col) in cells) Engine.Instance.EliminateCell(level.level!.currGrid![row, col], source);
        Engine.Instance.isStable = false;
    }

    /// <summary>A board without a move is dealt anew.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BoardDealtAnew(Page page)
    {
        var level = Show("""
            moves: 20
            targets: { Jelly Red: 10 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            board: |
              . . . . . . .
              . . . . . . .
              . . . . . . .
              . . . . . . .
              . . . . . . .
            """);
        page.Pass(0.1);
        page.Camera.Size = 3.6f;
        // The shuffle is called outright, so the page does not depend on the dealt pieces really
        // being out of moves.
        level.DoShuffle();
        page.Film("whirl", 12, 3.2, 3);
    }

    /// <summary>
    /// Both places must hold a cell, since the grid is indexed and the result passed on without a
    /// check. Indexes count from zero, row before column. The swap is merely started: page.Pass or
    /// page.Film has to carry it through.
    /// </summary>
    public static void Swap(LevelController level, int row, int col, int otherRow, int otherCol)
    {
        var grid = level.level!.currGrid!;
        level.DoSwap(grid[row, col]!, grid[otherRow, otherCol]!);
    }

    /// <summary>A swap, its match, what falls and lands, and what that sets off.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BoardInMotion(Page page)
    {
        // The legend spells out h, s, i and W alone; the remaining signs, such as r, y and -, work
        // without an entry.
        var level = Show("""
            moves: 20
            targets: { Jelly Red: 10 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            legend:
              h: { element: { type: Bomb, subType: Horizontal } }
              s: { element: { type: Bomb, subType: Square } }
              i: { addition: IceLayer, element: Jelly Green }
              W: { element: { type: Waffle, hp: 3 } }
            board: |
              - - y g n b g - -
              - p n b y p r n -
              n b g p n b h p g
              W y r y g r g r W
              W n b p r b p y W
              W r s n y r g r W
              n g y b p b n b y
              p b i i i i i p n
              - r y b r n y b -
            """);
        page.Pass(0.1);
        // The selection is shot first and hidden again before the swap, so that the films do not
        // start with a selected cell.
        level.currGridView!.ShowSelect(level.level!.currGrid![4, 4]!);
        page.Shoot("selected");
        level.HideSelectAnim();
        page.Camera.Size = 5;
        // The middle row reads W n b p r b p y W. Trading columns 4 and 5 moves the r into column
        // 5, where the rows above and below hold r as well, so a column of three matches. Changing
        // these letters can leave the films without a cascade.
        Swap(level, 4, 4, 4, 5);
        page.Film("swap", 12, 0.9, 3);
        page.Film("cascade", 12, 1.6, 3);
    }

    /// <summary>Everything that can lie on a board, in its cell.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BoardOfPieces(Page page)
    {
        // A piece larger than a cell is written once, at the lower left of its area, and the rest
        // of that area is filled with _, a cell without an element. The book { spans 3 by 3, so it
        // has two _ to its right and two rows of three above it. A new large piece needs the same
        // room, or its neighbours end up underneath it.
        Show("""
            moves: 20
            targets: { Jelly Red: 10 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            legend:
              _: { }
              1: { element: { type: Bomb, subType: Horizontal } }
              2: { element: { type: Bomb, subType: Vertical } }
              3: { element: { type: Bomb, subType: Square } }
              4: { element: { type: Bomb, subType: Cross } }
              5: { element: { type: Bomb, subType: Color } }
              a: { element: CupCake }
              c: { element: HoneyJar }
              d: { element: { type: AddStep, subType: 5 } }
              e: { element: ColorCopier }
              f: { element: Climber Red }
              h: { element: Alternater }
              i: { element: { type: Alternater, subType: 1 } }
              j: { element: Mushroom }
              l: { element: Gift Blue }
              m: { element: Fish Green }
              o: { element: { type: MusicNote, subType: 2 } }
              q: { element: Clock Red }
              Q: { element: { type: Clock, subType: 12, color: Blue } }
              s: { element: { type: FireWork, hp: 2 } }
              t: { element: FlyMob Yellow }
              u: { element: Key Purple }
              v: { element: MarkedJelly Pink }
              w: { element: RedCarpetRolls }
              x: { element: TrainTicket }
              A: { element: { type: Waffle, hp: 1 } }
              B: { element: { type: Waffle, hp: 3 } }
              C: { element: { type: Waffle, hp: 6 } }
              D: { element: { type: Stone, hp: 2 } }
              E: { element: CottonCandy }
              F: { element: CottonCandyCreator }
              G: { element: Lock Red }
              H: { element: JamJar }
              I: { element: PopcornBucket }
              J: { element: BubbleNozzle }
              K: { element: { type: AntiqueBox, hp: 5 } }
              L: { element: { type: AntiqueBox, hp: 3 } }
              M: { element: { type: MiceBox, hp: 3 } }
              N: { element: EndlessWell }
              O: { element: { type: Umbrella, subType: 2 } }
              P: { element: { type: Table, hp: 6 } }
              R: { element: { type: Door, hp: 5 } }
              S: { element: { type: Button, hp: 4 } }
              T: { element: { type: Button, hp: 2 } }
              U: { element: { type: Lamp, hp: 2 } }
              V: { element: { type: CuckooClock, hp: 2 } }
              W: { element: { type: Statue, hp: 3 } }
              X: { element: Telephone }
              Y: { element: { type: Lawnmower, color: Blue, hp: 16, direction: 3 } }
              Z: { element: { type: Lawnmower, color: Red, hp: 16, direction: 2 } }
              "!": { element: { type: Treasure, hp: 5 } }
              "$": { element: Fairy }
              "&": { element: Jelly, obstacle: { type: Pretzel, hp: 2 } }
              "+": { element: Jelly, obstacle: { type: Container, hp: 3 } }
              "=": { element: Jelly, obstacle: Bubble }
              "~": { element: Jelly, obstacle: { type: IceBlock, hp: 2 } }
              ":": { element: Jelly, addition: { type: IceLayer, hp: 2 } }
              ";": { element: Jelly, addition: { type: Tiles, hp: 3 } }
              "*": { element: Jelly, addition: { type: Tiles, hp: 1 } }
              "?": { element: Jelly, addition: RedCarpet }
              "/": { element: Jelly, dyeRug: 2 }
              "%": { element: Jelly, Jam: true }
              "#": { element: Jelly, obstacle: Chain Red }
              "^": { element: Lampe }
              "@": { element: PowerSupply }
              "{": { element: { type: Book, rowSpan: 3, colSpan: 3, targetColor: 3, targetNum: 8 } }
            board: |
              _ _ _ . . . . . . . . . . .
              _ _ _ . . . . ^ . @ . . . .
              { _ _ . . . . . . . . . . .
              1 2 3 4 5 a c d e f h i j l
              m o q Q s t u v w x A B C D
              E E F G # H I J K L M N % %
              E . . # # . . . . . . / % .
              _ _ _ _ _ _ S S _ _ _ & + =
              O _ P _ R _ S T _ _ _ ~ : ;
              U V W X Y Z $ . ! _ _ * ? /
            """);
        page.Camera.Size = 5.3f;
        page.Pass(0.3);
    }

    /// <summary>Walls that meet, a belt, portals, exits, holes and shafts, a curtain, rails, and what is hidden.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BoardWithWays(Page page)
    {
        // The belt a c c d over h f f e is a closed loop, and each outDirection equals the
        // inDirection of the next cell. From a it goes right with 4 through both c to d, down with
        // 2 to e, left with 3 through both f to h, and up with 1 back to a. Moving one of these
        // cells means adjusting its neighbours' directions too.
        var level = Show("""
            moves: 20
            targets: { Jelly Red: 10 }
            colors: [Red, Blue, Green, Yellow, Purple, Pink]
            grid:
              borders:
                "9": { "2": { isSteady: true }, "4": { isSteady: true }, "6": { isSteady: true } }
                "8": { "7": { isSteady: true } }
                "10": { "7": { isSteady: true } }
                "11": { "6": { isSteady: true }, "8": { isSteady: true } }
            legend:
              "|": { isShaft: true }
              1: { element: Jelly, teleId: 1 }
              2: { element: Jelly, teleId: 2 }
              3: { element: MusicNote, isExit: true }
              4: { element: Jelly, isExit: true }
              a: { element: Jelly, conveyor: { outDirection: 4, inDirection: 1 } }
              c: { element: Jelly, conveyor: { outDirection: 4, inDirection: 4 } }
              d: { element: Jelly, conveyor: { outDirection: 2, inDirection: 4 } }
              e: { element: Jelly, conveyor: { outDirection: 3, inDirection: 2 } }
              f: { element: Jelly, conveyor: { outDirection: 3, inDirection: 3 } }
              h: { element: Jelly, conveyor: { outDirection: 1, inDirection: 3 } }
              C: { element: Jelly, curtain: { isOpen: false } }
              O: { element: Jelly, curtain: { isOpen: true } }
              l: { roadNode: { entrySide: 8, exitSide: 16 } }
              m: { roadNode: { entrySide: 8, exitSide: 2 } }
              o: { roadNode: { entrySide: 4, exitSide: 16 } }
              H: { element: { type: TrainCarriage }, roadNode: { entrySide: 8, exitSide: 16 } }
              S: { element: TrainStation, roadNode: { entrySide: 8, exitSide: 16 } }
              D: { addition: IceLayer, collection: { type: ToyDuck, direction: 1, rowSpan: 1, colSpan: 1 } }
              U: { addition: Tiles, collection: { type: ToyUnicorn, direction: 1, rowSpan: 2, colSpan: 1 } }
              u: { addition: Tiles }
            board: |
              . . . . . . . . . . . . . .
              . . . . . 1 . a c c d . D .
              . . . . . . . h f f e . u D
              . . . . - - - . . . . . U .
              . . . . - 2 | . . . . . . .
              . . . . . . . C . . O . . .
              l l m . . . . . . . . . . .
              H H l l l S . 3 4 . . . . .
            """);
        page.Camera.Size = 4.6f;
        page.Pass(0.3);
        page.Shoot("rest");
        foreach (var (curtain, view) in level.currGridView!.curtains)
        {
            // The model is flipped before the view is told, because SwitchState takes no argument
            // that would say which way to go. C starts closed and O open, so one film shows a
            // curtain opening and another closing.
            curtain.isOpen = !curtain.isOpen;
            view.SwitchState();
        }
        page.Film("curtains", 9, 1.4, 3);
    }

    /// <summary>A ticket flies to the train; it rolls round a bend, and at last into its station.</summary>
    [Page(Width = 1100, Height = 900)]
    static void TrainOnItsWay(Page page)
    {
        // The rails run down the first column through T, T and v, bend at L and go right to the
        // station A. Sides 2 and 4 pair up on the vertical stretch, 8 and 16 on the horizontal
        // one; L is entered by 2 and left by 16, which makes the bend.
        var level = Show("""
            moves: 20
            targets: { TrainCarriage: 1 }
            colors: [Red, Blue, Green, Yellow]
            legend:
              T: { element: TrainCarriage, roadNode: { entrySide: 2, exitSide: 4 } }
              v: { element: Jelly, roadNode: { entrySide: 2, exitSide: 4 } }
              L: { element: Jelly, roadNode: { entrySide: 2, exitSide: 16 } }
              =: { element: Jelly, roadNode: { entrySide: 8, exitSide: 16 } }
              A: { element: TrainStation, roadNode: { entrySide: 8, exitSide: 16 } }
              k: { element: TrainTicket }
            board: |
              r b g b r b g
              b r k r r y b
              T b g b y g y
              T g r g b r g
              v r b r g b r
              L = = = = = A
            """);
        page.Camera.Size = 3.2f;
        page.Pass(0.2);
        page.Shoot("waits");
        // Rows count from the bottom here: row 4 is b r k r r y b. Trading columns 2 and 1 puts
        // three r side by side in columns 2 to 4, with the ticket k next to them in column 1.
        Swap(level, 4, 2, 4, 1);
        page.Film("ticket", 8, 2.4);
        // The count is written straight into the model, so the train's run does not hang on
        // further matches on the board.
        level.level!.currGrid!.trainModel.ticketCount = 3;
        page.Film("rolls", 8, 4);
        level.level!.currGrid!.trainModel.ticketCount = 9;
        // Cleared as in Hit, after a change made from outside the engine.
        Engine.Instance.isStable = false;
        page.Film("arrives", 16, 5);
    }
}
