using WqKit;

namespace Brisklume;

/// <summary>Floats over what is being built: how long it takes, and then that it is ready. A click shows it, and so does some patience.</summary>
public sealed class MapBuildingInfoObject : MapFloatingSign
{
    /// <summary>Seconds in which the player does nothing else.</summary>
    const float Patience = 5;

    readonly Countdown _timeLeft = new(StringUtil.FormatTime);
    float _idle;
    Vector2 _pointer;

    public SceneObject building, finished, content;
    public Text time;

    TaskItem _task;

    /// <summary>The task that is about the thing.</summary>
    [Runtime] public string id = "";

    public override bool IsSeen => content.ActiveSelf;

    static UserModel User => GameManager.Instance!.User!;

    protected override void OnCreate()
    {
        base.OnCreate();
        content.SetActive(false);
    }

    protected override void OnInit() => _task = TaskConfig.Current.GetItem(id)!;

    protected override void OnUpdate()
    {
        var seen = VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal } && !UIBoxOverlay.HasBox && Map.IsSelfMap && Thing.CurrSkin != null && User.GetTaskInfo(id).Status == TaskStatus.Build;
        if (seen && !content.ActiveSelf) GoToThing(above: true);
        content.SetActive(seen);
        if (seen) UpdateView();
        // Whoever moves the mouse is about to click on something.
        _idle = seen && finished.ActiveSelf && VuzEnvController.IsIdle && Input.Touches.Count == 0 && Input.Pointer == _pointer ? _idle + Clock.Delta : 0;
        _pointer = Input.Pointer;
        if (_idle > Patience) Finish();
    }

    void UpdateView()
    {
        var left = User.GetTaskInfo(id).GetTimeLeft();
        building.SetActive(left > 0);
        finished.SetActive(!building.ActiveSelf);
        _timeLeft.Show(time, Math.Max(left, 0));
    }

    protected override void OnClick()
    {
        if (CutsceneManager.Current?.Has(CutsceneStartType.Block) == true || !content.ActiveSelf) return;
        if (building.ActiveSelf)
        {
            PopupPanelManager.Current!.ShowTimeSpeedUpBox(id, PopupPanelWayType.Normal, null);
            return;
        }
        Finish();
    }

    void Finish()
    {
        User.GetTaskInfo(id).SetStatus(TaskStatus.Finish, true);
        CutsceneManager.Current?.Play(_task.GetEndBuildCutsceneIdPath(), CutsceneStartType.Task);
    }
}
