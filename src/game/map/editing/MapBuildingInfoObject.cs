using WqKit;

namespace Brisklume;

/// <summary>Floats over what is being built: how long it takes, and then that it is ready. A click shows it, and so does some patience.</summary>
public sealed class MapBuildingInfoObject : MapFloatingSign
{
    /// <summary>Seconds in which the player does nothing else.</summary>
    const float Patience = 5;

    /// <summary>How far it reaches above its point, and what the counters cover of the picture in design pixels.</summary>
    const float Height = 1.05f, Covered = 150;

    readonly Countdown _timeLeft = new(StringUtil.FormatTime);
    float _idle;
    Vector2 _pointer;
    Vector3 _place;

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
        if (seen && !content.ActiveSelf)
        {
            GoToThing(above: true);
            _place = Object.Position;
        }
        content.SetActive(seen);
        if (seen)
        {
            UpdateView();
            StayBelowCounters();
        }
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

    /// <summary>Where they would hide it, it comes down, but not below the middle of its thing.</summary>
    void StayBelowCounters()
    {
        var eye = Map.mapCamera!.camera;
        var unit = Screen.Height / (2 * eye.Size);
        var at = eye.ToScreen(_place).Y;
        var hidden = at + Height * Object.LocalScale.Y * unit - (Screen.Height - Covered * VuzEnvController.current!.uiRoot.ScaleFactor);
        var down = Math.Clamp(hidden, 0, MathF.Max(0, at - eye.ToScreen(Thing.PointOf(default)).Y)) / unit;
        Object.Position = _place - Vector3.Transform(Vector3.UnitY, eye.Object.Rotation) * down;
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
