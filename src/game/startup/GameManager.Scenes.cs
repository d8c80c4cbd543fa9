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

    /// <summary>The player is in a level, or on his way there, and has done nothing in it. The last level may still be there while the next one is loaded.</summary>
    public bool IsLevelUntouched => isLevelScene && CurrLevelStatus != null && (IsBetweenScenes || LevelController.current.Alive() is not { IsUntouched: false });

    // ---- the ways into another scene; each answers false while the player is on his way to one already

    /// <param name="record">Keeps what becomes of it; by default that of the level's group.</param>
    public bool GotoLevelScene(int level, LevelStatus? record = null)
    {
        if (!ExitScene()) return false;
        if (GameConfig.Instance?.testedLevel is { } tested && (record != null || tested.id != level)) EndTest();
        CurrLevelStatus = record ?? GetLevelStatus(level);
        ChangeScene(SceneType.LevelScene, true);
        return true;
    }

    public bool GotoLevelEditorScene(int level = 0)
    {
        if (!ExitScene()) return false;
        EndTest();
        if (level > 0) LevelEditor.Level = level;
        ChangeScene(SceneType.LevelEditorScene, true);
        return true;
    }

    static void EndTest()
    {
        if (GameConfig.Instance is { } config) config.testedLevel = null;
        TutorManager.active = GamePlayTracker.Instance.active = true;
    }

    /// <summary>For the makers: plays a level without tutorials and without recording it, as it is or as they have changed it. Whatever ends a changed one leads back to their editor.</summary>
    public bool TestLevelSeed(int level, int seed = 0, WqJSONObject? data = null)
    {
        if (IsBetweenScenes) return false;
        WqDebug.Log("TestLevelSeed");
        TutorManager.active = false;
        GamePlayTracker.Instance.active = false;
        if (data != null) GameConfig.Instance!.testedLevel = new(data);
        ClearSelectedStartProp();
        return GotoLevelScene(level);
    }

    public bool GotoLauncherScene()
    {
        if (!ExitScene()) return false;
        ChangeScene(SceneType.LauncherScene, false);
        return true;
    }

    public bool GotoMapScene()
    {
        if (isLevelScene && GameConfig.Instance is { testedLevel: not null }) return GotoLevelEditorScene();
        if (!ExitScene()) return false;
        intoMapCount++;
        if (isLauncherScene) UncoverMapScene();
        else ChangeScene(SceneType.MapScene, true);
        return true;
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

    /// <summary>Ends what belongs to the scene that is left, unless it has been left already.</summary>
    bool ExitScene()
    {
        if (IsBetweenScenes) return false;
        DoAll(
            () => { if (isMapScene) Tracker.Track("leaveMap", CurrSceneTimeCount); },
            () => { if (isMapScene) TutorManager.UnRegist("map"); },
            () => { if (isLevelScene) TutorManager.UnRegist("level"); },
            () => { if (isLevelScene && CurrLevelStatus != null) CloseLevelRecord(CurrLevelStatus); },
            OrderActionManager.ClearActions);
        if (isLevelScene) CurrLevelStatus = null;
        return true;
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
        HasLoadingScene = IsBetweenScenes = true;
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

    /// <summary>The next scene begins, and from it the player can go on at once.</summary>
    public void OnNextSceneBegins() => IsBetweenScenes = false;

    public void OnLoadingSceneFinish() => HasLoadingScene = false;
}
