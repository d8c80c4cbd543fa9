namespace Brisklume;

/// <summary>Shows what so many wins in a row bring.</summary>
public sealed class LuckyStreakActivityMainUI : ActivityBox
{
    /// <summary>The horse says how it stands.</summary>
    public UITextLanguage chatBubbleLabel;

    /// <summary>For each number of wins, and round that which the player has reached.</summary>
    public SceneObject[] streakGifts = [];
    public SceneObject highlight;

    protected override ActivityType Type => ActivityType.DailyEvent_LuckyStreak;
    protected override ShowStartBoxReason StartReason => ShowStartBoxReason.fromLuckyStreakActivity;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        var streak = Events.GetUserModel<LuckyStreakActivityUserModel>(Type)?.streakCount ?? 0;
        chatBubbleLabel.langKeyTail = streak switch { <= 0 => "A", 1 => "B", _ => "B_Plural" };
        chatBubbleLabel.arg = $"{streak}";
        chatBubbleLabel.Refresh();
        highlight.SetActive(streak > 0);
        if (streak > 0) highlight.SetParent(streakGifts[Math.Min(streak, streakGifts.Length) - 1], keepWorld: false);
        highlight.SiblingIndex = 0;
    }

    protected override void Track(TrackPanelActionType action) => Tracker.Track("LSPanel", action, OpenedBy, EventId);
    protected override void Hide() => PopupPanelManager.Current?.HideLuckyStreakActivityMainUI(this);
}
