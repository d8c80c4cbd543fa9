/*
 * Steers the game through its story with one routine that looks at the state about once a second
 * and takes one step. StartPlay reads the mode, makes or reuses the single kept object and has
 * Begin start the routine anew. In CheckCutsceneState the order of the branches is their priority:
 * loading, a level, the map, the choice of looks, the task list and then any other obstacle. Begin
 * sets the mode, and clearing loop ends the routine at its next check.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Plays the story by itself, one task after another, and answers whatever stands in the way, until nothing is left to do.</summary>
public sealed class CutsceneSim : Component
{
    /// <summary>
    /// The three are pauses in seconds; deltaTime is the one before each look at the state.
    /// </summary>
    const float deltaTime = 1, PauseBeforeMap = 3, PauseBetweenLooks = 0.5f;
    /// <summary>
    /// At these amounts or below, AddRiches tops up.
    /// </summary>
    const int FewStars = 9, FewCoins = 999;

    static CutsceneSim? _instance;
    public static CutsceneSim? Instance => _instance.Alive();

    /// <summary>Scenes are skipped as soon as they can be.</summary>
    public bool autoSkip { get; private set; }

    /// <summary>The map is loaded anew after every task.</summary>
    public bool ClearGarbage { get; private set; }

    /// <summary>Cleared, it ends after what it is doing.</summary>
    public bool loop { get; set; }

    static GameManager Game => GameManager.Instance!;
    static SceneObject Boxes => UIManager.Instance!.GetHolderByType(UIHolderType.Box)!;

    /// <param name="text">S skips scenes and N doesn't; then C clears the map after each task, and N doesn't.</param>
    /// <returns>Whether it is one of the four ways.</returns>
    public static bool StartPlay(string text)
    {
        // Spaces around and small letters are accepted: " sc " counts as "SC".
        var mode = text.Trim().ToUpperInvariant();
        if (mode is not ("NN" or "SN" or "NC" or "SC"))
        {
            PopupPanelManager.Current?.ShowAlert(PopupPanelType.Default, new AlertInfo
            {
                content = "\n<size=38>输入正确的参数(不分大小写)</size>:\n<color=#05701C>NN</color>:不跳过,不清理\n<color=#05701C>SN</color>:自动跳过,不清理\n<color=#05701C>NC</color>:不跳过,每次清理\n<color=#05701C>SC</color>:自动跳过,每次清理",
            }, AlertType.OK);
            return false;
        }
        // A second start reuses the object and only changes its mode.
        if (Instance == null)
        {
            _instance = new SceneObject("CutsceneSim").Add<CutsceneSim>();
            _instance.Object.Keep();
        }
        _instance!.Begin(mode[0] == 'S', mode[1] == 'C');
        return true;
    }

    void Begin(bool skips, bool clears)
    {
        // Ends the routine of an earlier start first, or two would click side by side.
        StopRoutines();
        (autoSkip, ClearGarbage, loop) = (skips, clears, true);
        GameConfig.Instance!.enableTutor = false;
        StartRoutine(CheckCutsceneState());
        Cheat.Current?.UpdateActive();
    }

    IEnumerator CheckCutsceneState()
    {
        // Whether the map is fresh enough for another task. Without ClearGarbage it is set in each
        // round. With it, loading the map sets it and starting a task clears it, so one load lies
        // between two tasks.
        var isClear = false;
        for (var count = 1; loop; count++)
        {
            isClear |= !ClearGarbage;
            // Waits before anything else, so that the continue below can't spin without giving the
            // game a frame.
            yield return Wait.Seconds(deltaTime);
            if (Game.HasLoadingScene || LoadingTips.Instance.Alive() is { Object.Active: true }) continue;
            if (Game.isLevelScene)
            {
                yield return Wait.Seconds(PauseBeforeMap);
                Game.GotoMapScene();
            }
            else if (Game.IsActiveMapScene && Game.CanShowNoticeBox())
            {
                // With ClearGarbage the first visit loads the map again and sets isClear; a later
                // round then finds it set and opens the tasks. Without it the tasks open at once.
                if (isClear) VuzEnvController.current!.Status = VuzEnvStatus.Task;
                else Game.GotoMapScene();
                isClear = true;
            }
            else if (SkinCustomizePanel.Current is { IsShow: true } looks)
            {
                var all = looks.Object.GetAllInChildren<SkinChoiceItem>().Where(static item => item.Object.Active).ToArray();
                // Puts the copied list into random order. Each look is then clicked once, and the
                // choice is confirmed after the last.
                DataUtil.ShuffleArray(all, 0, all.Length);
                foreach (var look in all)
                {
                    look.OnClick();
                    yield return Wait.Seconds(PauseBetweenLooks);
                }
                AddRiches();
                looks.OnClickConfirm();
            }
            else if (VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Task } && Boxes.GetAllInChildren<PopupPanel>().TrueForAll(static box => box is MapUIInfo) && SingleObject.Get<MapUITask>() is { Object.Active: true } tasks)
            {
                // The sign for coming content marks the end of the story: loop is cleared and the
                // routine leaves after this round. Otherwise a task is started only when the map
                // is fresh, the list is still and nothing in it was clicked.
                if (tasks.commingsoon.ActiveSelf)
                {
                    WqDebug.Log("剧情结束");
                    loop = false;
                }
                else if (isClear && tasks is { IsStill: true, ItemClicked: false }) isClear = !DoTask(tasks, count);
            }
            else AnswerWhatIsInTheWay();
        }
        // Runs after the loop, whether the story ended or loop was cleared from outside.
        Cheat.Current?.UpdateActive();
    }

    /// <summary>
    /// Clicks a random unfinished card. False when there is none, which leaves isClear set, so the
    /// next round tries again without loading the map.
    /// </summary>
    static bool DoTask(MapUITask tasks, int count)
    {
        var cards = tasks.Object.GetAllInChildren<MapUITaskItem>().Where(static item => item.Object.Active && !item.IsFinished).ToArray();
        if (cards.Length == 0) return false;
        AddRiches();
        var card = cards[Rng.Range(0, cards.Length)];
        WqDebug.Log($"[{count}]Click Task Item : {card.taskKey}");
        card.OnButtonClick();
        return true;
    }

    static void AddRiches()
    {
        var user = Game.User!;
        // Each amount is judged by itself: 9 stars get 50 more and 10 get none; 999 coins get 2000
        // more and 1000 get none.
        if (user.StarInfo.Star <= FewStars) user.StarInfo.AddStar(50, TrackGotSource.Cheat);
        if (user.Cash <= FewCoins) user.AddCash(2000, TrackGotSource.Cheat);
    }

    void AnswerWhatIsInTheWay()
    {
        // Without a tutorial the comparison is null == true, which is false, so the other
        // obstacles get their turn.
        if (TutorialManager.Current.Alive()?.Skip() == true) return;
        // At most one obstacle is answered per round, the first that applies. Boxes that need a
        // particular answer come before the general way out through EscapeTraverse, and that isn't
        // tried during a cutscene unless a box is open.
        if (Boxes.GetInChildren<UserSyncChooseBox>() is { } saves)
        {
            saves.OnLocal();
            saves.ConfirmChoose();
        }
        else if (Boxes.GetInChildren<InputNameBox>() is { } name)
        {
            name.Object.GetInChildren<InputField>()!.Value = "I'm_Robot";
            name.OnClick();
        }
        else if (UIBoxOverlay.HasBox) EscapeTraverse.CanEscape();
        else if (autoSkip && SkipButton.Current is { IsShow: true } skip) skip.OnClick();
        else if (Closeup.Current is { IsShow: true } talk) talk.OnClick();
        else if (VuzEnvController.current.Alive() is { Status: not VuzEnvStatus.Cutscene }) EscapeTraverse.CanEscape();
    }
}
