/*
 * Builds the buttons that start levels, change the one being played and switch the lessons.
 * Presses that touch a level pass through a guard that needs a live level with its model and
 * grids; a stricter guard on top of it also wants the board at rest, and closes the panel when the
 * press has nothing to tell. The panel's line with seed and play times is written here as well,
 * and counts rounds the same way as the button that sets them.
 */
using WqKit;

namespace Brisklume;

// Levels, their boards and lessons.
public sealed partial class CheatPanel
{
    /// <summary>A banner that is shown after every round; none by default.</summary>
    public static string comboAnim { get; set; } = "";

    /// <summary>
    /// A getter, not a field: the array and its labels are built anew at each read, so nothing
    /// should be remembered in a label.
    /// </summary>
    static CheatLabel[] LevelLabels =>
    [
        new("Play Level", CheatPages.All, Number(static level => PlayLevel(Math.Max(level, 1)))),
        new("Next Level", CheatPages.All, static _ => Robot.PlayNextLevel()),
        new("Replay Last Level", CheatPages.All, static _ => ReplayScene.Open()),
        new("Unlock Level", CheatPages.All, Number(static level =>
        {
            // The level after the highest one counts as reached: with CurrMaxLevel at 20, 21 is
            // refused and 22 goes through.
            if (level <= User.CurrMaxLevel + 1) return "the player is there already";
            User.LevelStatus.Reset(level);
            return null;
        })),
        new("Set Seed", CheatPages.All, static text =>
        {
            // Text that is no number leaves the seed alone, so an empty field just reads the
            // present one.
            if (int.TryParse(text, out var seed)) LevelController.diffCtrler.debugSeed = seed;
            return $"{LevelController.diffCtrler.debugSeed}";
        }),
        new("<color=#8B3232FF>Change Max Open Level</color>", CheatPages.Launch, Number(static level => LevelSetConfig.MaxOpenedLevel = level)),
        new("Set Moves", CheatPages.Level, static text => InLevel(level =>
        {
            // Unreadable text means 1, but a written 0 or less is refused.
            var moves = int.TryParse(text, out var written) ? written : 1;
            if (moves < 1) return "there must be one at least";
            level.level!.moves = moves;
            // The view doesn't follow the model by itself here; the event brings it the new
            // number.
            EventManager.ExecuteEvent(LevelModel.MOVES_VIEW_UPDATE_INSTANTLY, level.level.moves);
            Close();
            return null;
        })),
        new("Restart Level", CheatPages.Level, static _ => InLevel(static _ => PlayLevel(Game.currLevel))),
        new("Shuflle", CheatPages.Level, static _ => AtRest(static level => level.CheatShuffle() ? null : "there is no other way to lay them")),
        new("Set Combo", CheatPages.Level, static name => { comboAnim = name; }),
        new("Notive Swap", CheatPages.Level, static _ => AtRest(static level => level.CheatShowHint() ? null : "no move does anything")),
        new("Show jamming win", CheatPages.Level, static _ => AtRest(static level => level.CheatShowJammingWin())),
        new("win game", CheatPages.Level, static _ => AtRest(static level => level.CheatWin())),
        new("Show Directions", CheatPages.Level, static _ => AtRest(static level => level.CheatShowDirection())),
        new("Show MultiDropInfo", CheatPages.Level, static _ => InLevel(static level =>
            level.level!.itemGeneratorManager is { } generators ? generators.multiDropMode?.ToString() ?? "MultiDropMode not Found !!!" : "Cannot find new Generator !!!")),
        new("Set Play Times", CheatPages.Level, static text => AtRest(level =>
        {
            // Stores the rounds before this one: 5 in the field stores 4, and UpdateSeedInfo adds
            // the running round again. It must be set before the restart; 0 and 1 both store 0.
            Game.CurrLevelStatus!.PlayCount = Math.Max(NumberOrZero(text) - 1, 0);
            level.CheatRestart();
        })),
        new("<color=#44A73CFF>LEVEL ROBOT</color>", CheatPages.Level, static _ => Robot.SwitchVisibleState()),
        new("Cells Coord", CheatPages.Level, static _ => InLevel(static level =>
        {
            CheatItemCoord.Switch(level);
            return null;
        })),
        new("Change Tutor Enable", CheatPages.Launch, static _ => OnOrOff(GameConfig.Instance!.enableTutor = !GameConfig.Instance.enableTutor)),
        new("Change Tutor Repeat", CheatPages.Launch, static _ => OnOrOff(GameConfig.Instance!.debugTutor = !GameConfig.Instance.debugTutor)),
        new("Set Tutor Step", CheatPages.Launch, Number(static step => User.TutorIndex = step)),
        new("Cutscene Tutor Complete", CheatPages.Launch, static _ =>
        {
            // Marks the ids 0 to 49; a lesson with an id from 50 on would need a higher bound.
            for (var id = 0; id < 50; id++) User.AddCompletedTutorialId(id);
        }),
        new("Check Tutor Images", CheatPages.Launch, static _ =>
        {
            var complete = TutorManager.Instance!.CheckTutorImage(out var found);
            PromptInfo.Current?.ShowPrompt(found, complete ? 1.5f : 0);
            return found;
        }),
    ];

    /// <summary>
    /// After this check a press may use level.level without asking for null again.
    /// </summary>
    static string? InLevel(Func<LevelController, string?> press) =>
        LevelController.current.Alive() is { level: not null, gridsHolder: not null } level ? press(level) : "no level is being played";

    /// <summary>For what would spoil a board on which something is going on. The player sees it at once.</summary>
    static string? AtRest(Func<LevelController, string?> press) => InLevel(level =>
    {
        // Asked before the press, so a refusal leaves the board untouched. The panel closes only
        // on null; with an answer it stays open.
        if (!level.IsOperatable()) return "the board isn't at rest";
        var answer = press(level);
        if (answer == null) Close();
        return answer;
    });

    /// <summary>
    /// Gives a press without an answer a null one, so that the panel closes after it.
    /// </summary>
    static string? AtRest(Action<LevelController> press) => AtRest(level =>
    {
        press(level);
        return null;
    });

    /// <summary>
    /// The config is asked first, so an unknown number never leads to a scene change.
    /// </summary>
    static string? PlayLevel(int level) =>
        GameConfig.Instance!.GetLevel(level) == null ? $"there is no level {level}" : Cheat.IsGone(Game.GotoLevelScene(level));

    /// <summary>It comes when it is asked for.</summary>
    static LevelRobot Robot => LevelRobot.Instance.Alive() ?? AssetUtility.InstantiatePrefab("Debug/LevelRobot")!.Get<LevelRobot>()!;

    /// <summary>
    /// The running round counts once: with 3 stored and not yet added it is 3 + 1, and after adding
    /// 4 + 0. Without a level or its config the line is emptied.
    /// </summary>
    public void UpdateSeedInfo() => _seedId.Content = LevelController.current.Alive() is { conf: { } config } level
        ? $"Seed: {level.levelLog.seedId}/{config.seeds?.Count}  Play Times: {(Game.CurrLevelStatus?.PlayCount ?? 0) + (level.IsPlayCountAdded ? 0 : 1)}" : "";
}
