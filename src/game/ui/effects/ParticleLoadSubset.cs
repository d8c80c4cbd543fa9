using WqKit;

namespace Brisklume;

/// <summary>Completes an effect by another one.</summary>
public sealed class ParticleLoadSubset : Component
{
    /// <summary>Its template.</summary>
    public string _subPath = "";

    /// <summary>Where it hangs; none: on the object itself.</summary>
    public SceneObject? _parentTrans;

    protected override void OnCreate()
    {
        if (AssetUtility.InstantiatePrefab(_subPath) is not { } part)
        {
            WqDebug.LogError("Subparticle is null.");
            return;
        }
        part.SetParent(_parentTrans ?? Object, keepWorld: false);
        part.LocalPosition = Vector3.Zero;
    }
}
