using WqKit;

namespace Brisklume;

/// <summary>One cell of the level editor: the pictures of its layers, and in letters what they don't tell.</summary>
public sealed class LevelDraftCell : Component
{
    public SceneObject ground;

    /// <summary>Lie behind, in and before the piece.</summary>
    public Image collection, addition, element, obstacle;

    /// <summary>How strong the layers are, and what else the cell is.</summary>
    public Text label;

    /// <summary>Stands for a jelly whose colour the game chooses.</summary>
    public SceneObject anyJelly;

    /// <param name="hidden">Layers that are left out.</param>
    /// <param name="silent">Without letters.</param>
    public void Show(WqJSONObject? cell, HashSet<string> hidden, bool silent = false)
    {
        ground.SetActive(cell is not null);
        if (cell is null) return;
        var words = new List<string>();
        var isAny = Seen("element") is { } piece && piece.GetInt("type", 0) == (int)ElementType.Jelly && piece.GetInt("color", 0) == 0;
        anyJelly.SetActive(isAny);
        foreach (var (name, image) in new[] { ("collection", collection), ("addition", addition), ("element", element), ("obstacle", obstacle) })
        {
            var thing = Seen(name);
            image.Picture = thing is null ? null : Find(name, thing);
            image.Object.SetActive(image.Picture != null);
            if (thing is null) continue;
            var (type, sub, hp) = (thing.GetInt("type", 0), thing.GetInt("subType", 0), thing.GetInt("hp", 1));
            if (image.Picture == null && !(isAny && name == "element")) words.Add(Enum.GetName(LayerNames.Layers[name].Names, type)!);
            if (sub > 0 && type != (int)ElementType.Bomb) words.Add($"/{sub}");
            if (hp > 1) words.Add($"{hp}");
        }
        words.AddRange(cell.dict!.Keys.Where(static name => !LayerNames.Layers.ContainsKey(name)));
        label.Content = silent ? "" : string.Join(' ', words);

        WqJSONObject? Seen(string layer) => hidden.Contains(layer) ? null : cell.Get(layer);
    }

    static Picture? Find(string layer, WqJSONObject thing)
    {
        var (type, color) = (thing.GetInt("type", 0), (ElementColor)thing.GetInt("color", 0));
        if (layer == "element" && type == (int)ElementType.Bomb) return Assets.Find<Picture>("Pieces/bomb_" + $"{(BombType)thing.GetInt("subType", 0)}".ToLowerInvariant());
        return AssetUtility.CreateRequireImage(new TargetConfig(LayerNames.Layers[layer].Kind, type, 0, color).GetResourceURL());
    }
}
