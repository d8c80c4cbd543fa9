using WqKit;

namespace Brisklume;

/// <summary>The card of one task. A click pays its stars, and then its scene begins; while something is built, it shows how long that takes.</summary>
public sealed class MapUITaskItem : Component
{
    const float GiftDelay = 2, LeaveDelay = 0.5f;

    public Image iconImage;
    public Text titleText;

    /// <summary>How many steps are done of something that takes several.</summary>
    public SceneObject groupView;
    public Text groupText;
    public Image groupImage;

    public SceneObject buildView;
    public Text buildText;

    public SceneObject activeButton, activeFreeButton, buildingButton, buildfinishButton;
    public Text starText, coinText;

    /// <summary>The price, and the place where what pays it arrives.</summary>
    public SceneObject starIcon, coinIcon;

    /// <summary>In place of a price, when nobody pays for not waiting.</summary>
    public SceneObject coinFree;

    /// <summary>The tick over a finished task.</summary>
    public SceneObject tick;

    public MapUiTaskFlyStars flyStar, flyCoins;

    [Runtime] public MapUITask mapUiTask;

    readonly Countdown _timeLeft = new(StringUtil.FormatTime);
    TaskItem _taskItem;
    TaskInfo _taskInfo;
    int _buildCost;

    static UserModel User => GameManager.Instance!.User!;

    public string taskKey { get; private set; } = "";

    /// <summary>What slides and fades.</summary>
    SceneObject Content => Object.Children[0];
    public CardMotion Motion => field ??= new(Object);

    public void ResetView(string task, bool isLast)
    {
        taskKey = task;
        (_taskItem, _taskInfo) = (TaskConfig.Current.GetItem(task)!, User.GetTaskInfo(task));
        tick.SetActive(false);
        // The player may have left while it was going, and is back at once.
        Content.StopAllActions();
        Content.GetOrAdd<Group>().Alpha = 1;
        titleText.Content = LangConfig.Current.GetLangByKey("task.name." + task);
        iconImage.Picture = AssetUtility.CreateTaskIcon(_taskItem.icon);
        var steps = TaskConfig.Current.GetGroups(_taskItem.groupHead)?.Count ?? 0;
        groupView.SetActive(steps > 0);
        if (steps > 0)
        {
            var done = isLast ? steps : _taskItem.groupIndex;
            groupText.Content = $"{done}/{steps}";
            groupImage.Fill = (float)done / steps;
        }
        var active = _taskInfo.Status == TaskStatus.Active;
        activeButton.SetActive(active && _taskItem.starCost > 0);
        activeFreeButton.SetActive(active && _taskItem.starCost == 0);
        starText.Content = $"{_taskItem.starCost}";
        ShowBuilding();
    }

    bool IsBuilding => _taskInfo.Status == TaskStatus.Build;

    /// <summary>It is still to be ticked, and goes.</summary>
    public bool IsFinished => _taskInfo.Status == TaskStatus.Finish;

    void ShowBuilding()
    {
        var left = IsBuilding ? _taskInfo.GetTimeLeft() : 0;
        var costs = IsBuilding && (left > 0 || _taskItem.buildFree);
        buildView.SetActive(IsBuilding && !groupView.ActiveSelf);
        buildingButton.SetActive(costs);
        buildfinishButton.SetActive(IsBuilding && !costs);
        if (!IsBuilding) return;
        _buildCost = _taskInfo.FinishCost;
        coinText.Content = StringUtil.FormatNum(_buildCost);
        coinText.Object.SetActive(!_taskItem.buildFree);
        coinIcon.SetActive(!_taskItem.buildFree);
        coinFree.SetActive(_taskItem.buildFree);
        _timeLeft.Show(buildText, Math.Max(left, 0));
    }

    protected override void OnUpdate()
    {
        if (taskKey != "" && !mapUiTask.ItemClicked && IsBuilding) ShowBuilding();
    }

    // ---- acting

    public void OnButtonClick()
    {
        if (mapUiTask.ItemClicked || !mapUiTask.IsStill || IsFinished) return;
        if (AreaConfig.Current.GetItem(_taskItem.areaId) is not { } area)
        {
            WqDebug.LogError($"The area id is not exist in areaConfig! id : {_taskItem.areaId}, taskID : {taskKey}");
            return;
        }
        if (!CanAction()) return;
        if (area.MapType == $"{User.CurrentMap}") ExecButtonClick();
        else LoadingTips.Instance!.Show(true, () => VuzEnvController.current!.ChangeMap(area.MapType, ExecButtonClick), LoadingAnimType.MapSwitchAnim);
    }

    /// <summary>Whoever lacks stars is shown where they come from, and whoever lacks coins the shop.</summary>
    bool CanAction()
    {
        if (_taskInfo is { Status: TaskStatus.Active, CanPay: false })
        {
            PopupPanelManager.Current!.ShowAddStarBox();
            return false;
        }
        if (!IsBuilding || !buildingButton.ActiveSelf || User.Cash >= _buildCost) return true;
        PopupPanelManager.Current!.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.SpeedUp, null, null, "Coins"), false);
        return false;
    }

    void ExecButtonClick()
    {
        if (!Object.Active || mapUiTask.ItemClicked) return;
        mapUiTask.ItemClicked = true;
        MapUIInfo.Current?.SetUIEventState(false);
        if (IsBuilding) Finish();
        else Pay();
    }

    void Pay()
    {
        var cost = _taskItem.starCost;
        mapUiTask.mapUIGift?.AddDelayInfo(GiftDelay, cost, false);
        _taskInfo.Pay();
        UserInfo.Current.Alive()?.starPropertyView.Decrease(cost);
        RememberEnd();
        flyStar.Fly(cost, starIcon, () => Leave(_taskItem.GetStartBuildCutsceneIdPath()));
    }

    void Finish()
    {
        var coins = _taskInfo.FinishCost;
        _taskInfo.FinishBuild();
        RememberEnd();
        flyCoins.Fly(coins, coinIcon, () => Leave(_taskItem.GetEndBuildCutsceneIdPath()));
    }

    /// <summary>The list shows it the next time.</summary>
    void RememberEnd()
    {
        if (_taskInfo.Status != TaskStatus.Finish) return;
        var state = User.taskLastAndNewState;
        (state.LastCompleteTask, state.lastCompleteTaskNotNull, state.LastCompleteTaskUiIndex) = (taskKey, taskKey, mapUiTask.GetItemIndex(this));
    }

    void Leave(string scene) => After(LeaveDelay, () => MapUIInfo.Current?.Hide(VuzEnvStatus.Normal, scene, CutsceneStartType.Task));

    // ---- moving

    /// <summary>It is done: a tick, and the card goes.</summary>
    public void FadeAway(Action then)
    {
        const float read = 0.7f, fade = 0.25f;
        tick.SetActive(true);
        Content.RunAction(new WqSequence(new WqDelayTime(read), new WqFadeOut(fade), new WqCallFunc(then)));
    }
}
