/*
 * Builds the buttons for the player's goods, looks and tasks, and holds switches that other code
 * reads while the map runs. Goods are changed by a press that afterwards answers with the new
 * amount. Presses on the map pass through a guard that lets them through only on the player's own
 * map. Finishing a task walks through all that it needs; a name that isn't known leads to a
 * question instead, and the same walk begins again with the proposed name once it is confirmed.
 */
using WqKit;

namespace Brisklume;

// What the player has, and his home.
public sealed partial class CheatPanel
{
    /// <summary>Somebody walks to where the makers click on the map.</summary>
    public static bool cheatMove { get; private set; }

    /// <summary>Every look that is tried on is put together piece by piece, as the first one is.</summary>
    public static bool changeSkinPlayAnim { get; private set; }

    /// <summary>How many taps the wishing tree shows; below 0: as many as there were.</summary>
    public static int wishingTapsCount { get; private set; } = -1;

    /// <summary>
    /// The wish alone, set by Open DailyBonus. Readers go through dailyBonusAlwaysOpen, which also
    /// asks Game.IsCheat, so it has no effect without cheats.
    /// </summary>
    static bool _dailyBonusAlwaysOpen;

    /// <summary>There is always a chest.</summary>
    public static bool dailyBonusAlwaysOpen => _dailyBonusAlwaysOpen && Game.IsCheat;

    static CheatLabel[] PlayerLabels =>
    [
        new("Finish Task", CheatPages.All, static id =>
        {
            // The views are refreshed here, once for the whole walk, as SetTaskFinishStatus calls
            // itself for each needed task.
            var answer = SetTaskFinishStatus(id);
            ShowTasks();
            return answer;
        }),
        new("+10000 Cash", CheatPages.All, Now(static () => User.Cash, static () => User.AddCash(10000, TrackGotSource.Cheat))),
        new("Reset Cash", CheatPages.All, Now(static () => User.Cash, static () => User.ReduceCash(User.Cash, UseCashSourceType.Cheat, "-1"))),
        new("+50 Star", CheatPages.All, Now(static () => User.StarInfo.Star, static () => User.StarInfo.AddStar(50, TrackGotSource.Cheat))),
        new("Reset Star", CheatPages.All, Now(static () => User.StarInfo.Star, static () => User.StarInfo.ReduceStar(User.StarInfo.Star, UseStarSourceType.Cheat))),
        new("+1 Life", CheatPages.All, Now(static () => User.EnergyStatus.Energy, static () => User.EnergyStatus.AddEnergy(1, TrackGotSource.Cheat, false))),
        new("-1 Life", CheatPages.All, Now(static () => User.EnergyStatus.Energy, static () => User.EnergyStatus.ReduceEnergy(1))),
        new("Get Skin", CheatPages.All, static key =>
        {
            if (SkinConfig.Current.GetItem(key) == null) return "write a slot, _ and the number of a look into the field first";
            User.GetSkin(key, TrackGotSource.Cheat, true);
            return null;
        }),
        new("Set Daily Pass Level Count", CheatPages.All, static text => User.GetDataModel<DailyPassLevelCountUserModel>()?.CheatSetDailyPassLevelCount(text)),

        .. Booster("Stripe", StartPropType.Stripe), .. Booster("Square", StartPropType.Square), .. Booster("Color Bomb", StartPropType.ColorBomb),
        new("+ Spoon", CheatPages.Level, Now(static () => User.GetProp(PropsType.Spoon), static () => User.AddProp(PropsType.Spoon, 10, TrackGotSource.Cheat))),
        new("Reset Spoon", CheatPages.Level, static _ =>
        {
            // The count is read once and used for both the check and the reduction, so ReduceProp
            // never gets 0 from here.
            if (User.GetProp(PropsType.Spoon) is not (> 0 and var all)) return "there are none";
            User.ReduceProp(PropsType.Spoon, all, TrackGotSource.Cheat);
            return null;
        }),
        new("Unlimited Energy Time", CheatPages.Map, Number(static seconds =>
        {
            // The time has to be added before the update that follows, or the update would work
            // with the old one.
            User.EnergyStatus.AddUnLimitTime(seconds, TrackGotSource.Cheat);
            User.EnergyStatus.UpdateUnlimitedEnergyTime(TrackGotSource.Cheat);
        })),
        new("Reset Gift Index", CheatPages.Map, static _ => { User.StarInfo.GiftIndex = 0; }),
        new("<color=#8B4242FF>Set Gift CD</color>", CheatPages.Map, static text => DiamondPayConfig.Current.Cheat_ScaleColdDownTime(text)),
        new("<color=#8B4232FF>add local mail</color>", CheatPages.Map, static id => MailManager.current.CheatMail(id)),
        new("Open DailyBonus", CheatPages.Launch, static _ => { _dailyBonusAlwaysOpen = true; }),
        new("设置好友数量", CheatPages.Launch | CheatPages.Map, static count => MapUISocial.SetFakeFriendsCount(NumberOrZero(count))),

        new("Visit UID", CheatPages.Map, static id => OnMap(env =>
        {
            env.StartVisit(id);
            Close();
            return null;
        })),
        new("Change Control Charactor", CheatPages.Map, static id => OnMap(_ =>
        {
            // Checked before the id is set, so control never passes to somebody who isn't on the
            // map. The answer lists the ids that are.
            if (MapManager.Current!.GetMapCharactorObject(id) == null) return $"nobody here is called that; there are {string.Join(", ", MapManager.Current.Charactors.Keys)}";
            MapManager.Current.currControlCharactorId = id;
            return null;
        })),
        new("Change Control Charactor Move", CheatPages.Map, static _ => OnOrOff(cheatMove = !cheatMove)),
        new("Change View All Skins", CheatPages.Map, static _ => OnOrOff(Game.viewAllSkins = !Game.viewAllSkins)),
        new("Change Skin Play Anim", CheatPages.Map, static _ => OnOrOff(changeSkinPlayAnim = !changeSkinPlayAnim)),
        new("Tree Taps Count", CheatPages.Map, Number(SetWishingTreeTapsCount)),
        new("Remove Default Bird", CheatPages.Map, static _ => OnMap(static _ =>
        {
            // Only birds from the Default source go; those that came another way stay.
            foreach (var area in MapManager.Current!.Object.GetAllInChildren<MapAnimalArea>()) area.RemoveMapBird(MapAnimalGenerateSource.Default);
            return null;
        })),
        new("<color=#5B6674FF>Assign Bird Type</color>", CheatPages.Map, static name =>
        {
            // The parsed value is thrown away: this only checks the name, whatever its case, and
            // the manager gets the text itself.
            if (!Enum.TryParse<BirdType>(name, ignoreCase: true, out _)) return $"write one of {string.Join(", ", Enum.GetNames<BirdType>())} into the field first";
            BonusDataManager.Instance.Cheat_ASSIGN_BIRD_TYPE(name);
            return null;
        }),
        new("SIM ROOM COMPLETE", CheatPages.Map, static _ => OnMap(static env =>
        {
            // The picture is taken before the box opens.
            RoomCompeleteBox.TakeScreenShot(env.mapCamera.camera, env.uiRoot);
            PopupPanelManager.Current!.ShowRoomCompeleteBox("");
            return null;
        })),
    ];

    /// <summary>
    /// Refuses while another player is visited. It also makes sure of the map manager, which is why
    /// presses use MapManager.Current without asking.
    /// </summary>
    static string? OnMap(Func<VuzEnvController, string?> press) =>
        VuzEnvController.current.Alive() is { IsVisitAction: false } env && MapManager.Current.Alive() != null ? press(env) : "this needs the player's own map";

    /// <summary>Tells how much there is afterwards.</summary>
    static Func<string, string?> Now(Func<int> amount, Action press) => _ =>
    {
        // The order matters: amount is a function, so it is read after the press. A plain number
        // would be the one from when the label was built.
        press();
        return $"{amount()}";
    };

    /// <summary>
    /// One call makes a pair: "Stripe" gives "+ Start Stripe", which adds 10, and "Reset Start
    /// Stripe", which takes away as many as there are at the moment of the press.
    /// </summary>
    static CheatLabel[] Booster(string name, StartPropType type) =>
    [
        new($"+ Start {name}", CheatPages.Map, Now(() => User.GetStartProp(type), () => User.AddStartProp(type, 10, TrackGotSource.Cheat))),
        new($"Reset Start {name}", CheatPages.Map, Now(() => User.GetStartProp(type), () => User.ReduceStartProp(type, User.GetStartProp(type), TrackGotSource.Cheat))),
    ];

    static string? SetWishingTreeTapsCount(int taps)
    {
        // As 0 and less are refused, the field can't bring back the -1 that means no wish.
        if (taps <= 0) return "there must be one at least";
        wishingTapsCount = taps;
        var tree = WishingTreeModel.GetCurrentTreeType();
        // Without a valid tree only this entry is skipped; the count is still kept and told to the
        // trees.
        if (tree != WishingTreeModel.WishTreeType.InVaild) User.GetDataModel<WishingTreeModel>()!.visitInfoAddDic[tree] = 1;
        ShowTrees();
        return null;
    }

    /// <summary>
    /// Sends the present wish, which is still -1 if none was set, for example when ShowTasks calls
    /// it after a task.
    /// </summary>
    static void ShowTrees() => EventManager.ExecuteEvent(WishingTreeModel.WISHING_TREE_TAPS_COUNT_CHANGE_EVENT, wishingTapsCount);

    // ---- tasks

    /// <summary>With this behind its name a task stays as it is, and only what it needs is finished.</summary>
    const string Before = " b";

    /// <summary>
    /// Without a map there are no views to update, but the trees' event goes out all the same.
    /// </summary>
    static void ShowTasks()
    {
        MapManager.Current.Alive()?.UpdateViews();
        ShowTrees();
    }

    /// <summary>Finishes a task and all that it needs. Part of its name is enough: then the panel asks whether it was meant.</summary>
    static string? SetTaskFinishStatus(string id)
    {
        if (id == "")
        {
            Tell("\n请输入任务ID\n任务ID可以不完整\n并且不区分大小写噢\nO(∩_∩)O~\n");
            return "write the name of a task into the field first";
        }
        // The mark isn't part of the name: "T1 b" is looked up as "T1", while id keeps the mark
        // for the check below.
        var key = id.Replace(Before, "");
        if (TaskConfig.Current.GetItem(key) is { } task)
        {
            if (!id.EndsWith(Before, StringComparison.Ordinal))
            {
                var info = User.GetTaskInfo(key);
                // A finished task ends the walk here, and what it needs isn't looked at. As the
                // status is set before the loop, a task that two others need is walked through
                // only once.
                if (info.Status == TaskStatus.Finish) return "it was finished before";
                info.SetStatus(TaskStatus.Finish, true);
            }
            // Needed names come without the mark, so they are finished themselves: if C needs B
            // and B needs A, "C" finishes all three, and "C b" only B and A. Their answers are
            // dropped; one that was finished before is no failure.
            foreach (var needed in task.activeTaskArr) SetTaskFinishStatus(needed);
            return null;
        }
        // Takes the first unfinished task with a similar name. Nothing is finished yet; that waits
        // for the player's OK.
        if (TaskConfig.Current.items.Keys.FirstOrDefault(known => User.GetTaskInfo(known).Status != TaskStatus.Finish && IsLike(known, key)) is { } near)
        {
            Propose(id, near);
            return $"there is no such task, but {near}";
        }
        Tell($"<color=#BA1F1F>\"{id}\"</color>任务不存在");
        return "there is no such task";
    }

    /// <summary>
    /// Works both ways: "room" finds "Room12", and so does "Room12x". The key is empty when only
    /// the mark was written, and every name contains an empty text, so without the first check any
    /// task would match.
    /// </summary>
    static bool IsLike(string known, string key) =>
        key != "" && (known.Contains(key, StringComparison.OrdinalIgnoreCase) || key.Contains(known, StringComparison.OrdinalIgnoreCase));

    static void Propose(string id, string task)
    {
        var no = () => WqDebug.LogWarning($"\"{id}\" 任务不存在");
        PopupPanelManager.Current?.ShowAlert(PopupPanelType.Default, new AlertInfo
        {
            content = $"\n没找到<color=#BA1F1F>\"{id}\"</color>\n想找<color=#05701C>\"{task}\"</color>?\n是的话点OK,不是的话点叉叉",
            onEnsure = () =>
            {
                // The proposed name is a known key, so this takes the exact branch and asks no
                // second question. The press ended long before the OK, hence the views are
                // refreshed again.
                SetTaskFinishStatus(task);
                ShowTasks();
            },
            onClose = no, onCancel = no,
        }, AlertType.CloseOK);
    }

    static void Tell(string text) => PopupPanelManager.Current?.ShowAlert(PopupPanelType.Default, new AlertInfo { content = text }, AlertType.OK);
}
