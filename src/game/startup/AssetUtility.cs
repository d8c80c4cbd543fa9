using WqKit;

namespace Brisklume;

/// <summary>The door through which the game gets its art: by path, from a pool where there is one.</summary>
public static partial class AssetUtility
{
    /// <summary>The template at this path. Downloaded art is asked for by its full path, all else without extension.</summary>
    public static SceneObject? LoadAsset(string assetName, bool check = true, bool checkBundle = true)
    {
        if (assetName.Contains("abresources", StringComparison.OrdinalIgnoreCase))
        {
            var address = assetName.Replace("[CatName]", "(CatName)").Replace("[dogname]", "(dogname)");
            Log.Detail("Addressables ==================start " + address);
            var asset = Assets.Find<SceneObject>(address);
            Log.Detail("Addressables ==================finish " + address);
            if (asset != null) return asset;
            if (check) WqDebug.LogError("AssetUtility::InstantiatePrefab: AssetBundleManager.LoadAsset perfab = null, assetName = " + assetName);
        }
        var dot = assetName.LastIndexOf('.');
        var template = Assets.Find<SceneObject>(dot < 0 ? assetName : assetName[..dot]);
        if (template == null && check) WqDebug.LogError("AssetUtility::InstantiatePrefab: Resources.Load perfab = null, assetName = " + assetName);
        return template;
    }

    /// <summary>An instance of a template with its particles playing, pooled or new; or else the template itself.</summary>
    public static SceneObject? InstantiatePrefab(string? assetName, bool check = true, bool checkBundle = true, bool instantiate = true)
    {
        if (string.IsNullOrEmpty(assetName))
        {
            if (check) WqDebug.LogError("AssetUtility::InstantiatePrefab: assetName = " + assetName);
            return null;
        }
        var pools = GameObjectPoolManager.instance;
        if (pools == null) WqDebug.LogError("AssetUtility::GameObjectPoolManager is null.");
        else if (pools.Get(assetName) is { } pooled) return pooled.Object;

        var template = LoadAsset(assetName, check, false);
        if (template == null || !instantiate) return template;
        if (pools != null && template.Get<PooledObj>() is { } marked) return pools.Get(assetName, marked).Object;
        var made = template.Clone();
        WqExtension.PlayParticle(made);
        return made;
    }

    /// <summary>Gives an object back to its pool after a while, or destroys it.</summary>
    public static void PoolDestroy(SceneObject? obj, float delay, bool checkChildInPool)
    {
        if (GameObjectPoolManager.instance is { } pools) pools.Release(obj, delay, checkChildInPool);
        else obj.Alive()?.Destroy(delay);
    }

    /// <summary>A curve animation by name, ready to be given its target.</summary>
    public static CurveTemplate? CreateCurveTemplate(string name)
    {
        if (InstantiatePrefab("CurveTemplate/" + name) is not { } made) return null;
        made.Name = name;
        return made.Get<CurveTemplate>();
    }

    /// <summary>A cutscene by its name, or by its whole path.</summary>
    public static Cutscene? GetCutscene(string name) => GetCutscene(name, instantiate: true);

    /// <summary>Who acts in a scene.</summary>
    public static IReadOnlyList<string> GetActors(string cutscene) => GetCutscene(cutscene, instantiate: false)?.Actors ?? [];

    static Cutscene? GetCutscene(string name, bool instantiate)
    {
        if (string.IsNullOrEmpty(name)) return null;
        var path = CutscenePath(name);
        return InstantiatePrefab(path.Contains(".prefab") ? path : path + ".prefab", instantiate: instantiate)?.Get<Cutscene>();
    }

    public static string CutscenePath(string name) => name.StartsWith("Assets/Art/AbResources", StringComparison.Ordinal) ? name : $"{Art}Cutscence/FromResources/{name}";

    public static string PortraitPath(string id) => $"{Art}VuzUI/Character/{id}/Spine.prefab";

    /// <summary>A character for canvases. Ghosts look like the first one.</summary>
    public static Skeleton? CreateCharacterSkeletonGraphic(string id)
    {
        if (InstantiatePrefab(PortraitPath(id == CloseupItem.Ghost ? "C1" : id)) is not { } made) return null;
        made.Name = id;
        return made.Get<Skeleton>();
    }

    /// <summary>What shows when a booster is used.</summary>
    public static SceneObject? CreateUsePropAnim(string name)
    {
        var made = InstantiatePrefab("Effects/Spine/" + name);
        made?.ShowSpineAnim(name, false);
        return made;
    }

    public static SceneObject? CreateSpineRewardAnimationObj(string name) => InstantiatePrefab("UIRewardAnimation/" + name);

    /// <summary>An object in a holder of its own, which has the scale.</summary>
    public static SceneObject CreateImageGameObject(string name, float scale)
    {
        var holder = new SceneObject(name) { LocalScale = new(scale) };
        if (InstantiatePrefab(name) is { } made)
        {
            made.SetParent(holder, false);
            made.LocalPosition = Vector3.Zero;
        }
        return holder;
    }

    public static SceneObject? CreateLevelBgCurtains() => Assets.Find<SceneObject>("Level/Bg/Curtains")?.Clone();
    public static SceneObject? CreateFairyEnter() => Assets.Find<SceneObject>("Level/Bg/fairy_Enter")?.Clone();
}
