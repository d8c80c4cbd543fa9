/*
 * Shows a task under construction with its remaining time and price, and lets the player finish it
 * at once. OnShowEffectStart reads the task id from the panel's data and fills the box, and
 * OnUpdate refreshes it while building goes on. Every way out runs through HidePanel, which notes
 * why the box closes. OnHideEffectDone reads that and starts the task's closing scene only after a
 * successful finish.
 */
using WqKit;

namespace Brisklume;

/// <summary>Something that is being built: how long it still takes, and what it costs to have it now.</summary>
public sealed class TimeSpeedUpBox : PopupPanel
{
    /// <summary>While it is built, and when it is ready.</summary>
    public SceneObject buildingView, finishedView;

    public Text title, countDownText, costText;
    public SceneObject costTextFree, costCoin;

    /// <summary>What is built, and by whom.</summary>
    public Image icon;
    public CharacterUISpine charactorIcon;
    public AdsButtonBuildSpeedUp adsButton;

    readonly Countdown _timeLeft = new(StringUtil.FormatTime);
    /// <summary>
    /// Set to Close at each showing, so that an OK from an earlier one cannot start a scene.
    /// </summary>
    PopupPanelCloseType _closeType;
    TaskItem _taskItem;
    TaskInfo _taskInfo;
    int _buildCost;

    static UserModel User => GameManager.Instance!.User!;

    public override bool CanEscape() => EscapeBy(OnClose);

    protected override void OnShowEffectStart()
    {
        var task = (string)popupPanelAnimInfo!.data!;
        (_closeType, _taskItem, _taskInfo) = (PopupPanelCloseType.Close, TaskConfig.Current.GetItem(task)!, User.GetTaskInfo(task));
        title.Content = LangConfig.Current.GetLangByKey("task.name." + task);
        icon.Picture = AssetUtility.CreateTaskIcon(_taskItem.icon);
        charactorIcon.UpdateView(_taskItem.buildIcon, "still");
        adsButton.taskInfo = _taskInfo;
        // Has to come before UpdateView, which only ever switches this button off.
        adsButton.CheckVisibleAndSetActive();
        UpdateView();
        base.OnShowEffectStart();
    }

    /// <summary>A carpenter is heard at work.</summary>
    protected override void PlayShowEffectSound()
    {
        // Needs _taskItem, which OnShowEffectStart sets before it calls its base.
        if (_taskItem.buildIcon.StartsWith("C5", StringComparison.Ordinal)) SoundManager.Hammering();
        else base.PlayShowEffectSound();
    }

    protected override void OnUpdate()
    {
        // There may be no task yet before the box is filled. Once the task is finished or the box
        // is closing, the view keeps its last state.
        if (_taskInfo?.Status == TaskStatus.Build && !IsHiding) UpdateView();
    }

    void UpdateView()
    {
        var left = _taskInfo.GetTimeLeft();
        // A free task keeps the building view even at zero seconds left, so its button still reads
        // as free.
        var building = left > 0 || _taskItem.buildFree;
        buildingView.SetActive(building);
        finishedView.SetActive(!building);
        if (!building) adsButton.Object.SetActive(false);
        // What is ready costs nothing any more.
        _buildCost = _taskInfo.FinishCost;
        costTextFree.SetActive(_taskItem.buildFree);
        costText.Object.SetActive(!_taskItem.buildFree);
        costCoin.SetActive(!_taskItem.buildFree);
        costText.Content = StringUtil.FormatNum(_buildCost);
        _timeLeft.Show(countDownText, Math.Max(left, 0));
    }

    public void OnSpeedUp()
    {
        if (IsShowingOrHiding) return;
        // The task may have left the building state while the box was open. Then there is nothing
        // to pay for, and no scene follows from here.
        if (_taskInfo.Status != TaskStatus.Build)
        {
            OnClose();
            return;
        }
        // False means that it was not finished: the shop is offered, and this box goes only if the
        // shop did open. Otherwise it stays as it is.
        if (!_taskInfo.FinishBuild())
        {
            if (PopupPanelManager.Current!.ShowDiamondShopBox(new DiamondShopBoxInfo(PaySourceVia.SpeedUp, _taskInfo.Id, GetType(), "Coins"), false)) HidePanel(PopupPanelCloseType.Goto);
            return;
        }
        HidePanel(PopupPanelCloseType.OK);
    }

    public void OnClose()
    {
        if (!IsShowingOrHiding) HidePanel(PopupPanelCloseType.Close);
    }

    void HidePanel(PopupPanelCloseType type)
    {
        // Kept because the scene has to wait until the hiding is done, when the argument is no
        // longer at hand.
        _closeType = type;
        PopupPanelManager.Current!.HideTimeSpeedUpBox(this, type);
    }

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        if (_closeType == PopupPanelCloseType.OK) CutsceneManager.Current?.Play(_taskItem.GetEndBuildCutsceneIdPath(), CutsceneStartType.Task);
    }
}
