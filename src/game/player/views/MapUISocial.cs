/*
 * Lists the player's friends in an endless grid and shows the visit counts when the panel comes
 * in. Show fills both and then slides in; while it is open, the friend list event fills the grid
 * again. The grid holds only a count and asks for Friends[index] whenever a view scrolls in, so
 * ListFriends has to run after each change of the list. MapUISocialItem draws a single friend and
 * calls back into DeleteFriend.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>The neighbours, side by side, and how many visitors the player has had.</summary>
public sealed class MapUISocial : MapUISlide
{
    [Authored] EndlessGrid _grid;
    [Authored] CanvasGroupFade _visitors;
    [Authored] Text _visitCount, _newVisitCount;
    [Authored] SceneObject _newVisits, _noFriends;

    static List<FriendModel>? _fakeFriends;

    /// <summary>
    /// The list is static and would otherwise outlive the game that a reset ends, along with the
    /// user its friends were made with.
    /// </summary>
    static MapUISocial() => Runner.Resetting += static () => _fakeFriends = null;

    static UserModel User => GameManager.Instance!.User!;
    /// <summary>
    /// Fake friends take the place of the real ones entirely, even when there are 0 of them, which
    /// shows the empty state.
    /// </summary>
    static IReadOnlyList<FriendModel> Friends => _fakeFriends ?? User.sortedFriend;

    /// <summary>For the makers: shows friends who don't exist; a negative count ends that.</summary>
    public static void SetFakeFriendsCount(int count) => _fakeFriends = count < 0 ? null :
    [
        .. Enumerable.Range(1, count).Select(static i => new FriendModel(User)
        {
            MaxLevel = Rng.Range(0, 2000), Name = "CheatUser_" + i.ToString(CultureInfo.InvariantCulture), AvatarId = UserModel.RandomAvatar(),
        }),
    ];

    protected override void OnCreate()
    {
        base.OnCreate();
        // Must be set before the first SetCount, which fills the visible views through it at once.
        _grid.Show = (view, index) => view.Get<MapUISocialItem>()!.Show(this, Friends[index]);
        EventManager.RegisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, OnFriendsChanged);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent<UserModel>(UserModel.FRIEND_LIST_CHANGE_EVENT, OnFriendsChanged);
    }

    void OnFriendsChanged(UserModel user)
    {
        // The event carries the user whose list changed, and only the player's own matters here.
        // An inactive panel can skip it, as Show lists the friends anew.
        if (user.CurrUser && Object.Active) ListFriends();
    }

    void ListFriends()
    {
        // Also needed when the count is the same: SetCount fills all visible views again, which
        // brings in a new order or other friends.
        _grid.SetCount(Friends.Count);
        _noFriends.SetActive(Friends.Count == 0);
    }

    // ---- coming and going

    public override void Show()
    {
        base.Show();
        // During a visit only the base part of Show has run: nothing is listed or slid in, and the
        // new visits are not reset.
        if (VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Visit }) return;
        ListFriends();
        ShowVisitors();
        _visitors.FadeInAnim(null);
        SlideIn();
    }

    void ShowVisitors()
    {
        var user = User;
        _visitCount.Content = StringUtil.FormatNum(user.currentVisitCount);
        _newVisits.SetActive(user.NewVisitCount > 0);
        _newVisitCount.Content = "+" + StringUtil.FormatNum(user.NewVisitCount);
        // Comes last, because NewVisitCount has to be read for the mark and its text before the
        // reset.
        user.ResetlastVisitCount();
    }

    public override void Hide(float delay, VuzEnvStatus status, string cutscene, CutsceneStartType type)
    {
        if (Object.Active) _visitors.FadeOutAnim(null);
        base.Hide(delay, status, cutscene, type);
    }

    /// <summary>To somebody whom the player doesn't know yet.</summary>
    public void OnStrollClick()
    {
        if (IsActive) VuzEnvController.current.Alive()?.StartVisit("");
    }

    /// <summary>Friends from the social network can only be left there.</summary>
    public void DeleteFriend(FriendModel friend)
    {
        // Nothing is removed for such a friend, neither mail nor entry.
        if (friend.IsFbFriend) return;
        MailManager.current.DelFriendsMail(friend.Id);
        User.DeleteFriend(friend);
    }
}
