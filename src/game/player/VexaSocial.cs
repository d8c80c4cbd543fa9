using WqKit;

namespace Brisklume;

/// <summary>Signs the player in with the platform's games service, and earns achievements there.</summary>
public sealed class VexaSocial : Singleton<VexaSocial>
{
    /// <summary>The achievements that come from what happens in the game. Others come from tasks.</summary>
    const string FirstEditor = "brisk_first_editor", VisitedSkin = "brisk_visited_skin", TwoPinwheels = "brisk_two_pinwheel",
        SevenChests = "brisk_seven_chests", ManyVisitors = "brisk_100_visitors";

    const string AutoLoginKey = "VexaSocialAutoLogin";

    /// <summary>The thing of which a look is to be taken home. No gift may bring one, or nothing would be left to be found.</summary>
    [RowOf("SkinConfig")] public const string SkinToVisit = "Sofa";

    const int LastChest = 6, VisitorsNeeded = 100;

    readonly HashSet<string> _completedAchievementIds = [];
    string _configName = "";
    bool _isCompletedAchievementing, _hasAnswered;

    public IGamesService Service { get; set; } = new LocalGamesService();

    public static IEnumerable<string> EventAchievementIds => [FirstEditor, VisitedSkin, TwoPinwheels, SevenChests, ManyVisitors];

    /// <summary>Whether to sign in at the start: not after the player has signed out.</summary>
    public static bool AutoLogin
    {
        get => Prefs.Get(AutoLoginKey, 0) == 0;
        set
        {
            if (value == AutoLogin) return;
            Prefs.Set(AutoLoginKey, value ? 0 : 1);
            Prefs.Save();
        }
    }

    public bool Activeable => _configName != "";

    public void Init()
    {
        _configName = AchievementEnums.fileNames[0];
        AchievementConfig.Current.Init(_configName);
        if (AutoLogin) Authenticate(static (_, _) => { });
        AchievementConfig.Current.TryGotAchievementIds();
    }

    public void Authenticate(Action<bool, string> result)
    {
        if (!Activeable) return;
        Service.SignIn((succeeded, message) =>
        {
            _hasAnswered = true;
            result(succeeded, message);
        });
    }

    protected override void OnPause(bool paused) => KeepAutoLogin();
    protected override void OnQuit() => KeepAutoLogin();

    /// <summary>Whoever leaves before the service has answered has not signed out.</summary>
    void KeepAutoLogin()
    {
        if (_hasAnswered) AutoLogin = Service.IsSignedIn;
    }

    // ---- achievements

    public bool HasCompletedAchievementId(string id) => _completedAchievementIds.Contains(id);

    public void AddCompletedAchievementId(string id)
    {
        if (id != "" && _completedAchievementIds.Add(id)) CompleteAchievements();
    }

    /// <summary>Brings the service and the game to one mind about what the player has.</summary>
    public void CompleteAchievements()
    {
        if (!Service.IsSignedIn || _isCompletedAchievementing) return;
        _isCompletedAchievementing = true;
        Service.LoadAchievements(achievements =>
        {
            _isCompletedAchievementing = false;
            foreach (var (id, completed) in achievements)
                if (completed) _completedAchievementIds.Add(id);
                else if (_completedAchievementIds.Contains(id)) Service.CompleteAchievement(id);
        });
    }

    public void ShowAchievementsUI()
    {
        if (Service.IsSignedIn) Service.ShowAchievements();
        else
            Authenticate((succeeded, _) =>
            {
                if (succeeded) Service.ShowAchievements();
            });
    }

    /// <summary>The player chose the look of a thing.</summary>
    public void TryGotFirstEditerAchievement() => AddCompletedAchievementId(FirstEditor);

    /// <summary>A visit has opened a look.</summary>
    public void TryGotVisitUnlockSkinAchievement(string skinId)
    {
        if (skinId == SkinToVisit) AddCompletedAchievementId(VisitedSkin);
    }

    /// <summary>What its group doesn't offer the player has brought from a visit, if only in an earlier run.</summary>
    public void CheckVisitedSkin(UserModel user)
    {
        var offered = user.GetSkinGroupStatus(SkinConfig.Current.GetGroupIdBySkinId(SkinToVisit))?.UnlockSkins;
        if (user.GetUnlockSkins(SkinToVisit).Exists(skin => offered?.Contains(skin.index) == false)) AddCompletedAchievementId(VisitedSkin);
    }

    /// <summary>Two colour bombs met.</summary>
    public void TryGotSwitchColorAndColorAchievement() => AddCompletedAchievementId(TwoPinwheels);

    /// <summary>A daily chest was opened, counted from 0.</summary>
    public void TryDailyBoundsIndexAchievement(int index)
    {
        if (index >= LastChest) AddCompletedAchievementId(SevenChests);
    }

    public void TryVisitorAchievement(int visits)
    {
        if (visits >= VisitorsNeeded) AddCompletedAchievementId(ManyVisitors);
    }
}
