using WqKit;

namespace Brisklume;

/// <summary>
/// What can be done about the house now, side by side. After something was finished, its card is ticked and goes, the others close up, and what it
/// has opened comes in from the right.
/// </summary>
public sealed class MapUITask : MapUIBase
{
    const float Gap = 4, OutTime = 0.3f, Beyond = 3000;

    /// <summary>Seconds until the end of the last task is shown.</summary>
    const float ActionTime = 0.5f;

    /// <summary>After cards have changed their places: whoever clicks earlier has seen the one that stood there before.</summary>
    const float ReactionTime = 0.3f;

    public MapUIGift? mapUIGift;

    /// <summary>Shown when nothing is left to do.</summary>
    public SceneObject commingsoon;

    /// <summary>The first card; the others are copies of it.</summary>
    public MapUITaskItem firstItem;

    /// <summary>The last card, when there is a film.</summary>
    public AdsButtonTask film;
    CardMotion _filmMotion;

    readonly List<MapUITaskItem> _pool = [];
    List<MapUITaskItem> _shown = [];
    TaskLastAndNewState _state;
    float _actionTime, _seenWidth, _reactionTime;

    static UserModel User => GameManager.Instance!.User!;

    SceneObject Holder => firstItem.Object.Parent!;
    float ItemWidth => firstItem.Object.Rect!.Size.X;
    float SeenWidth => Holder.Parent!.Rect!.Width;

    /// <summary>The player has acted on one: the cards stay as they are.</summary>
    public bool ItemClicked { get; set; }

    /// <summary>No card moves, and the player has seen where they are: a click meets the one that he means, even while a finished one is ticked.</summary>
    public bool IsStill => !IsMoving && _reactionTime <= 0;

    bool IsMoving => !_filmMotion.IsStill || _shown.Exists(static item => !item.Motion.IsStill);

    protected override void OnCreate()
    {
        base.OnCreate();
        _pool.Add(firstItem);
        firstItem.mapUiTask = this;
        _filmMotion = new(film.Object);
        EventManager.RegisterEvent(AdsButtonTask.ADS_BUTTON_HIDE, CloseUp);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent(AdsButtonTask.ADS_BUTTON_HIDE, CloseUp);
        base.OnDestroy();
    }

    int CardCount => _shown.Count + (film.Object.ActiveSelf ? 1 : 0);

    public override void Show()
    {
        base.Show();
        User.NewTaskAvailable = false;
        film.CheckVisibleAndSetActive();
        _state = User.taskLastAndNewState.Copy();
        User.taskLastAndNewState.ClearTaskLastAndNewState();
        (ItemClicked, _actionTime) = (false, ActionTime);
        foreach (var item in _pool) item.Object.SetActive(false);
        _shown = [.. TasksBefore().Select(Take)];
        SetHolderSize();
        _reactionTime = 0;
        PlaceAll();
        for (var i = 0; i < _shown.Count; i++) _shown[i].Motion.SlideIn(ItemWidth * i + Beyond, i);
        _filmMotion.SlideIn(ItemWidth * _shown.Count + Beyond, _shown.Count);
        commingsoon.SetActive(_shown.Count == 0 && _state.NewUnlockedTask.Count == 0);
        mapUIGift?.Show(_state.LastCompleteTask);
        if (mapUIGift == null) MapUIInfo.Current?.SetUIEventState(true);
    }

    /// <summary>As the player left them: with the finished one, without those that it has opened.</summary>
    List<string> TasksBefore()
    {
        var tasks = User.GetTasks(TaskStatus.Active, TaskStatus.Build);
        tasks.RemoveAll(task => _state.NewUnlockedTask.Contains(task) && !TakesPlaceOfOther(task));
        if (_state.LastCompleteTask is not "" and var last && (!TaskConfig.Current.IsInGroup(last) || TaskConfig.Current.IsGroupLast(last)))
            tasks.Insert(Math.Clamp(_state.LastCompleteTaskUiIndex, 0, tasks.Count), last);
        return tasks;
    }

    /// <summary>The next step of something that is done in several.</summary>
    static bool TakesPlaceOfOther(string task) => TaskConfig.Current.IsInGroup(task) && !TaskConfig.Current.IsGroupFirst(task);

    MapUITaskItem Take(string task)
    {
        var item = _pool.Find(static free => !free.Object.ActiveSelf);
        if (item == null)
        {
            item = firstItem.Object.Clone(Holder).Get<MapUITaskItem>()!;
            item.mapUiTask = this;
            _pool.Add(item);
        }
        item.Object.SetActive(true);
        item.ResetView(task, isLast: task == _state.LastCompleteTask);
        return item;
    }

    void PlaceAll()
    {
        for (var i = 0; i < _shown.Count; i++) Place(_shown[i].Object, i);
        Place(film.Object, _shown.Count);
    }

    void Place(SceneObject card, int index) => card.Rect!.At = new((index - (CardCount - 1) / 2f) * (ItemWidth + Gap), card.Rect.At.Y);

    /// <summary>
    /// As wide as all cards, but never narrower than the view, in whose middle they stand. Where there are more, the first is seen, or the last
    /// while a lesson is about it.
    /// </summary>
    void SetHolderSize()
    {
        var holder = Holder.Rect!;
        (_seenWidth, _reactionTime) = (SeenWidth, ReactionTime);
        holder.Width = MathF.Max(CardCount * (ItemWidth + Gap), _seenWidth);
        holder.At = new((holder.Width - _seenWidth) / (AdsButtonTask.forceShow ? -2 : 2), holder.At.Y);
    }

    protected override void OnUpdate()
    {
        if (SeenWidth != _seenWidth) SetHolderSize();
        if (!IsMoving) _reactionTime -= Clock.Delta;
        if (_actionTime <= 0 || ItemClicked) return;
        _actionTime -= Clock.Delta;
        if (_actionTime > 0 || _state.LastCompleteTask == "") return;
        if (_shown.Find(item => item.taskKey == _state.LastCompleteTask) is { } finished) finished.FadeAway(() => Refresh(finished));
        else Refresh(null);
    }

    /// <summary>Closes the gap that a finished task has left, and brings in what is new.</summary>
    void Refresh(MapUITaskItem? finished)
    {
        // All of them are leaving.
        if (ItemClicked || !IsActive) return;
        if (finished != null)
        {
            finished.Object.SetActive(false);
            _shown.Remove(finished);
        }
        var (before, filmBefore) = (_shown.ConvertAll(static item => item.Motion.Position), _filmMotion.Position);
        var opened = _state.NewUnlockedTask.Where(static task => !TakesPlaceOfOther(task)).ToList();
        _shown.AddRange(opened.Select(Take));
        SetHolderSize();
        PlaceAll();
        for (var i = 0; i < _shown.Count; i++)
            if (i < before.Count) _shown[i].Motion.MoveContent(before[i], i);
            else _shown[i].Motion.SlideIn(Beyond, i - before.Count);
        _filmMotion.MoveContent(filmBefore, _shown.Count);
        commingsoon.SetActive(_shown.Count == 0);
    }

    /// <summary>There may be no film any more: the last one can have been seen from the box with its coins.</summary>
    void CloseUp()
    {
        if (!Object.Active) return;
        if (!film.CheckVisible()) film.Object.SetActive(false);
        var before = _shown.ConvertAll(static item => item.Motion.Position);
        SetHolderSize();
        PlaceAll();
        for (var i = 0; i < _shown.Count; i++) _shown[i].Motion.MoveContent(before[i], i);
    }

    /// <summary>Its place once what was finished before has gone.</summary>
    public int GetItemIndex(MapUITaskItem item) => _shown.TakeWhile(other => other != item).Count(other => other.taskKey != _state.LastCompleteTask);

    public override void Hide(VuzEnvStatus status, string cutscene, CutsceneStartType type) => Hide(OutTime, status, cutscene, type);

    public override void Hide(float delay, VuzEnvStatus status, string cutscene, CutsceneStartType type)
    {
        _actionTime = 0;
        for (var i = 0; i < _shown.Count; i++) _shown[i].Motion.SlideOut(i);
        _filmMotion.SlideOut(_shown.Count);
        AdsButtonTask.forceShow = false;
        mapUIGift?.Hide();
        base.Hide(MathF.Max(delay, OutTime), status, cutscene, type);
    }
}
