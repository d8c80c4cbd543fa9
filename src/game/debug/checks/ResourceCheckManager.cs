using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Finds textures that are in memory where they don't belong: those of the map in levels, or those of levels on the map.</summary>
public sealed class ResourceCheckManager : Component
{
    const float DelayAfterLoading = 3, Pause = 1;

    /// <summary>Before the name, a texture of the map is told by this; the others are those of levels.</summary>
    const string OfMap = "0";

    static ResourceCheckManager? _instance;

    public static ResourceCheckManager Instance
    {
        get
        {
            if (_instance.Alive() is { } known) return known;
            _instance = new SceneObject(nameof(ResourceCheckManager)).Add<ResourceCheckManager>();
            _instance.Object.Keep();
            return _instance;
        }
    }

    string _textureName = "";
    bool _finishCheck;

    static GameManager Game => GameManager.Instance!;

    protected override void OnCreate() => Scenes.SceneLoaded += OnSceneLoaded;
    protected override void OnDestroy() => Scenes.SceneLoaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene)
    {
        if (_textureName != "" && scene.Name is nameof(SceneType.MapScene) or nameof(SceneType.LevelScene)) StartRoutine(CheckLater());
    }

    IEnumerator CheckLater()
    {
        yield return Wait.Until(static () => !Game.HasLoadingScene);
        yield return Wait.Seconds(DelayAfterLoading);
        CheckTextureInMemory();
    }

    /// <summary>From now on every scene is searched for it.</summary>
    /// <param name="textureName">A part of the name; "0|" before it says that it belongs to the map.</param>
    /// <returns>How many are here now, and shouldn't be.</returns>
    public int Init(string textureName)
    {
        StopRoutines();
        _textureName = textureName;
        return CheckTextureInMemory();
    }

    int CheckTextureInMemory()
    {
        _finishCheck = true;
        var pieces = _textureName.Split('|');
        if (pieces[^1] == "" || pieces[0] == OfMap == Game.isMapScene) return 0;
        var strays = Texture.OnCard.FindAll(texture => texture.Name.Contains(pieces[^1], StringComparison.Ordinal));
        foreach (var stray in strays) WqDebug.LogError($"{stray.Name} should not in {(Game.isMapScene ? "Map" : "Level")}.........");
        return strays.Count;
    }

    /// <summary>Looks at each level, from this one on, and at the map after it. False when there is no name to look for.</summary>
    public bool RunRobot(int beginLevel)
    {
        if (_textureName == "") return false;
        StopRoutines();
        StartRoutine(DelayRunRobot(beginLevel));
        return true;
    }

    IEnumerator DelayRunRobot(int level)
    {
        for (; level <= LevelSetConfig.MaxOpenedLevel && GameConfig.Instance!.GetLevel(level) != null; level++)
            foreach (var go in new Func<bool>[] { () => Game.GotoLevelScene(level), Game.GotoMapScene })
            {
                yield return Wait.Until(go);
                _finishCheck = false;
                yield return Wait.Until(() => _finishCheck);
                yield return Wait.Seconds(Pause);
            }
    }
}
