using System.Text;
using Brisklume;
using Packer;
using WqKit;

/// <summary>Boards as levels show them.</summary>
static class Boards
{
    /// <summary>A level as content/levels has them, shown in the middle of the page.</summary>
    static LevelController Show(string level)
    {
        Assets.Find<SceneObject>("Pools")!.Clone();
        var node = Node.Read("a level", Encoding.UTF8.GetBytes(level));
        var (json, seeds) = LevelReader.Read(1, node, node);
        json["seeds"] = seeds;
        var model = new LevelModel(new(WqJSON.Deserialize(json.ToJsonString(), false)!), 0);
        var controller = new SceneObject("Level").Add<LevelController>();
        controller.Begin(model);
        var shown = model.currGrid!.activeRange;
        controller.Show(new SceneObject("Board") { Position = new(-(shown.minCol + shown.maxCol) / 2f, -(shown.minRow + shown.maxRow) / 2f, 20) });
        return controller;
    }

    static void Swap(LevelController level, int row, int col, int otherRow, int otherCol)
    {
        var grid = level.level!.currGrid!;
        level.DoSwap(grid[row, col]!, grid[otherRow, otherCol]!);
    }

    /// <summary>A swap, its match, what falls and lands, and what that sets off.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void BoardInMotion(Page page)
    {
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
        page.Shoot("rest");
        Swap(level, 4, 4, 4, 5);
        page.Film("swap", 16, 1.5);
    }
}
