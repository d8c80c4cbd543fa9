namespace Brisklume;

/// <summary>Whether the pictures and scenes exist that the tables of looks and tasks name. The packer asks at every build, when none of them can be seen yet.</summary>
/// <param name="exists">Tells it of a path, in exactly this spelling.</param>
public sealed class ConfigUnitTesting(Func<string, bool> exists)
{
    public IEnumerable<CheckGameConfig.Fault> Test() => SkinConfigTest().Concat(TaskConfigTest());

    public IEnumerable<CheckGameConfig.Fault> SkinConfigTest() =>
        from skin in SkinConfig.Current.GetItemKeys().SelectMany(SkinConfig.Current.GetItems)
        let path = AssetUtility.SkinImagePath(skin.icon)
        where !exists(path)
        select new CheckGameConfig.Fault("SkinConfig", $"{skin.id}{skin.index}", "[SkinConfig] SkinIconPathError: " + path);

    public IEnumerable<CheckGameConfig.Fault> TaskConfigTest()
    {
        foreach (var task in TaskConfig.Current.items.Values)
        {
            if (AssetUtility.TaskIconPaths(task.icon) is var icons && !icons.Any(exists)) yield return Fault($"TaskIconPathError: {icons[0]}");
            if (task.sBuildCutsceneId != "" && task.GetStartBuildCutsceneIdPath() is var start && !exists(start)) yield return Fault($"CutscenePathError: {start}");
            if (task.eBuildCutsceneId != "" && task.GetEndBuildCutsceneIdPath() is var end && !exists(end)) yield return Fault($"CutscenePathError: {end}");

            CheckGameConfig.Fault Fault(string text) => new("TaskConfig", task.id, "[TaskConfig] " + text);
        }
    }
}
