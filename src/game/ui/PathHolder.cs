using WqKit;

namespace Brisklume;

/// <summary>Keeps the paths along which things fly, for the whole run.</summary>
public sealed class PathHolder : Singleton<PathHolder>
{
    SceneObject? _path;

    public void Init()
    {
        if (_path != null) return;
        _path = AssetUtility.InstantiatePrefab("Effects/Path/Path");
        _path?.SetParent(Object, keepWorld: false);
    }
}
