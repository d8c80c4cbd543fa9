using WqKit;

namespace Brisklume;

/// <summary>Remembers in a file what the game server told about events, so that they go on without it.</summary>
public sealed class ActivityConfigDataModel
{
    static string Path => Folders.Data + "/activity_conf.db";

    public WqJSONObject Data { get; private set; } = WqJSONObject.CreateList();

    public void Deserialize() =>
        Data = StringUtil.DeserializeFromStringToWqJson(FileUtil.SafeReadAllText(Path)) is { isList: true } read ? read : WqJSONObject.CreateList();

    /// <summary>Those that are on come last, so that the newest of each kind is taken up again.</summary>
    public void Serialize(IEnumerable<ActivityController> controllers)
    {
        foreach (var controller in controllers)
        {
            var json = controller.GetConfig().SerializeToJson();
            Data.list!.RemoveAll(known => known?.GetInt("activityID", 0) == controller.GetConfig().Id);
            Data.Add(json);
        }
        FileUtil.SafeWriteAllText(Path, WqJSON.Serialize(Data, false));
    }

    public void Reset()
    {
        Data = WqJSONObject.CreateList();
        Serialize([]);
    }
}
