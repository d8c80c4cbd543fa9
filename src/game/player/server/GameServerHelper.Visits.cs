using WqKit;
using static Brisklume.GameServerRequestCmd;

namespace Brisklume;

/// <summary>Visits on other players' islands, and what visitors do on the player's.</summary>
public sealed partial class GameServerHelper
{
    /// <summary>A visit may begin. It comes with the server's answer, or without one when that took too long.</summary>
    public const string VisitFinishedEvent = "GameServerHelperVisitFinishedEvent";

    const float VisitPatience = 7;

    float _waitServerVisitDataTimeLeft;

    public bool IsCurrUserVisiting => _waitServerVisitDataTimeLeft > 0;

    /// <summary>Asks for a player's island. Nothing happens while another visit is awaited.</summary>
    public void CurrUserVisit(string id)
    {
        if (IsCurrUserVisiting) return;
        _waitServerVisitDataTimeLeft = VisitPatience;
        Ask(visit, CurrUserMessage(("vid", id)), (_, _, answer) => CurrUserVisitFinished(answer));
    }

    void WaitForVisit()
    {
        if (!IsCurrUserVisiting) return;
        if (_waitServerVisitDataTimeLeft > Clock.UnscaledDelta) _waitServerVisitDataTimeLeft -= Clock.UnscaledDelta;
        else CurrUserVisitFinished(null);
    }

    public void CurrUserVisitFinished(WqJSONObject? answer)
    {
        if (!IsCurrUserVisiting) return;
        _waitServerVisitDataTimeLeft = 0;
        if (User is { } user) ScientificRevenueManager.SendKVPMsg(ScientificRevenueManager.KV_VISITCOUNT, ++user.visitOtherCount);
        EventManager.ExecuteEvent(VisitFinishedEvent, answer);
    }

    /// <summary>How often the player was visited.</summary>
    public void GetVisitCount() => Ask(getVisits, CurrUserMessage(), static (code, _, answer) =>
    {
        if (code != 0 || answer == null || User is not { } user) return;
        var before = user.currentVisitCount;
        user.currentVisitCount = answer.GetInt("visits", before);
        if (user.currentVisitCount != before) Tracker.Track("visitCounts", user.currentVisitCount);
        VexaSocial.Instance?.TryVisitorAchievement(user.currentVisitCount);
    });

    /// <summary>Taps the wishing tree of the player who is being visited.</summary>
    public void TapWishingTree() => Tell(tapTree, CurrUserMessage(("vid", VuzEnvController.current.Alive()?.visitId ?? "")));

    /// <summary>How often visitors have tapped the tree of the present map.</summary>
    public void GetVisitInfo()
    {
        var tree = WishingTreeModel.GetCurrentTreeType();
        if (tree == WishingTreeModel.WishTreeType.InVaild || !WishingTreeModel.IsUnlock(tree)) return;
        Ask(getVisitsInfo, CurrUserMessage(("type", (int)tree)), static (code, _, answer) =>
        {
            if (code == 0 && answer != null) User?.GetDataModel<WishingTreeModel>()?.GetVisitsInfoResult(answer);
        });
    }
}
