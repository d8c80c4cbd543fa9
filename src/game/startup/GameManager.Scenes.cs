using System.Collections;
using WqKit;

namespace Brisklume;

public sealed partial class GameManager
{
    /// <summary>The record of a level in the group that it belongs to; one of its own, kept nowhere, for any other.</summary>
    public LevelStatus GetLevelStatus(int level)
    {
        if (GameConfig.Instance?.testedLevel?.id == level) return new LevelStatus(User!, level, LevelGroupType.Other);
        if (User!.LevelStatus.Level == level) return User.LevelStatus;
        if (BonusDataManager.Instance.levelStatus is { } bonus && bonus.Level == level) return bonus;
        return ActivityManager.Instance?.GetLevelStatus(level) ?? new LevelStatus(User, level, LevelGroupType.Other);
    }

    /// <param name="record">Keeps what becomes of it; by default that of the level's group.</param>
    public void GotoLevelScene(int level, LevelStatus? record = null)
    {
        ExitScene();
        if (GameConfig.Instance?.testedLevel is { } tested && (record != null || tested.id != level)) EndTest();
        CurrLevelStatus = record ?? GetLevelStatus(level);
        ChangeScene(SceneType.LevelScene, true);
    }

    public void GotoLevelEditorScene(int level = 0)
    {
        ExitScene();
        EndTest();
        if (level > 0) LevelEditor.Level = level;
        ChangeScene(SceneType.LevelEditorScene, true);
    }

    static void EndTest()
    {
        if (GameConfig.Instance is { } config) config.testedLevel = null;
        TutorManager.active = GamePlayTracker.Instance.active = true;
    }

    /// <summary>For the makers: plays a level without tutorials and without recording it, as it is or as they have changed it. Whatever ends a changed one leads back to their editor.</summary>
    public void TestLevelSeed(int level, int seed = 0, WqJSONObject? data = null)
    {
        WqDebug.Log("TestLevelSeed");
        TutorManager.active = false;
        GamePlayTracker.Instance.active = false;
        if (data != null) GameConfig.Instance!.testedLevel = new(data);
        ClearSelectedStartProp();
        GotoLevelScene(level);
    }

    public void GotoLauncherScene()
    {
        ExitScene();
        ChangeScene(SceneType.LauncherScene, false);
    }

    public void GotoMapScene()
    {
        if (isLevelScene && GameConfig.Instance is { testedLevel: not null })
        {
            GotoLevelEditorScene();
            return;
        }
        ExitScene();
        intoMapCount++;
        if (isLauncherScene) UncoverMapScene();
        else ChangeScene(SceneType.MapScene, true);
    }

    /// <summary>The map lies loaded beneath the start screen, which only has to go.</summary>
    void UncoverMapScene()
    {
        CurrSceneType = SceneType.MapScene;
        var launcherCamera = Camera.Main;
        DoAll(
            () => SoundManager.OnSceneSwitched(SceneType.MapScene),
            () => LoadLevelBefore(coversMap: true),
            () => VuzEnvController.current.Alive()?.InitScene(true),
            () => launcherCamera.Alive()?.Object.SetActive(false),
            () => { if (Scenes.Find(nameof(SceneType.LauncherScene)) is { } launcher) StartRoutine(UnloadLater(launcher)); },
            ScientificRevenueManager.Init,
            static () => DeepLink.Instance.Activate());
    }

    /// <summary>The start screen is still busy handing over.</summary>
    static IEnumerator UnloadLater(Scene scene)
    {
        yield return Wait.EndOfStep;
        Scenes.Unload(scene);
    }

    /// <summary>Ends what belongs to the scene that is left.</summary>
    public void ExitScene()
    {
        DoAll(
            () => { if (isMapScene) Tracker.Track("leaveMap", CurrSceneTimeCount); },
            () => { if (isMapScene) TutorManager.UnRegist("map"); },
            () => { if (isLevelScene) TutorManager.UnRegist("level"); },
            () => { if (isLevelScene && CurrLevelStatus != null) CloseLevelRecord(CurrLevelStatus); },
            OrderActionManager.ClearActions);
        if (isLevelScene) CurrLevelStatus = null;
    }

    /// <summary>A level that was won moves its record on to the next one of its group.</summary>
    void CloseLevelRecord(LevelStatus record)
    {
        record.IsLastPass = record.IsPass;
        if (!record.IsPass) return;
        record.Reset(ReferenceEquals(record, User?.LevelStatus) ? record.Level + 1
            : ReferenceEquals(record, BonusDataManager.Instance.levelStatus) ? BonusDataManager.Instance.GetBonusLevel()
            : ActivityManager.Instance?.GetLevelId(record.type) ?? -1);
    }

    public void ChangeScene(SceneType type, bool throughLoading)
    {
        (LastSceneType, CurrSceneType) = (CurrSceneType, type);
        if (!throughLoading)
        {
            LoadLevelBefore();
            Scenes.Load(type.ToString());
            return;
        }
        HasLoadingScene = true;
        LoadingTips.Instance!.Show(true, ChangeSceneLoadingShowFinished, LoadingAnimType.LoadingAnim);
    }

    /// <summary>The loading screen is closed: nobody sees the scenes change.</summary>
    void ChangeSceneLoadingShowFinished()
    {
        LoadLevelBefore();
        if (IsCheat && LastSceneType == SceneType.LevelScene && isLevelEditorScene) WqActionManager.Instance?.RemoveAllActions();
        Scenes.Load(nameof(SceneType.LoadingScene));
    }

    /// <summary>What is due before every new scene. A map that already lies below keeps its areas.</summary>
    void LoadLevelBefore(bool coversMap = false) => DoAll(
        () => { if (!coversMap) ParkMapViews(); },
        () => SetSceneTimeStatus(-1),
        SaveData,
        () => PopupPanelManager.Current?.Reset(),
        () => UIManager.Instance?.ResetUIHierarchy(),
        () => UserInfo.Current.Alive()?.Reset());

    void ParkMapViews()
    {
        if (LastSceneType != SceneType.MapScene || MapManager.Current.Alive() is not { } map) return;
        foreach (var area in map.mapArea.Values) area.CashGameObject();
    }

    public void OnLoadingSceneFinish() => HasLoadingScene = false;
}
