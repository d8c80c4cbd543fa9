/*
 * Builds an asset from its bytes with the reader registered for exactly the requested type, on
 * behalf of Bundle.Load.
 */
namespace Stage;

/// <summary>How each kind of asset is read. A new kind is one more line.</summary>
static class AssetKinds
{
    /// <summary>
    /// The reads run in the order written here, which must match the packed data; swapping two
    /// initializers would mix up their values.
    /// </summary>
    static readonly Dictionary<Type, Func<AssetReader, object>> All = new()
    {
        [typeof(SceneObject)] = TemplateReader.Read,
        [typeof(Texture)] = static r => new Texture(r.Count(), r.Count(), r.Blob()) { Name = r.Path },
        [typeof(Picture)] = static r => new Picture
        {
            Name = r.Path, Texture = r.Needed<Texture>(), Size = r.Vector2(), Pivot = r.Vector2(),
            Min = r.Vector2(), Max = r.Vector2(), UvMin = r.Vector2(), UvMax = r.Vector2(), Border = r.Vector4(), Outline = r.Array<System.Numerics.Vector2>(),
        },
        [typeof(SkeletonData)] = SkeletonReader.Read,
        [typeof(Clip)] = static r => new Clip(r.Count(), r.Blob().Take) { Name = r.Path },
    };

    /// <summary>
    /// An unlisted type throws, which Bundle.Load logs and turns into null.
    /// </summary>
    public static object Read(Type type, AssetReader reader) => All[type](reader);
}
