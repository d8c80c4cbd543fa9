/*
 * Announces newly opened tasks with a small pool of signs that stack downwards, the newest on top.
 * Task ids are queued as their events come in, and the end of a task's cutscene starts the showing
 * after a short wait. From then on OnUpdate brings at most one sign per frame out of the queue,
 * and takes those that have gone back into the pool. A box, a blocking cutscene, or a look at the
 * task list ends the round and empties the queue.
 */
using WqKit;

namespace Brisklume;

/// <summary>After a task's scene, what it has opened shows itself, one sign after the other.</summary>
public sealed class NewTaskPopup : Component
{
    const float DEFAULT_WAIT_TIME = 0.5f, HideSpacing = 0.07f;

    /// <summary>The first sign; the others are copies of it.</summary>
    public NewTaskPopupItem template;
    /// <summary>
    /// Read once, when OnCreate builds the pool; it is also how many signs can be seen together.
    /// </summary>
    public int maxCount = 3;
    public float gap = 14;

    readonly List<NewTaskPopupItem> _free = [];

    /// <summary>The newest first.</summary>
    readonly List<NewTaskPopupItem> _shown = [];
    readonly Queue<string> _neadToShowTaskIds = new();
    float _waitBeforeShow;
    /// <summary>
    /// A round is going on. It stays set while signs are still seen, even with an empty queue, so
    /// that a disturbance can send them away.
    /// </summary>
    bool _pleaseShow;

    static UserModel User => GameManager.Instance!.User!;
    static bool IsDisturbed => UIBoxOverlay.HasBox || CutsceneManager.Current?.Has(CutsceneStartType.Block) == true;

    protected override void OnCreate()
    {
        for (var i = 0; i < maxCount; i++)
        {
            var item = i == 0 ? template : template.Object.Clone(Object).Get<NewTaskPopupItem>()!;
            item.container = this;
            item.Object.SetActive(false);
            _free.Add(item);
        }
        EventManager.RegisterEvent<string>(TaskInfo.NewTaskEvent, NewTaskComming);
        EventManager.RegisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneFinishEvent, OnCutsceneFinished);
        EventManager.RegisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<string>(TaskInfo.NewTaskEvent, NewTaskComming);
        EventManager.UnregisterEvent<Cutscene, CutsceneStartType>(CutsceneManager.CutsceneFinishEvent, OnCutsceneFinished);
        EventManager.UnregisterEvent<VuzEnvStatus>(VuzEnvController.StatusUpdateEvent, OnVuzEnvStatusChanged);
    }

    void NewTaskComming(string task)
    {
        // MapUITask.Show clears this again, and OnUpdate then drops the signs, as the player has
        // seen the tasks themselves.
        User.NewTaskAvailable = true;
        _neadToShowTaskIds.Enqueue(task);
    }

    void OnCutsceneFinished(Cutscene scene, CutsceneStartType type)
    {
        // Only the end of a task's scene starts a round; ids that came in before it have waited in
        // the queue.
        if (type == CutsceneStartType.Task) (_pleaseShow, _waitBeforeShow) = (_neadToShowTaskIds.Count > 0, DEFAULT_WAIT_TIME);
    }

    void OnVuzEnvStatusChanged(VuzEnvStatus status)
    {
        if (status is VuzEnvStatus.Editer or VuzEnvStatus.Task) HideAll();
    }

    protected override void OnUpdate()
    {
        // Backwards, because RemoveAt shifts what follows. It stands before the check of
        // _pleaseShow, so that signs return to the pool after HideAll too.
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i].IsGone)
            {
                _free.Add(_shown[i]);
                _shown.RemoveAt(i);
            }
        if (!_pleaseShow) return;
        // A disturbance while signs are seen drops the rest of the queue; before the first sign it
        // only starts the wait again, and nothing is lost.
        if (!User.NewTaskAvailable || IsDisturbed && _shown.Count > 0) HideAll();
        else if (IsDisturbed) _waitBeforeShow = DEFAULT_WAIT_TIME;
        else if ((_waitBeforeShow -= Clock.Delta) <= 0) ShowNext();
    }

    /// <summary>The next one comes when the one before it has arrived, and there is room.</summary>
    void ShowNext()
    {
        if (_neadToShowTaskIds.Count == 0) _pleaseShow = _shown.Count > 0;
        else if (_shown.Count == 0 || _shown[0].IsStill)
        {
            if (_free.Count == 0)
            {
                // The oldest makes room at once, but is free only after it has slid out. Until
                // then the id stays in the queue and later frames try again.
                _shown[^1].Leave(0);
                return;
            }
            // Before the new one is inserted, or it would move down as well and leave the top
            // place empty.
            foreach (var item in _shown) item.MoveDown();
            var next = _free[^1];
            _free.Remove(next);
            _shown.Insert(0, next);
            next.Show(_neadToShowTaskIds.Dequeue());
            SoundManager.RewardSettles();
        }
    }

    /// <summary>All go, the oldest first.</summary>
    public void HideAll()
    {
        _pleaseShow = false;
        _neadToShowTaskIds.Clear();
        // Of three signs the oldest leaves after 0.07 seconds, the next after 0.14 and the newest
        // after 0.21.
        for (var i = _shown.Count - 1; i >= 0; i--) _shown[i].Leave((_shown.Count - i) * HideSpacing);
    }

    public void OpenTasks()
    {
        // The signs go in any case, but the map changes to the tasks only from its normal state
        // and when nothing disturbs.
        HideAll();
        if (!IsDisturbed && VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal } map) map.Status = VuzEnvStatus.Task;
    }
}
