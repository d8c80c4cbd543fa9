/*
 * Checks that levels drawn in the editor come out as text which the build's own reader
 * understands. One test writes every configured level and compares it with its source. The others
 * work in the running editor: they set a brush, click a cell, and read the draft from the answer
 * field. The last goes the whole way through painting, playing, returning and saving to a file.
 */
using System.Text;
using System.Text.Json.Nodes;
using Brisklume;
using Packer;
using WqKit;

namespace DebugTests;

public sealed class LevelEditorTests : MakersTest
{
    static LevelEditor Editor => Scenes.FindComponent<LevelEditor>()!;

    /// <summary>
    /// A draft is a mapping with one member, the level's number over its contents. Single throws if
    /// there are more or none.
    /// </summary>
    static (JsonObject Level, JsonArray Seeds) Read(string written)
    {
        var member = Node.Read("a draft", Encoding.UTF8.GetBytes(written)).Members.Single();
        return LevelReader.Read(member.Key.Int(), member.Key, member.Value);
    }

    /// <summary>
    /// Both conditions are needed: the editor may exist while the loading scene still covers it.
    /// </summary>
    static void Enter(int level)
    {
        Game.GotoLevelEditorScene(level);
        Until(static () => !Game.HasLoadingScene && Scenes.FindComponent<LevelEditor>() != null);
    }

    [Fact]
    public void Each_level_is_written_so_that_the_build_reads_the_same()
    {
        Launch();
        var levels = GameConfig.Instance!.GetConfig("levels")!.Get("levels")!.list!;
        // Keeps the loop from passing because hardly any levels were loaded.
        Assert.True(levels.Count > 100);
        foreach (var level in levels)
        {
            var seeds = GameConfig.Instance.GetConfig($"seeds_{level!.GetInt("id", 0)}")!;
            var written = new LevelDraft(level, seeds).Write();
            var (readLevel, readSeeds) = Read(written);
            Same(level, readLevel);
            Same(seeds.Get("seeds")!, readSeeds);

            // Compared as trees, so the order of members and the spacing don't matter. The message
            // shows the draft, the source and what was read.
            void Same(WqJSONObject expected, JsonNode read) =>
                Assert.True(JsonNode.DeepEquals(JsonNode.Parse(WqJSON.Serialize(expected, false)), read), $"{written}\n{WqJSON.Serialize(expected, false)}\n{read.ToJsonString()}");
        }
    }

    [Fact]
    public void Locked_layers_stay_as_they_are()
    {
        LetIn();
        EnterMap();
        Enter(13);
        var editor = Editor;
        // The board may have inactive cells, which can't be clicked.
        var cell = editor.board.Object.Children.First(static o => o.ActiveSelf);
        void Paint(string brush)
        {
            editor.brush.Value = brush;
            Click(cell);
        }
        // This flips the toggle, so a second call with the same names undoes the first.
        void Switch(string layer, string toggle) => editor.layers.Object.Find<Toggle>($"{layer}/{toggle}")!.On ^= true;
        Paint("bare");
        Paint("Pretzel, hp: 2");
        Switch("obstacle", "ToggleLock");
        // With its layer locked the obstacle withstands a hole, clearing, another obstacle and its
        // removal.
        foreach (var brush in new[] { "hole", "bare", "Pretzel", "no obstacle" })
        {
            Paint(brush);
            Assert.Contains("obstacle: { type: Pretzel, hp: 2 }", editor.answer.Content);
        }
        // The other layers are still free, so the element changes beside the locked obstacle.
        Paint("Jelly Red");
        Assert.Contains("element: Jelly Red", editor.answer.Content);
        Switch("ALL", "ToggleLock");
        // The eye only hides the layers on the board; what is written keeps both.
        Switch("ALL", "ToggleEye");
        Paint("hole");
        Assert.Contains("element: Jelly Red, obstacle: { type: Pretzel, hp: 2 }", editor.answer.Content);
        var shown = cell.Get<LevelDraftCell>()!;
        Assert.False(shown.element.Object.ActiveSelf || shown.obstacle.Object.ActiveSelf);
        // Unlocking ALL also frees the obstacle layer that was locked by itself before, so the
        // hole gets through now.
        Switch("ALL", "ToggleLock");
        Paint("hole");
        Assert.Contains("a hole", editor.answer.Content);
        Switch("element", "ToggleLock");
        // One locked layer is enough to keep a hole from being filled.
        Paint("Jelly Red");
        Assert.Contains("a hole", editor.answer.Content);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_maker_paints_a_level_plays_it_comes_back_and_keeps_it()
    {
        LetIn();
        EnterMap();
        var reached = Game.User!.LevelStatus.Level;
        Enter(reached);
        var editor = Editor;
        var cell = editor.board.Object.Children.First(static o => o.ActiveSelf);
        editor.brush.Value = "Waffle, hp: 2";
        Click(cell);
        Assert.Contains("{ element: { type: Waffle, hp: 2 } }", editor.answer.Content);
        // A misspelt brush is named in the answer.
        editor.brush.Value = "Wafle";
        Click(cell);
        Assert.Contains("'Wafle'", editor.answer.Content);
        editor.targets.Activate();
        editor.targets.Value = "Waffle: 1";
        editor.moves.Activate();
        editor.moves.Value = "7";
        editor.size.Activate();
        editor.size.Value = "8 x 10";
        editor.brush.Activate();

        editor.OnPlay();
        UntilLevelBegins();
        var played = LevelController.current!.level!;
        // Seven moves and one Waffle at the first cell show that the draft is played and not the
        // configured level.
        Assert.Equal((7, ElementType.Waffle, 1), (LevelController.current.conf!.moves, played.currGrid![0, 0]!.element!.type, played.targets.Single().numReq));

        var stars = Game.User.StarInfo.Star;
        Press("win game");
        // At most 400 rounds of half a second, with taps to get past whatever covers the screen
        // after the win.
        for (var i = 0; i < 400 && !Game.isLevelEditorScene; i++)
        {
            Runner.Advance(0.5);
            ClickAt(new(Screen.Width / 2f, Screen.Height * 0.2f)); // Whatever is celebrated.
        }
        Until(static () => !Game.HasLoadingScene && Scenes.FindComponent<LevelEditor>() != null);
        // Winning a draft brings neither progress nor stars, and the configured level keeps its
        // own moves.
        Assert.Equal((reached, stars), (Game.User.LevelStatus.Level, Game.User.StarInfo.Star));
        Assert.NotEqual(7, GameConfig.Instance!.GetLevel(reached)!.moves);
        // Asked for anew, because the scene was loaded again and the local editor belongs to the
        // earlier one.
        Editor.OnSave();
        var (level, seeds) = Read(File.ReadAllText(LevelEditor.FileOf(reached)));
        Assert.Equal(7, (int)level["moves"]!);
        // "8 x 10" means columns by rows.
        Assert.Equal((8, 10), ((int)seeds[0]!["grids"]![0]!["colSpan"]!, (int)seeds[0]!["grids"]![0]!["rowSpan"]!));
        Assert.Equal((int)ElementType.Waffle, (int)seeds[0]!["grids"]![0]!["cells"]![0]!["element"]!["type"]!);

        PressBack();
        Until(static () => Game.IsActiveMapScene);
        Assert.Empty(Errors);
    }
}
