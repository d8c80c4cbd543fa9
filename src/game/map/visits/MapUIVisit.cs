/*
 * Runs the screen of a visit from Show to Hide: it fills in the neighbour's name and picture, then
 * turns each FoundUnlockSkinEvent into a card that stays a while and flies off. The cards are
 * clones of unlockItem, kept in _finds and used again; _current and _timeLeft tell OnUpdate which
 * one leaves, and when. The way home starts in OnBackClick, which CanEscape calls too.
 */
using WqKit;

namespace Brisklume;

/// <summary>While the player is in a neighbour's house: whose it is, what he has found there, and the way home.</summary>
public sealed class MapUIVisit : MapUIBase, IEscape
{
    /// <summary>Raised with a thing whose look the player takes home, and with whether the signs on the map are to be seen.</summary>
    public const string FoundUnlockSkinEvent = "MapUIVisitFoundUnlockSkinEvent", ActiveUpdateEvent = "MapUIVisitActiveUpdateEvent";

    /// <summary>Seconds for which a find is shown, and in which it flies away.</summary>
    const float StayTime = 2, HideTime = 0.5f;
    const float HideDistance = 450;
    /// <summary>
    /// Must stay above one, so that the card used again is never the one that has just begun to fly
    /// away.
    /// </summary>
    const int MostFinds = 4;

    public Text userName;
    public HeadIcon userIcon;
    public SceneObject addFriendButton;
    public UIElementEffect host, backButton;

    /// <summary>The others are copies of it.</summary>
    public MapVisitUnlockSkinItem unlockItem;

    /// <summary>The oldest first.</summary>
    readonly List<MapVisitUnlockSkinItem> _finds = [];
    MapVisitUnlockSkinItem? _current;
    float _timeLeft;

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Tag = EscapeTraverse.Tag;
        EventManager.RegisterEvent<string>(FoundUnlockSkinEvent, FoundUnlockSkin);
    }

    protected override void OnDestroy()
    {
        EventManager.UnregisterEvent<string>(FoundUnlockSkinEvent, FoundUnlockSkin);
        base.OnDestroy();
    }

    public override void Show()
    {
        base.Show();
        unlockItem.Object.SetActive(false);
        ClearFinds();
        var (map, neighbour) = (VuzEnvController.current!, MapManager.Current!.User!);
        // Whom the game made up is gone after the visit.
        addFriendButton.SetActive(map.VisitFriendType == VisitFriendType.ServerRandom);
        userName.Content = map.VisitFbName != "" ? map.VisitFbName : neighbour.PlayerName;
        userIcon.SetFaceBookId(map.VisitFbId, map.VisitAvatarId);
        host.ShowAnim();
        backButton.ShowAnim();
        EventManager.ExecuteEvent(ActiveUpdateEvent, true);
    }

    public override void Hide(float delay, VuzEnvStatus status, string cutscene, CutsceneStartType type)
    {
        base.Hide(delay, status, cutscene, type);
        ClearFinds();
    }

    void ClearFinds()
    {
        foreach (var find in _finds) find.Object.Destroy();
        _finds.Clear();
        // Otherwise OnUpdate would later call HideFind on a destroyed card.
        _current = null;
    }

    // ---- looks to take home

    void FoundUnlockSkin(string slot)
    {
        // Takes the look that the neighbour has in this slot now. Leaving here also unlocks
        // nothing for the player, since find.Show does that.
        if (!IsActive || SkinConfig.Current.GetItem(slot, MapManager.Current!.User!.GetSkinStatus(slot).CurrSkin) is not { } skin) return;
        if (_current != null) HideFind(_current);
        // The first four finds each get a new clone. The fifth takes the oldest, _finds[0], and
        // Remove and Add move it to the end, which keeps the list in order of age.
        var find = _finds.Count < MostFinds ? unlockItem.Object.Clone(unlockItem.Object.Parent).Get<MapVisitUnlockSkinItem>()! : _finds[0];
        _finds.Remove(find);
        // A card used again may still be flying, and the end of its flight would switch it off
        // under the new look. The flight also leaves it higher and at half size, hence the reset
        // below.
        find.StopAllActions();
        (find.Object.Position, find.Object.LocalScale) = (unlockItem.Object.Position, unlockItem.Object.LocalScale);
        find.Object.SetActive(true);
        find.Show(skin);
        _finds.Add(find);
        (_current, _timeLeft) = (find, StayTime);
    }

    protected override void OnUpdate()
    {
        if (_current == null || (_timeLeft -= Clock.Delta) > 0) return;
        HideFind(_current);
        _current = null;
    }

    static void HideFind(MapVisitUnlockSkinItem find)
    {
        find.StopAllActions();
        find.Object.RunAction(new WqSequence(
            new WqSpawn(new WqMoveTo(HideTime, find.Object.LocalPosition + new Vector3(0, HideDistance, 0)), new WqScaleTo(HideTime, 0.5f, 0.5f, 1)),
            new WqCallFunc(() => find.Object.SetActive(false))));
    }

    // ---- buttons

    public void OnBackClick()
    {
        SoundManager.ButtonOff();
        EventManager.ExecuteEvent(ActiveUpdateEvent, false);
        VuzEnvController.current!.FinishedVisit();
    }

    public void OnAddClick()
    {
        Tracker.Track("addFriends", "RandomVisitAddButton", SocialAction.Send);
        GameServerHelper.Instance.Alive()?.RequestFriend(VuzEnvController.current!.visitId);
        addFriendButton.SetActive(false);
        PromptInfo.Current?.ShowPrompt(LangConfig.Current.GetLangByKey("AddFriendSendedToast"), 1.5f);
    }

    /// <summary>
    /// More than a question: when it returns true, the way home has already begun. During a
    /// tutorial it does nothing.
    /// </summary>
    public bool CanEscape()
    {
        if (TutorManager.isTutorAct) return false;
        OnBackClick();
        return true;
    }
}
