namespace Brisklume;

/// <summary>Things of a scene or a box at which a lesson can point, by name.</summary>
public sealed class TutorObj(string sceneName)
{
    readonly Dictionary<string, SceneObject> _objects = [];

    public string SceneName => sceneName;

    /// <summary>Takes the place of one that had the name before.</summary>
    public void AddObject(string name, SceneObject? thing)
    {
        if (thing != null) _objects[name] = thing;
    }

    public SceneObject? GetObject(string name) => _objects.GetValueOrDefault(name).Alive();
}
