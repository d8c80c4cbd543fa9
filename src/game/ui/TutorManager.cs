using WqKit;

namespace Brisklume;

/// <summary>Things of a scene or a box at which a lesson can point, by name.</summary>
public sealed class TutorObj(string sceneName)
{
    readonly Dictionary<string, SceneObject> _objects = [];

    public string SceneName => sceneName;
    public bool isObjectExist => _objects.Count > 0;

    /// <summary>Takes the place of one that had the name before.</summary>
    public void AddObject(string name, SceneObject? thing)
    {
        if (thing != null) _objects[name] = thing;
    }

    public SceneObject? GetObject(string name) => _objects.GetValueOrDefault(name).Alive();
}

[Unbuilt("the lessons of levels and map, step by step")]
public sealed class TutorManager : Singleton<TutorManager>
{
    public const int MAP_SCENE = 0, LEVEL_SCENE = 1;

    readonly Dictionary<string, TutorObj> _things = [];

    /// <summary>Lessons may run.</summary>
    public static bool active { get; set; } = true;

    /// <summary>A step is waiting for the player; none ever does yet.</summary>
    public static bool isTutorAct => false;

    public void Init() { }

    /// <summary>Offers what lessons of a scene or box can point at.</summary>
    public void Register(string keyStr, TutorObj things) => _things[keyStr] = things;
    public TutorObj? GetTutorObj(string keyStr) => _things.GetValueOrDefault(keyStr);

    /// <summary>Forgets what was offered: "map", "level" or "start".</summary>
    public static void UnRegist(string keyStr)
    {
        if (IsInstantiated) Instance!._things.Remove(keyStr);
    }

    /// <summary>Begins the step that is due, if one is.</summary>
    /// <param name="moves">So many the level has cost so far; -1 before it.</param>
    public bool CheckActive(int currentScene, float delay, int currentSceneLv, int moves, bool firstCheckInLevel) => false;

    /// <summary>The player did what the step waited for.</summary>
    public void TutoDone() { }

    /// <summary>Whether a step points at this cell.</summary>
    public bool CheckCellHighlight(CellModel cell) => false;
}

[Unbuilt("lessons on the map that are made from templates")]
public sealed class TutorialManager : Component
{
    public static TutorialManager? Current => SingleObject.Get<TutorialManager>();

    /// <summary>The lesson that is running, or none.</summary>
    public SceneObject? CurrTutorial => null;
}
