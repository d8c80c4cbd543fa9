using WqKit;

namespace Brisklume;

[Unbuilt("the lessons of levels and map, step by step")]
public sealed class TutorManager : Singleton<TutorManager>
{
    /// <summary>Lessons may run.</summary>
    public static bool active { get; set; } = true;

    /// <summary>A step is waiting for the player; none ever does yet.</summary>
    public static bool isTutorAct => false;

    public void Init() { }

    /// <summary>Forgets what a scene offered to point at: "map" or "level".</summary>
    public static void UnRegist(string scene) { }
}

[Unbuilt("lessons on the map that are made from templates")]
public sealed class TutorialManager : Component
{
    public static TutorialManager? Current => SingleObject.Get<TutorialManager>();

    /// <summary>The lesson that is running, or none.</summary>
    public SceneObject? CurrTutorial => null;
}
