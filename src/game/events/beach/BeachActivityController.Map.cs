using WqKit;

namespace Brisklume;

// The way to the beach and back, and what is seen there.
public sealed partial class BeachActivityController
{
    const string TREASURE_BOX = "Assets/Art/AbResources/Activity/BeachPartyEvent/BeachParty_TreasureBox.prefab";

    /// <summary>How the level ended from which the player comes to the beach.</summary>
    enum LevelRes { None, Won, Lost }

    LevelRes _lastLevelRes;

    bool _isCloseAlerted;

    static MapType? Map => User?.CurrentMap;

    protected override string SceneFile => "BeachPartyEvent";
    protected override string OpeningScene => "E_Seasonal_Summer_Intro";
    protected override string ClosingScene => "E_Seasonal_Summer_End";

    /// <summary>There is no place that both maps have.</summary>
    protected override string SceneOfMap => Map == MapType.Island ? "_Island" : "";

    /// <summary>It has a map of its own.</summary>
    protected override string ThingName => "";
    protected override void UpdateThing() { }

    protected override void ShowMainBox(bool automatic)
    {
        if (automatic) _userModel.lastAutoShowMainUITime = _userModel.lastRefreshTime;
        PopupPanelManager.Current?.ShowBeachActivityMainUI();
    }

    // ---- there and back

    public override bool GetIsCanShowMapEntry() => GetActivityStatus() is ActivityStatus.Started or ActivityStatus.Completed && _userModel.isOpenCutsceneFinished;

    /// <summary>Whoever plays there when it ends may still come back, and is then led home.</summary>
    public static bool IsOpen => Current is { } party && (party.GetIsCanShowMapEntry() || party._userModel.HasUnseenEnd && Map == MapType.BeachParty);

    public override void OnEntryClicked() => EnteryBeachMap("Button");

    /// <param name="source">By what the player goes there.</param>
    public void EnteryBeachMap(string source)
    {
        if (Map == MapType.BeachParty || !IsOpen) return;
        Tracker.Track("enterBeachMap", source);
        LoadingTips.Instance!.Show(true, static () => VuzEnvController.current!.ChangeMap(nameof(MapType.BeachParty)), LoadingAnimType.MapSwitchAnim);
    }

    public static void LeaveBeachMap()
    {
        if (Map != MapType.BeachParty) return;
        Current?.ForgetLevel();
        LoadingTips.Instance!.Show(true, static () => VuzEnvController.current!.ChangeMap($"{User!.LastMap}"), LoadingAnimType.MapSwitchAnim);
    }

    /// <summary>Whoever is in a hurry doesn't see how his last level has ended. What it has brought he has.</summary>
    void ForgetLevel()
    {
        _lastLevelRes = LevelRes.None;
        ReleaseTreasure();
        _treasure = null;
    }

    void ReleaseTreasure()
    {
        foreach (var release in _treasure?.Holds ?? []) release();
    }

    public override void SetUserModelData(WqJSONObject? json)
    {
        base.SetUserModelData(json);
        // Older saves stay at a castle until its treasure has been seen, which they have paid already.
        if (IsPeriodComplete && !_userModel.isCompleted) BeginNextPeriod();
    }

    /// <summary>The castle is still as it was before the last level. What has changed is seen in the scene that follows.</summary>
    public override void OnReadyToEnterMapScene()
    {
        if (Map != MapType.BeachParty) return;
        ActivityManager.Instance!.GetLevelStatus(LevelGroupType.BeachActivity)?.Reset(GetLevelId());
        if (HasLostCastle) BeachPartyActivityMapController.Current?.ShowCastle(_userModel.period, _winCountBeforeLevel);
        else if (_lastLevelRes == LevelRes.Won) BeachPartyActivityMapController.Current?.ShowCastle(SeenCastle, GetCastleHeight(SeenCastle) - 1);
        BeachPartyActivityMapController.Current?.UpdateVelittaIdlePoint(GetTotalWinCount());
        BeachPartyActivityMapController.Current?.ShowSandals(Math.Min(GetTotalWinCount(), LastLeftSandal));
    }

    /// <summary>Only the last level brings the right one, which Odile puts on.</summary>
    static int LastLeftSandal => Enumerable.Range(0, PERIOD_AMOUNT).Sum(static period => Config.GetLevels(period).Count) - 1;

    /// <summary>The last shovel has gone, and the castle with it, also when there are new shovels by now. In a level that is what a defeat would cost.</summary>
    public bool HasLostCastle => _lastLevelRes == LevelRes.Lost && _energyLeftBeforeLevel <= 1 && _winCountBeforeLevel > 0;

    /// <summary>The castle at which the player is, as far as he knows: he stays at the last one until he has seen its treasure.</summary>
    public int SeenCastle => _treasure?.Castle ?? _userModel.period;

    /// <summary>How much of a castle is free: a look of it for each level, and one more when its treasure has been seen.</summary>
    public int GetCastleHeight(int period) =>
        period < TreasuresFound ? Config.GetLevels(period).Count + (period == _treasure?.Castle ? 0 : 1) : period == _userModel.period ? _userModel.winCount : 0;

    public int TreasuresFound => _userModel.isCompleted ? PERIOD_AMOUNT : _userModel.period;

    // ---- what shows by itself

    protected override bool IsOver => _userModel.isClosed || _userModel.isCompleted;
    protected override bool ClosesWithGoal => false;

    public override bool CheckMapSceneAutoShow(MapType map)
    {
        if (map != MapType.BeachParty) return base.CheckMapSceneAutoShow(map);
        if (!_userModel.isBeachSceneOpenCutsceneFinished) return PlayAtBeach("E_Seasonal_Summer_Stage1_Intro", () => _userModel.isBeachSceneOpenCutsceneFinished = true);
        if (_lastLevelRes != LevelRes.None) return CheckLevelResCutscenePlay();
        if (_treasure is var (castle, awards, holds))
        {
            _treasure = null;
            ShowGiftView(TREASURE_BOX, awards, holds, () => OnGotAwards(castle));
            return true;
        }
        if (TreasuresFound is var found && _userModel.completeCutscenesFinished < found)
            return PlayAtBeach($"E_Seasonal_Summer_Stage{found}_Complete_2", () => _userModel.completeCutscenesFinished = found);
        if (_userModel.timeLeft > 0 && (!_userModel.isCompleted || _userModel.isCloseCutsceneFinished)) return false;
        if (_userModel.timeLeft <= 0 && !_isCloseAlerted) ShowCloseAlert();
        else LeaveBeachMap();
        return true;
    }

    /// <param name="seen">Remembers that. Otherwise it comes again, as when the game was closed meanwhile.</param>
    bool PlayAtBeach(string scene, Action? seen = null)
    {
        if (CutsceneManager.Current?.Play(ScenePath(scene), CutsceneStartType.Event) is not { } playing)
        {
            // Nobody waits for one that is missing.
            seen?.Invoke();
            return false;
        }
        playing.Finished += _ =>
        {
            if (playing.IsStopped) return;
            seen?.Invoke();
            Changed();
        };
        return true;
    }

    /// <summary>A piece of the castle comes out, or all of it goes under.</summary>
    bool CheckLevelResCutscenePlay()
    {
        var scene = _lastLevelRes == LevelRes.Won ? _treasure is { Castle: var free } ? $"E_Seasonal_Summer_Stage{free + 1}_Complete" : $"E_Seasonal_Summer_Victory{ApplauseCutScene}"
            : HasLostCastle ? $"E_Seasoanl_Summer_Fail{_userModel.period + 1}" : "";
        (_lastLevelRes, _winCountBeforeLevel, _energyLeftBeforeLevel) = (LevelRes.None, -1, -1);
        return scene != "" && PlayAtBeach(scene);
    }

    /// <summary>There are two for the turtle, three for the ship and two for the palace, which take turns.</summary>
    int ApplauseCutScene => _userModel.period switch { 0 => _userModel.winCount, 1 => 3 + (_userModel.winCount - 1) % 3, _ => 6 + (_userModel.winCount - 1) % 2 };

    void OnGotAwards(int castle)
    {
        BeachPartyActivityMapController.Current?.Castle(castle)?.ShowChange();
        BeachActivityMapUI.Instance?.InitView();
    }

    /// <summary>Nobody may be left to show the treasure, and the player has it.</summary>
    public override void OnClosed()
    {
        base.OnClosed();
        ReleaseTreasure();
    }

    void ShowCloseAlert()
    {
        _isCloseAlerted = true;
        PopupPanelManager.Current!.ShowAlert(PopupPanelType.Alert_BeachActivityClose, new() { content = LangConfig.Current.GetLangByKey("Summer_Event_EndPop") }, AlertType.OK);
    }

    /// <summary>On a new day the player is asked to the beach once.</summary>
    public override bool CheckFinalMapSceneAutoShow(MapType map)
    {
        // Whoever sets his clock back is asked tomorrow, and not when it has caught up.
        _userModel.lastAutoShowMainUITime = Math.Min(_userModel.lastAutoShowMainUITime, _userModel.lastRefreshTime);
        if (!IsRunning || map is not (MapType.House or MapType.Island) || !TimeManager.IsCrossDay(_userModel.lastRefreshTime, _userModel.lastAutoShowMainUITime, false)) return false;
        ShowMainBox(automatic: true);
        Changed();
        return true;
    }
}
