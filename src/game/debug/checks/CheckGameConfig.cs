namespace Brisklume;

/// <summary>Whether the tables of the maps go together. The packer asks at every build; the makers' panel also looks at the map itself.</summary>
public static class CheckGameConfig
{
    /// <param name="Row">The row of the table that is wrong.</param>
    public sealed record Fault(string Table, string Row, string Text);

    /// <summary>Things that no task can build, and lines that nobody says.</summary>
    public static IEnumerable<Fault> MapConfigCheck() =>
        MapObjectConfig.Current.GetItemKeys().Select(static id => MapObjectConfig.Current.GetItem(id)!)
            .SelectMany(static item => item.activeTasks.SelectMany(static stage => stage).Where(static task => task != "" && TaskConfig.Current.GetItem(task) == null)
                .Select(task => new Fault("ObjectConfig", item.id, $"[Cheat]MapConfigCheck: MapObjectItem activeTask = null! MapObjectItem = {item.id}, {task}")))
            .Concat(CloseupConfig.Current.items.Values.Where(static item => Array.TrueForAll(item.objectId, static who => who == ""))
                .Select(static item => new Fault("Closeup", item.id, $"[Cheat]MapConfigCheck: CloseupItem count == 0, item = {item.id}")));

    /// <summary>Looks of things that don't exist, or that the player meets later than their looks.</summary>
    public static IEnumerable<Fault> CheckSkins()
    {
        foreach (var skin in SkinConfig.Current.GetItemKeys().SelectMany(SkinConfig.Current.GetItems))
        {
            // The table names its rows like this.
            var row = $"{skin.id}{skin.index}";
            if (skin.objs.Count == 0) yield return new("SkinConfig", row, $"皮肤\"{row}\"的 物品 为空");
            foreach (var missing in skin.objs.Where(static id => MapObjectConfig.Current.GetItem(id) == null))
                yield return new("SkinConfig", row, $"皮肤的Obj(\"{row}\") , 的obj(\"{missing}\")没有在 Object表中找到");
            var last = skin.objs.Select(static id => AreaConfig.Current.GetItem(MapObjectConfig.Current.GetItem(id)?.areaId ?? "")).MaxBy(static area => area?.order ?? int.MinValue);
            if (last != null && AreaConfig.Current.GetItem(skin.icon.Split('/')[0]) is { } area && area.order < last.order && !AreaConfig.Current.IsEntrance(area))
                yield return new("SkinConfig", row, $"皮肤\"{row}\"的area({area.id}) 在物品所在area({last.id})之前");
        }
    }

    /// <summary>The looks, their pictures, and whether the things of the present map stand where the table says.</summary>
    public static IEnumerable<string> CheckAreaId(MapManager map)
    {
        const string holder = "Prefab";
        foreach (var thing in map.Object.GetAllInChildren<MapEnviromentObject>(true))
            if (MapObjectConfig.Current.GetItem(thing.Object.Name) is not { } item) yield return $"Object表中 Object(\"{thing.Object.Name}\") 在 Vuzenv 对应的路径下找不到";
            else if (!thing.Object.IsBelowNamed(item.areaId + holder)) yield return $"Object表中 Object(\"{item.id}\") 在 areaId 与VUZENV 下的 路径不相符 ";
        foreach (var fault in CheckSkins()) yield return fault.Text;
        foreach (var skin in SkinConfig.Current.GetItemKeys().SelectMany(SkinConfig.Current.GetItems))
            if (AssetUtility.CreateSkinImage(skin.icon) == null) yield return $"此皮肤找不到icon           {skin.icon}";
    }

    static bool IsBelowNamed(this SceneObject thing, string name)
    {
        for (var above = thing.Parent; above != null; above = above.Parent)
            if (above.Name == name) return true;
        return false;
    }
}
