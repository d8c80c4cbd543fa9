using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Lives in the small scene between two others: loads the next one behind the loading screen.</summary>
public sealed class LoadingScene : Component
{
    public const string LEVEL_SCENE_WALLPAPER_HIDED = "LoadingScene_LEVEL_SCENE_WALLPAPER_HIDED";

    /// <summary>The share of the bar that the scene itself has.</summary>
    const float sceneInitProgress = 0.3f;

    /// <summary>Before this level no advertisement is shown.</summary>
    const int FirstLevelWithBanner = 7;

    LoadingTips _tips;
    SceneLoad _load;

    static SceneType Target => GameManager.Instance!.CurrSceneType;

    protected override void OnCreate() => _tips = LoadingTips.Instance!;

    protected override void OnStart()
    {
        _load = Scenes.LoadAsync(Target.ToString());
        _load.MayBegin = false;
        StartRoutine(LoadSteps());
        GoogleMobileAdsScript.VisbileBanner(false);
    }

    IEnumerator LoadSteps()
    {
        _tips.SetProgressFinished(ProgressFinished);
        var type = Target;
        // Whatever fails in getting ready ends only that, or the loading screen would never open again.
        yield return StartRoutine(GetReady(type));
        if (type != SceneType.MapScene)
        {
            // The map itself goes on to move the bar.
            _tips.SetProgress(1);
            yield return null;
        }
        GameManager.Instance!.OnNextSceneBegins();
        _load.MayBegin = true;
        // A level has begun with a melody of its own.
        if (type != SceneType.LevelScene) SoundManager.StopBGMusic();
    }

    IEnumerator GetReady(SceneType type)
    {
        if (type == SceneType.LevelScene) SoundManager.PlayLevelStartMelody();
        while (!_load.Done && _load.Progress < 0.9f)
        {
            _tips.SetProgress(_load.Progress * sceneInitProgress);
            yield return null;
        }
        _tips.SetProgress(sceneInitProgress);
        switch (type)
        {
            case SceneType.MapScene:
                SoundManager.OnSceneSwitched(type);
                yield return Pools(PoolPlace.Map, 0.3f);
                break;
            case SceneType.LevelScene:
                yield return Pools(PoolPlace.Level, 0.68f);
                SoundManager.OnSceneSwitched(type);
                _tips.SetProgress(0.98f);
                yield return null;
                LoadLevelSeeds(GameManager.Instance!.currLevel);
                break;
            case SceneType.LevelEditorScene:
                GameObjectPoolManager.instance?.ClearExceptGlobal();
                break;
        }
    }

    IEnumerator Pools(PoolPlace place, float share)
    {
        if (GameObjectPoolManager.instance is not { } pools) yield break;
        pools.OnSceneLoad(place);
        while (pools.preloadProgress != 1)
        {
            _tips.SetProgress(_load.Progress * (sceneInitProgress + share * pools.preloadProgress));
            yield return null;
        }
    }

    /// <summary>Reads the boards of a level that has them in a table of their own.</summary>
    public static void LoadLevelSeeds(int level)
    {
        var config = GameConfig.Instance!.GetLevel(level);
        if (config == null)
        {
            WqDebug.LogError($"LoadingScene::LoadLevelSeeds: level {level} has no configuration.");
            return;
        }
        if (config.seeds != null) return;
        var table = "seeds_" + level;
        if (GameConfig.Instance.GetConfig(table)?.Get("seeds")?.list is { } seeds) config.SetSeeds(seeds);
        else WqDebug.LogError($"LoadingScene::LoadLevelSeeds: <{table}> is missing.");
    }

    static void ProgressFinished()
    {
        LoadingTips.Instance!.Hide(LoadingTipsHideFinished);
        if (Target == SceneType.MapScene) VuzEnvController.current.Alive()?.OnLoadingFinishedBeforeAnim(false);
    }

    static void LoadingTipsHideFinished()
    {
        GameManager.Instance!.OnLoadingSceneFinish();
        if (Target == SceneType.MapScene) VuzEnvController.current.Alive()?.OnLoadingFinished();
        if (Target != SceneType.LevelScene) return;
        EventManager.ExecuteEvent(LEVEL_SCENE_WALLPAPER_HIDED);
        if (LevelController.current.Alive() is { levelId: >= FirstLevelWithBanner }) GoogleMobileAdsScript.VisbileBanner(true);
    }
}
