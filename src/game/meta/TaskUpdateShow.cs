using WqKit;

namespace Brisklume;

/// <summary>Gives back stars that were paid for tasks which have since changed.</summary>
[Unbuilt("working out what is due, and the box that gives it")]
public static class TaskUpdateShow
{
    /// <summary>Stars that are still to be given back.</summary>
    public static int starNum { get; private set; }

    public static void ClearData() => starNum = 0;

    /// <summary><paramref name="removed"/> are tasks of the save that no longer exist.</summary>
    public static void MergeData(UserModel user, IReadOnlyList<TaskInfo> removed) { }

    /// <summary>Before version 4 this part of the save had another form.</summary>
    public static void UpdateJson(WqJSONObject json, int version)
    {
        if (version == 3) json.Remove("tasksUpdate");
    }

    public static WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("taskStarNum", starNum);
        return json;
    }

    public static void DeserializeFromJson(UserModel user, WqJSONObject json) => starNum = json.GetInt("taskStarNum", starNum);
}
