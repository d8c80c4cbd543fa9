/*
 * Sends a line to Cheat.Note, headed by the object's name, for each engine callback overridden
 * here and each scene that comes or goes between creation and destruction.
 */
namespace Brisklume;

/// <summary>Tells the makers what happens to its object, and to the program around it.</summary>
public sealed class LifeCycleTest : Component
{
    void Tell(string what) => Cheat.Note($"{nameof(LifeCycleTest)} {Object.Name}: {what}");

    protected override void OnCreate()
    {
        Tell("created");
        // These events belong to Scenes, not to this object, and would still call it once
        // destroyed, so OnDestroy must take off both handlers.
        Scenes.SceneLoaded += OnSceneLoaded;
        Scenes.SceneUnloaded += OnSceneUnloaded;
    }

    protected override void OnDestroy()
    {
        Tell("destroyed");
        Scenes.SceneLoaded -= OnSceneLoaded;
        Scenes.SceneUnloaded -= OnSceneUnloaded;
    }

    void OnSceneLoaded(Scene scene) => Tell($"{scene.Name} loaded");
    void OnSceneUnloaded(Scene scene) => Tell($"{scene.Name} unloaded");

    protected override void OnEnable() => Tell("enabled");
    protected override void OnDisable() => Tell("disabled");
    protected override void OnStart() => Tell("started");
    /// <summary>
    /// Without a parent the path is null, and the note ends after "moved to".
    /// </summary>
    protected override void OnParentChanged() => Tell($"moved to {Object.Parent?.Path}");
    protected override void OnPause(bool paused) => Tell(paused ? "the program is paused" : "the program goes on");
    protected override void OnQuit() => Tell("the program ends");
}
