using WqKit;

namespace Brisklume;

/// <summary>The task that was finished last, whose end the list of tasks is still to show, and those that it opened.</summary>
public sealed class TaskLastAndNewState(UserModel user)
{
    List<string> _newUnLockedTask = [];

    /// <summary>The last one, also when its end was shown already.</summary>
    public string lastCompleteTaskNotNull { get; set; } = "";

    /// <summary>Its place in the list when it was finished; -1 for none.</summary>
    public int LastCompleteTaskUiIndex { get; set; } = -1;

    public IReadOnlyList<string> NewUnlockedTask => _newUnLockedTask;

    public string LastCompleteTask
    {
        get;
        set
        {
            field = value;
            if (value == "") return;
            _newUnLockedTask = [.. (TaskConfig.Current.GetEffectItems(value) ?? []).Where(id => user.GetTaskInfo(id).Status is TaskStatus.Active or TaskStatus.Build)];
        }
    } = "";

    public void AddNewUnlockedTask(string id) => _newUnLockedTask.Add(id);

    /// <summary>Its end was shown, or needn't be.</summary>
    public void ClearTaskLastAndNewState()
    {
        (LastCompleteTask, LastCompleteTaskUiIndex) = ("", -1);
        _newUnLockedTask = [];
    }

    public TaskLastAndNewState Copy() =>
        new(user) { LastCompleteTask = LastCompleteTask, LastCompleteTaskUiIndex = LastCompleteTaskUiIndex, _newUnLockedTask = [.. _newUnLockedTask] };

    /// <summary>Whether the list will show something new: the next step of a chain only takes its item over.</summary>
    public bool WillHasAnimation() => _newUnLockedTask.Exists(static id => !TaskConfig.Current.IsInGroup(id) || TaskConfig.Current.IsGroupFirst(id));

    public void Reset()
    {
        ClearTaskLastAndNewState();
        lastCompleteTaskNotNull = "";
    }

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("lastCompleteTask", LastCompleteTask);
        json.Add("lastCompleteTaskUiIndex", LastCompleteTaskUiIndex);
        json.Add("lastCompleteTaskNotNull", lastCompleteTaskNotNull);
        return json;
    }

    /// <summary>A task that this build doesn't know is forgotten.</summary>
    public void DeserializeFromJson(WqJSONObject json)
    {
        LastCompleteTask = json.GetString("lastCompleteTask", LastCompleteTask);
        LastCompleteTaskUiIndex = json.GetInt("lastCompleteTaskUiIndex", LastCompleteTaskUiIndex);
        lastCompleteTaskNotNull = json.GetString("lastCompleteTaskNotNull", lastCompleteTaskNotNull) is not "" and var last ? last : LastCompleteTask;
        if (LastCompleteTask == "" || TaskConfig.Current.GetItem(LastCompleteTask) == null) Reset();
    }
}
