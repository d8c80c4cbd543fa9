using WqKit;

namespace Brisklume;

/// <summary>A large door with a padlock for each key that it still needs. Behind it is light.</summary>
public sealed class ElementDoor : Element
{
    const float LockTime = 1.1f, OpenTime = 1.233f, ShowTime = 0.6f, EndTime = 0.333f, EffectTime = 2.5f,
        CLICK_GAP_TIME = 0.04f, SHAKE_GAP_TIME = 0.04f;

    /// <summary>The last ones open first.</summary>
    public Skeleton[] doorLock = [];

    /// <summary>Those that are closed, and those of them that no key flies to yet.</summary>
    readonly List<Skeleton> _closed = [], _free = [];

    Skeleton? _next;
    int _collectIndex;
    bool _carried;

    protected override void InitView()
    {
        base.InitView();
        (_next, _collectIndex, _carried) = (null, -1, false);
        _closed.Clear();
        for (var i = 0; i < doorLock.Length; i++)
        {
            doorLock[i].Object.SetActive(IsHung(i));
            doorLock[i].Play("still", true);
            if (IsHung(i)) _closed.Add(doorLock[i]);
        }
        _free.Clear();
        _free.AddRange(_closed);
    }

    /// <summary>They hang in pairs, and an odd one in the middle.</summary>
    bool IsHung(int place)
    {
        const int middle = 2;
        return place == middle ? model.hp % 2 == 1 : (place < middle ? place : place - 1) < model.hp / 2 * 2;
    }

    // ---- keys

    /// <summary>Another key is on its way: the padlock that it is meant for.</summary>
    public Skeleton? Expect()
    {
        var padlock = _free.LastOrDefault();
        if (padlock != null) _free.Remove(padlock);
        return padlock;
    }

    /// <summary>The next hit comes from this one's key.</summary>
    public void Unlock(Skeleton? padlock) => _next = padlock;

    public override void OnHPChange()
    {
        if (model.hp >= model.lastHp) return;
        var opened = _next != null && _closed.Contains(_next) ? _next : _closed.LastOrDefault();
        _next = null;
        if (opened != null) Drop(opened);
        if (element!.isDead) Open();
        else ShakeLocks();
    }

    void Drop(Skeleton padlock)
    {
        _closed.Remove(padlock);
        _free.Remove(padlock);
        SoundManager.PlaySoundDoorAndKey(SoundManager.DoorAndKeySoundType.ClearLock, 0);
        padlock.Play("eliminate");
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Door/lock_open", new Vector3(0, 0, -0.1f), parent: padlock.Object);
        After(LockTime, () => padlock.Object.SetActive(false));
    }

    /// <summary>The door jolts, and what still holds it rattles, from the last one on.</summary>
    void ShakeLocks()
    {
        ShowAnim("break2_5", setUpPose: false);
        Ripple(_closed.AsEnumerable().Reverse(), "shake", SHAKE_GAP_TIME);
    }

    void Ripple(IEnumerable<Skeleton> padlocks, string animation, float gap)
    {
        var delay = 0f;
        foreach (var padlock in padlocks)
            After(delay += gap, () =>
            {
                if (!_closed.Contains(padlock)) return;
                padlock.Play(animation);
                padlock.Queue("still", loop: true);
            });
    }

    public override void OnClick()
    {
        if (element!.isDead) return;
        ShowAnim("click");
        Ripple(_closed, "click", CLICK_GAP_TIME);
    }

    // ---- its end

    void Open()
    {
        while (_closed.Count > 0) Drop(_closed[^1]);
        SoundManager.PlaySoundDoorAndKey(SoundManager.DoorAndKeySoundType.OpenDoor, 0.5f);
        Board?.SetBetweenItemTopAndEffect(Object);
        ShowEffect("Effects/Particle/Door/door_break_1");
        ShowAnim("break_1");
        After(OpenTime, _collectIndex < 0 ? Vanish : ShowForCollect);
    }

    void ShowEffect(string path) => EffectController.current?.ShowEffectAndDestroy(path, new Vector3(col + 0.5f, row + 0.5f, 0), duration: EffectTime);

    void Vanish()
    {
        ShowEffect("Effects/Particle/Door/door_eliminate");
        ShowAnim("eliminate", setUpPose: false);
        RemoveAfter(EndTime);
    }

    /// <summary>It counts when it arrives, and not before it is open.</summary>
    public override bool ShowCollectAnim(int index)
    {
        if (index < 0) return false;
        (_collectIndex, _carried) = (index, LevelController.current?.level?.targets[index].Carry() == true);
        return true;
    }

    void ShowForCollect()
    {
        ShowAnim("show", setUpPose: false);
        After(ShowTime, () =>
        {
            Board?.RemoveFromMap(this);
            OnRecycled();
            Object.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
            SetOut(Object, _collectIndex, EffectController.CURVE_DOOR_FLY, Trail, _carried);
        });
    }
}
