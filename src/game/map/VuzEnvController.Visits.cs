using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>How the player knows whom he visits: made up just now, met by chance, or a friend.</summary>
public enum VisitFriendType { LocalRandom, ServerRandom, DefaultFriend, FacebookFriend }

// Visits: the map shows somebody else's house.
public sealed partial class VuzEnvController
{
    /// <summary>Nothing of the player's own is counted there.</summary>
    static readonly UserInfoParams VisitCounters = new();

    /// <summary>Whose house is shown.</summary>
    UserModel? _visitUserModel;
    bool _isAnswered, _isOver;

    public bool IsVisitAction { get; private set; }

    /// <summary>The player who is or was visited last; empty for one whom the game made up.</summary>
    public string visitId { get; private set; } = "";
    public string VisitFbId { get; private set; } = "";
    public string VisitFbName { get; private set; } = "";
    public int VisitAvatarId => _visitUserModel?.avataId ?? 0;
    public VisitFriendType VisitFriendType { get; private set; }

    /// <summary>For a lesson: the next house is made up, round this look.</summary>
    public string fakeSkinKey { get; set; } = "";

    /// <summary>Where the player is after the visit; none: where he was before.</summary>
    public VuzEnvStatus VisitBackStatus { get; set; }

    /// <summary>Nobody in particular: whoever is met.</summary>
    public void StartVisit(string id)
    {
        if (IsVisitAction || id != "" && !NetworkStatus.IsConnectivityWithFailedNotice) return;
        (IsVisitAction, _isAnswered, _isOver, visitId) = (true, false, false, id);
        // Whoever goes to a friend meets the friend.
        if (id != "") fakeSkinKey = "";
        StartRoutine(Visit());
    }

    public void FinishedVisit() => _isOver = true;

    IEnumerator Visit()
    {
        GameServerHelper.Instance!.CurrUserVisit(visitId);
        yield return CloseScreen();
        while (!_isAnswered) yield return null;
        if (_visitUserModel is { } host)
        {
            EnterHouse(host);
            while (!_isOver) yield return null;
            yield return CloseScreen();
            ReturnHome();
        }
        else LoadingTips.Instance!.Hide(static () => PopupPanelManager.Current?.ShowNetworkDisconnectivityBox());
        (IsVisitAction, _visitUserModel, fakeSkinKey, VisitBackStatus) = (false, null, "", VuzEnvStatus.None);
        GameManager.Instance!.SaveData();
    }

    static IEnumerator CloseScreen()
    {
        var closed = false;
        LoadingTips.Instance!.Show(false, () => closed = true, LoadingAnimType.LoadingAnim);
        while (!closed) yield return null;
    }

    /// <summary>An answer that can't be read is none. Then nobody opens, unless it doesn't matter who.</summary>
    void OnVisitInitEnd(WqJSONObject? answer)
    {
        if (!IsVisitAction || _isAnswered) return;
        _isAnswered = true;
        try
        {
            if (answer == null && visitId != "") return;
            visitId = fakeSkinKey == "" ? answer?.GetString("vid", "") ?? "" : "";
            if (visitId != "") ReadHost(answer!);
            else
            {
                (_visitUserModel, VisitFriendType) = (Player!.GenerateVisit(Player, fakeSkinKey), VisitFriendType.LocalRandom);
                (VisitFbId, VisitFbName) = ("", "");
            }
        }
        catch (Exception e) { Log.Error("The house of a neighbour can't be read", e); }
    }

    void ReadHost(WqJSONObject answer)
    {
        var host = UserModel.Create(false, answer, UserDataDeserializeType.Local);
        (VisitFbId, VisitFbName) = (answer.GetString("vfbId", ""), answer.GetString("vfbName", ""));
        host.UpdateNoticeSkin(Player!);
        VisitFriendType = Player!.GetFriendModel(visitId) switch
        {
            null => VisitFriendType.ServerRandom,
            { IsFbFriend: false } => VisitFriendType.DefaultFriend,
            _ => VisitFriendType.FacebookFriend,
        };
        _visitUserModel = host;
    }

    void EnterHouse(UserModel host)
    {
        Tracker.Track("visitFriends", VisitFriendType, fakeSkinKey != "");
        _mapManager!.User = host;
        Status = VuzEnvStatus.Visit;
        UserInfo.Current.Alive()?.Show(VisitCounters);
        LoadingTips.Instance!.Hide(null);
        SoundManager.PlaySocialBGM();
        if (fakeSkinKey == "") _mapManager.ViewEntrance();
    }

    void ReturnHome()
    {
        _mapManager!.User = null;
        Status = VisitBackStatus != VuzEnvStatus.None ? VisitBackStatus : LastStatus;
        UserInfo.Current.Alive()?.Hide(VisitCounters);
        mapCamera.SetOrthographicSizeToDefault();
        if (fakeSkinKey == "") _mapManager.ViewEntrance();
        LoadingTips.Instance!.Hide(null);
        SoundManager.PlayMapBGM(Player!.CurrentMap);
    }
}
