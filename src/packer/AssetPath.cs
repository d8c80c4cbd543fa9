namespace Packer;

/// <summary>The names of assets, and which bundle each goes to.</summary>
static class AssetPath
{
    /// <summary>Where art lies that the game can also download.</summary>
    const string ArtFolder = "Assets/Art/AbResources/";

    /// <summary>These only collect folders, each of which has a bundle of its own.</summary>
    static readonly string[] Collections = ["Activity/", "VuzUI/", "VuzEnv/"];

    /// <summary>Authors may write downloadable art from "AbResources/" on, and with or without extension.</summary>
    public static string Normal(string path) => Assets.WithoutExtension(path.StartsWith("AbResources/") ? "Assets/Art/" + path : path);

    /// <summary>The extension by which the game asks for downloadable art; none for what only other assets refer to.</summary>
    public static string? ExtensionOf(string type) => type switch
    {
        nameof(SceneObject) => ".prefab",
        nameof(Picture) => ".png",
        nameof(Clip) => ".wav",
        _ => null,
    };

    /// <summary>Below the output folder: "resources/popup.ab", or "AssetBundles/d-dailyeventtoycar.ab" for downloadable art.</summary>
    public static string BundleOf(string path)
    {
        if (!path.StartsWith(ArtFolder)) return $"resources/{FirstFolder(path)}.ab";
        path = path[ArtFolder.Length..];
        if (Array.Find(Collections, path.StartsWith) is { } collection) path = path[collection.Length..];
        return $"AssetBundles/d-{FirstFolder(path)}.ab";
    }

    /// <summary>The number of a texture page stands behind "#".</summary>
    static string FirstFolder(string path) => path.Split('/', '#')[0].ToLowerInvariant();
}
