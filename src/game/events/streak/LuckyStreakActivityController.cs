namespace Brisklume;

/// <summary>A horse counts how many levels the player wins in a row. The more they are, the more special pieces lie on the board from the start.</summary>
public sealed class LuckyStreakActivityController : MapActivityController
{
    public const int MAX_STREAK_COUNT = 6;

    const string Art = "Events/", GRADE_ICON_TEMPLETE = Art + "streak_{0}";

    /// <summary>How many of each kind, by the levels won in a row.</summary>
    static readonly (int Square, int Line, int ColorBomb)[] Tiers = [(0, 0, 0), (1, 0, 0), (1, 1, 0), (1, 1, 1), (2, 1, 1), (2, 2, 1), (2, 2, 2)];

    readonly LuckyStreakActivityUserModel _userModel = new();

    /// <summary>Below 0 until the first level of this run.</summary>
    int _streakCountBeforeLevel = -1;

    protected override string SceneFile => "DailyEventLuckyStreak";
    protected override string OpeningScene => "E_LuckyStreak_Intro";
    protected override string ClosingScene => "E_LuckyStreak_End";
    protected override string ThingName => "Carriage";

    public override ActivityType GetActivityType() => ActivityType.DailyEvent_LuckyStreak;
    public override LuckyStreakActivityUserModel GetUserModel() => _userModel;
    public override string LvBtnPicture => _userModel.streakCount > 0 ? GradeIcon(_userModel.streakCount) : "";

    protected override void ShowMainBox(bool automatic) => PopupPanelManager.Current?.ShowLuckyStreakActivityMainUI(automatic ? "0" : "1");
    protected override void ShowBoxOfThing() => PopupPanelManager.Current?.ShowLuckyStreakActivityMainUI("2");

    protected override void Start()
    {
        base.Start();
        Tracker.Track("openLS", Id);
    }

    public static string GradeIcon(int streak) => string.Format(GRADE_ICON_TEMPLETE, Math.Clamp(streak, 1, MAX_STREAK_COUNT));

    /// <summary>The special pieces that so many wins in a row bring.</summary>
    public static IEnumerable<(AutoStartPropType Type, int Count)> AwardsOf(int streak)
    {
        var (square, line, color) = Tiers[Math.Clamp(streak, 0, MAX_STREAK_COUNT)];
        return new[] { (AutoStartPropType.Square, square), (AutoStartPropType.Line, line), (AutoStartPropType.ColorBomb, color) }.Where(static award => award.Item2 > 0);
    }

    /// <param name="playingLevel">As it was before the level that is being played.</param>
    public int GetStreakCount(bool playingLevel) => playingLevel ? _streakCountBeforeLevel : _userModel.streakCount;

    public IEnumerable<(AutoStartPropType Type, int Count)> GetAwards(bool playingLevel) => AwardsOf(GetStreakCount(playingLevel));

    public override bool GetIsShowAwardsInLevel() => IsRunning && CountsLevel && _streakCountBeforeLevel > 0;

    public override bool ShowQuitPrompt(QuitSource source)
    {
        if (!GetIsShowAwardsInLevel()) return false;
        PopupPanelManager.Current?.ShowLuckyStreakPomptAddFive();
        return true;
    }

    public override void OnLevelStart()
    {
        base.OnLevelStart();
        if (!CountsLevel) return;
        _userModel.lastStreakCount = _streakCountBeforeLevel = _userModel.streakCount;
        _userModel.streakCount = 0;
        if (_streakCountBeforeLevel > 0) Tracker.Track("gotLSRewards", Math.Min(_streakCountBeforeLevel, MAX_STREAK_COUNT), Id);
        Changed();
    }

    public override void OnLevelWin()
    {
        if (CountsLevel) _userModel.streakCount = _streakCountBeforeLevel + 1;
    }

    /// <summary>Whoever leaves a level is warned that the row ends. Nobody can warn him who closes the game, so then it costs nothing before his first move.</summary>
    public override void OnPrepareQuitGame()
    {
        if (!CountsLevel || GameManager.Instance is not { IsLevelUntouched: true }) return;
        _userModel.streakCount = _streakCountBeforeLevel;
        Changed();
    }

    public override void CheckNoBlockMapSceneAutoShow(MapType map)
    {
        if (ActivityEntry.Of(GetActivityType()) is LuckyStreakActivityEntry entry) entry.ShowStreakCount(_userModel.lastStreakCount, _userModel.streakCount);
        _userModel.lastStreakCount = _userModel.streakCount;
    }
}
