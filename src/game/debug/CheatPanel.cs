using System.Globalization;

namespace Brisklume;

/// <summary>
/// The makers' panel: whatever state, level or scene they need is one press away. What each of its labels does is one row of the tables in the files
/// beside this one; those of the present scene are shown, and sought as one types.
/// </summary>
public sealed partial class CheatPanel : PopupPanel
{
    /// <summary>All labels, those that are always there first. Made when a maker opens the panel: players would wait for them, too, since the game asks this type for its switches.</summary>
    public static IReadOnlyList<CheatLabel> Labels => _labels ??=
        [.. new[] { SystemLabels, LevelLabels, PlayerLabels, EventLabels, CheckLabels, TrialLabels }.SelectMany(static labels => labels).OrderByDescending(static label => label.Pages == CheatPages.All)];

    static CheatLabel[]? _labels;

    /// <summary>The first button; the others are copies of it.</summary>
    public Button _cheatButton;

    /// <summary>What the labels read, and what is sought among them.</summary>
    public InputField _inputField, search;

    public Text _userId, _groupId, _seedId, gameServerUrl, levelInfoText, commonText;
    public ScrollView list;

    readonly List<(CheatLabel Label, SceneObject Button)> _buttons = [];

    static CheatPanel() => Runner.Resetting += static () =>
    {
        (diyGameServerURL, comboAnim, wishingTapsCount) = ("", "", -1);
        cheatMove = changeSkinPlayAnim = _dailyBonusAlwaysOpen = false;
        (_serverTime, _userTime, LevelController.diffCtrler.debugSeed) = (default, default, -1);
    };

    static GameManager Game => GameManager.Instance!;
    static UserModel User => Game.User!;

    static CheatPages Page => Game.isLevelScene ? CheatPages.Level : Game.isMapScene ? CheatPages.Map : CheatPages.Launch;

    protected override void OnCreate()
    {
        base.OnCreate();
        search.Changed += _ => Seek();
        StartTime();
    }

    public override PopupEffectType GetEffectTypeByWayType(PopupPanelWayType way) => PopupEffectType.NONE;

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        ShowTrials(false);
        Tracker.Track("damnit");
        Describe();
        ShowContent();
        search.Activate();
    }

    protected override void OnDestroy()
    {
        _server?.Stop();
        ShowTrials(true);
        base.OnDestroy();
    }

    public override bool CanEscape() => EscapeBy(OnClose);

    public void OnClose()
    {
        if (!IsHiding) PopupPanelManager.Current!.HideCheatBox(this);
    }

    // ---- the labels

    void ShowContent()
    {
        foreach (var label in Labels.Where(static label => (label.Pages & Page) != 0))
            _buttons.Add((label, MakersView.AddButton(_cheatButton, label.Text, () => OnButtonClick(label))));
    }

    void Seek()
    {
        foreach (var (label, button) in _buttons) button.SetActive(label.Name.Contains(search.Value.Trim(), StringComparison.OrdinalIgnoreCase));
        list.Position = new(0, 1);
    }

    void OnButtonClick(CheatLabel label)
    {
        var answer = label.Press(_inputField.Value);
        if (this.Alive() == null) return;
        commonText.Content = $"{label.Name}: {answer ?? "done"}";
        Describe();
    }

    public static CheatPanel? Panel => UIManager.Instance?.GetHolderByType(UIHolderType.Box)?.GetInChildren<CheatPanel>();

    /// <summary>For labels after which the game has to be seen.</summary>
    static void Close() => Panel?.OnClose();

    /// <summary>For labels that need a whole number.</summary>
    static Func<string, string?> Number(Func<int, string?> press) =>
        text => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? press(number) : "write a whole number into the field first";

    static Func<string, string?> Number(Action<int> press) => Number(number =>
    {
        press(number);
        return null;
    });

    static int NumberOrZero(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    static string OnOrOff(bool on) => on ? "on" : "off";

    // ---- what is told above them

    void Describe()
    {
        _userId.Content = $"TID:\nDevID:{User.devId}\nFBID:{User.fbId}";
        var config = GameConfig.Instance!;
        _groupId.Content = $"Group: {Marked(config.groupID, GameConfig.ReadLocalGroupId() == -1)}/{Marked(config.confVersion, config.confVersion == GameConfig.CONF_VERSIONS[config.groupID])}";
        gameServerUrl.Content = GameServerHelper.Instance!.GetUrl();
        levelInfoText.Content = string.Create(CultureInfo.InvariantCulture, $"timeScale: {Clock.Scale}  level: {Game.currLevel}");
        UpdateSeedInfo();
    }

    /// <summary>Green is what ships, red what was changed on this device.</summary>
    static string Marked(int value, bool usual) => $"<color={(usual ? "#1f7a3a" : "#b3261e")}>{value}</color>";
}
