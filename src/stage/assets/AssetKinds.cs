namespace Stage;

/// <summary>How each kind of asset is read. A new kind is one more line.</summary>
static class AssetKinds
{
    static readonly Dictionary<Type, Func<AssetReader, object>> All = new()
    {
    };

    public static object Read(Type type, AssetReader reader) => All[type](reader);
}
