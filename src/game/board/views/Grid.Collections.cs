using WqKit;

namespace Brisklume;

// What is hidden under the board. Views are known by the lower left cell; while several move at once, some wait for theirs to be left.
public sealed partial class Grid
{
    const string Waiting = "_temp";

    readonly Dictionary<string, Collection> _collections = [];

    static string KeyOf(CollectionModel model) => KeyOf(model.row, model.col);
    static string KeyOf(int row, int col) => $"{row}_{col}";

    public void CreateCollection(CollectionModel model)
    {
        var (resource, width, height) = LookOf(model);
        var folder = model.type == CollectionType.Antique ? "Elements/" : "Collections/";
        if (resource == null || AssetUtility.CreateCollection(folder + resource) is not { } o) return;
        var key = KeyOf(model);
        o.Name = $"{resource}.{key}";
        o.SetParent(GetHolder(GridHolderType.Conveyors), keepWorld: false);
        o.LocalPosition = new(model.col + model.colSpan / 2f - 0.5f, model.row + model.rowSpan / 2f - 0.5f, model.type == CollectionType.Mice ? 0.2f : 0);
        var turned = model.dir.X != 0;
        o.LocalScale = model.type == CollectionType.ToyUnicorn ? new(width, width, 1)
            : turned ? new(model.rowSpan / width, model.colSpan / height, 1) : new(model.colSpan / width, model.rowSpan / height, 1);
        o.LocalAngles = new(0, 0, model.dir switch { { X: < 0 } => 90, { X: > 0 } => 270, { Y: < 0 } => 180, _ => 0 });
        var view = o.Add<Collection>();
        view.model = model;
        _collections.Add(key, view);
        if (model.type == CollectionType.Antique) o.InitSpineAnim("antique", "", false);
        if (model.type is CollectionType.Antique or CollectionType.Mice) o.SetActive(false);
    }

    /// <summary>The picture and the cells that it was drawn for. Unicorns come in four shapes, and are as large as their shape says.</summary>
    public static (string? Resource, float Width, float Height) LookOf(CollectionModel model)
    {
        var resource = model.GetResource();
        switch (model.type)
        {
            case CollectionType.ToyDuck: return (resource, 3, 3);
            case CollectionType.Mice or CollectionType.Antique: return (resource, 1.63f, 1.63f);
            case CollectionType.ToyUnicorn:
                float small = Math.Min(model.rowSpan, model.colSpan), large = Math.Max(model.rowSpan, model.colSpan);
                var (shape, size) = (large / small) switch
                {
                    > 0.99f and < 1.01f => ("1x1", model.colSpan * 0.2f),
                    > 1.99f and < 2.01f => ("1x2", small * 0.5f),
                    > 1.49f and < 1.51f => ("2x3", small * 0.25f),
                    > 1.3233334f and < 1.3433334f => ("3x4", 1),
                    _ => (null, 1f),
                };
                return (shape == null ? null : resource + shape, size, size);
            default: return (resource, 1, 2);
        }
    }

    public Collection? GetCollection(CollectionModel model) => FindKey(model) is { } key ? _collections[key] : null;

    string? FindKey(CollectionModel model) => KeyOf(model) is var key && _collections.ContainsKey(key + Waiting) ? key + Waiting : _collections.ContainsKey(key) ? key : null;

    /// <summary>A conveyor belt or a mouse has taken it to another cell.</summary>
    public void MoveCollection(CollectionModel model, int originRow, int originCol, int replaceRow, int replaceCol)
    {
        if (!_collections.Remove(KeyOf(originRow, originCol), out var view)) return;
        var key = KeyOf(replaceRow, replaceCol);
        if (_collections.ContainsKey(key)) key += Waiting;
        _collections[key] = view;
        (view.model.row, view.model.col) = (replaceRow, replaceCol);
        view.Object.Name = $"{model.GetResource()}.{key}";
    }

    /// <summary>All have moved, and each gets the cell that it waited for.</summary>
    public void RefreshMovedCollections()
    {
        foreach (var waiting in _collections.Keys.Where(static key => key.EndsWith(Waiting, StringComparison.Ordinal)).ToArray())
        {
            _collections.Remove(waiting, out var view);
            var key = waiting[..^Waiting.Length];
            _collections[key] = view!;
            view!.Object.Name = $"{view.model.GetResource()}.{key}";
        }
    }

    /// <summary>What has left its place is no longer known here, but still seen.</summary>
    public void ForgetCollection(CollectionModel model)
    {
        if (FindKey(model) is { } key) _collections.Remove(key);
    }

    public void RemoveCollection(string key) => _collections.Remove(key);
    public void DestroyCollection(CollectionModel model) => GetCollection(model)?.Destroy();
}
