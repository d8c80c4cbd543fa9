/*
 * Turns the player's state into a JSON document and back. Writing goes through a SaveWriter: first
 * what both copies share, then the part for the device or the server, then the sections of the
 * data models. Reading goes through a SaveReader in a fixed order, since later steps build on
 * earlier ones. The last device document stays in _document, from which the next writing takes
 * what it can't or needn't produce itself. Members that only the server knows wait in
 * _dirtyPayload until the next copy for the server is written.
 */
using WqKit;

namespace Brisklume;

/// <summary>The save as one JSON document, which the device keeps and the game server has a copy of.</summary>
public sealed partial class UserModel
{
    /// <summary>The device's document as it was last read or written.</summary>
    WqJSONObject? _document;

    /// <summary>What only the game server's copy knows; it is sent back unchanged.</summary>
    WqJSONObject _dirtyPayload = WqJSONObject.CreateDict();

    /// <summary>Something in the save could not be read, and keeps its default.</summary>
    public bool HasDamage { get; private set; }

    // ---- writing

    public WqJSONObject SerializeToJson(UserDataSerializeType type)
    {
        // The last device document serves as the fallback for either kind of save: a section whose
        // writing throws is copied from it.
        var save = new SaveWriter(_document);
        WriteCommon(save, type);
        if (type == UserDataSerializeType.Local) WriteForDevice(save);
        else WriteForServer(save);
        SerializeDataModels(save, type);
        // The server's copy ends here. It gets no unknown keys of the device, and _document goes
        // on describing the device's save.
        if (type != UserDataSerializeType.Local) return save.Json;
        // Has to follow all the writers, data models included: it copies each old key that nobody
        // has claimed, and would bring back old values of sections still to come.
        save.KeepUnknown();
        // The caller gets the same object that is kept here, so a change to it would also change
        // the fallback for the next save.
        return _document = save.Json;
    }

    void WriteCommon(SaveWriter save, UserDataSerializeType type)
    {
        save.Value("devId", _devId);
        save.Value("fbId", _fbId);
        save.Value("configVersion", ConfigVersion);
        save.Value("dataVersion", dataVersion);
        save.Members("skins", _skins, skin => skin.SerializeToJson(type));
        save.Section("starInfo", StarInfo.SerializeToJson);
        save.Section("levelStatus", () => LevelStatus.SerializeToJson(type));
        Shared(save, "bonusData", () => BonusDataManager.Instance.SerializeToJson(type));
        save.Section("energyStatus", EnergyStatus.SerializeToJson);
        save.Value("cash", _cash);
        // A negative count is written as 0.
        save.Members("props", _props, static num => Math.Max(num, 0));
        save.Section("purchaseRecords", () => SaveWriter.List(_purchaseRecords.Select(purchase => purchase.SerializeToJson())));
        // The key depends on the target, the value doesn't. If the client's flag is false but the
        // server's state is Got, the device saves true, and the next local reading sets the
        // client's flag.
        save.Value(type == UserDataSerializeType.Local ? "got1stConnGiftClient" : "got1stFbConnGift",
            got1stConnGiftClient || got1stConnGiftServer == Got1stConnGiftState.Got);
        if (type == UserDataSerializeType.Local) save.Value("lastMap", (int)LastMap);
        save.Value("passedTutorIndex", SaveWriter.List(_passedTutorIndexSet));
        save.Value("completedTutorialIds", SaveWriter.List(_completedTutorialIds));
        save.Members("events", _events, static played => played);
        // With no tasks loaded, an empty section would wipe the saved progress, so the old one is
        // copied. Otherwise unactive tasks are left out, and a task's absence from the section
        // means that it hasn't begun.
        if (_tasks.Count == 0) save.Keep("tasks");
        else save.Members("tasks", _tasks.Where(static task => task.Value.Status != TaskStatus.Unactive), static task => task.SerializeToJson());
        Shared(save, "tasksUpdate", TaskUpdateShow.SerializeToJson);
        save.Members("skinGroups", _skinGroups, static group => group.SerializeToJson());
        save.Members("objNames", _objNames, static name => name);
        save.Value("adsPaid", adsPaid);
        save.Value("adsPaid1", adsPaid1);
        save.Value("avatarId", avataId);
        Shared(save, "PurchaseData", PurchaseDataManager.Current.SerializeToJson);
        // For another player the key stays unclaimed, so a device save gets the old list back
        // through KeepUnknown.
        if (CurrUser) save.Value("versionRewards", SaveWriter.List(VersionRewardsList));
    }

    void WriteForServer(SaveWriter save)
    {
        // Stops at the first area that isn't active: with active, active, inactive, active it
        // gives the second area's id, not the fourth's. If the first is inactive, the text is
        // empty.
        save.Value("maxRoom", AreaConfig.Current.items.TakeWhile(area => area.IsActive(this)).LastOrDefault()?.id ?? "");
        save.Value("dirtyPayload", _dirtyPayload);
    }

    void WriteForDevice(SaveWriter save)
    {
        save.Value("syncNum", SyncNum);
        save.Value("syncIsDirty", SyncIsDirty);
        save.Value("installTime", InstallTime);
        save.Value("loginPlatform", (int)LoginPlatform);
        save.Number("todayOnlineTime", TodayOnlineTime);
        save.Number("lastLoginTime", LastLoginTime);
        save.Value("musicEnabled", _musicEnabled);
        save.Value("soundEnabled", _soundEnabled);
        save.Value("tutorIndex", TutorIndex);
        save.Number("lastDailyRewardTime", LastDailyRewardTime);
        save.Number("lastAutoShowFacebookConnnectBoxTime", LastAutoShowFacebookConnnectBoxTime);
        save.Number("lastAutoShowSendFriendEnergyBoxTime", LastAutoShowSendFriendEnergyBoxTime);
        save.Section("dailyBonus", dailybonus.SerializeToJson);
        save.Value("newTaskAvailable", NewTaskAvailable);
        save.Value("getFriendListLastAccectTime", getFriendListLastAccectTime);
        save.Value("nextTimeResetGetFriendListTime", _nextTimeResetGetFriendListTime);
        save.Value("currentVisitCount", currentVisitCount);
        save.Value("Ad_viewCount", Ad_viewCount);
        save.Value("visitOtherCount", visitOtherCount);
        save.Value("lastVisitCount", lastVisitCount);
        save.Section("loadingTipsStatus", loadingTipsStatus.SerializeToJson);
        save.Value("fbName", FbName);
        save.Section("playerRate", RateStatus.SerializeToJson);
        save.Value("changeDevIds", SaveWriter.List(_changeDevIds));
        save.Members("friendModels", _friendModels, static friend => friend.SerializeToJson());
        // Without a log the section is left out, and because the key still counts as written, the
        // old log isn't carried over either.
        save.Section("offlinelevelLog", () => OfflinelevelLog?.SerializeToJson());
        Shared(save, "mailData", MailManager.current.SerializeToJson);
        save.Section("taskLastAndNewState", taskLastAndNewState.SerializeToJson);
        save.Section("videoAdsModel", videoAdsModel.SerializeToJson);
        Shared(save, "DiamondShopGiftData", PromotionDaily.Instance.SerializeToJson);
        if (_receivedPurchases.Count > 0) save.Value("receivedPurchases", SaveWriter.List(_receivedPurchases));
    }

    /// <summary>Services know the current player only; of any other, what was read is written.</summary>
    void Shared(SaveWriter save, string key, Func<WqJSONObject?> write)
    {
        if (CurrUser) save.Section(key, write);
        else save.Keep(key);
    }

    // ---- reading

    /// <summary>What is missing stays as it is, unless it can only have begun anew; what can't be read costs only itself.</summary>
    public void DeserializeFromJson(WqJSONObject? json, UserDataDeserializeType type)
    {
        // Null or anything but an object changes nothing, not even HasDamage or the kept document.
        if (json is not { isDict: true }) return;
        var local = type == UserDataDeserializeType.Local;
        if (local && CurrUser) CompleteFirstSave(json);
        var save = new SaveReader(json);
        // Starts the damage flag afresh for this document; what the reader meets is added once all
        // sections are read.
        HasDamage = !UpdateJson(json, local && CurrUser);
        // Has to come before the sections are read: it takes unknown props and tasks out of this
        // same document, so the readers below don't meet them.
        if (!local) UpdateServerDirtyPayload(json);
        ReadBelongings(save, type);
        var tasks = ReadTasks(save, type);
        ReadCollections(save);
        if (CurrUser) ReadServices(save, type);
        avataId = save.Int("avatarId", avataId);
        // Zero counts as having no portrait. Only the current player is given a random one;
        // another player's stays 0.
        if (CurrUser && avataId == 0) avataId = RandomAvatar();
        if (local) ReadForDevice(save);
        DeserializeDataModels(save, type);
        // An empty list still gets in here: it means that tasks were read and none of them was
        // removed. Only null skips the merge.
        if (CurrUser && tasks != null)
        {
            // What a new version finishes brings letters and people, which have their places in the save.
            TaskUpdateShow.MergeData(this, tasks);
            AchievementConfig.Current.TryGotAchievementIds();
        }
        // Comes after the data models, which read through the same reader and can add damage of
        // their own.
        HasDamage |= save.HasDamage;
        // A server's document is not kept here, so the next device save still finds the device's
        // own unknown keys in the old one.
        if (local) _document = json;
        if (!CurrUser) return;
        GameManager.Instance?.MarkUpdateMapResouceAssetsDownloaderByCurrUser();
        // Raised last, so that listeners find the state completely replaced.
        if (!local) EventManager.ExecuteEvent(ServerOverriderEvent);
    }

    void ReadBelongings(SaveReader save, UserDataDeserializeType type)
    {
        // Unlike most numbers here, these two don't keep their present value when the key is
        // missing: the sync number becomes -1 and the cash 0.
        SyncNum = save.Int("syncNum", -1);
        CashBase = save.Int("cash", 0);
        save.Object("energyStatus", EnergyStatus.DeserializeFromJson);
        // A save without props empties the dictionary, but a section of the wrong kind is reported
        // before the clearing and leaves the props as they are.
        save.Members("props", _props.Clear, (id, num) => _props[id] = num.i);
        save.Elements("purchaseRecords", _purchaseRecords.Clear, purchase => _purchaseRecords.Add(new(purchase)));
        if (CurrUser && type == UserDataDeserializeType.ServerOverride) EventManager.ExecuteEvent(PurchaseRecord.PurchaseRecordUpdateEvent);
        // The statuses are reset in place and not dropped, so whoever holds one from GetSkinStatus
        // still has the one in use. Skins that the save names for the first time are created by
        // that method.
        save.Members("skins", () =>
        {
            foreach (var skin in _skins.Values) skin.Reset();
        }, (id, skin) => GetSkinStatus(id).DeserializeFromJson(skin, type));
        // Only a missing section resets these two. One that is there but unreadable still counts
        // as found, so the stars or the level aren't set back to the start.
        if (!save.Object("starInfo", StarInfo.DeserializeFromJson)) StarInfo.Reset();
        if (!save.Object("levelStatus", status => LevelStatus.DeserializeFromJson(status, type))) LevelStatus.Reset(1);
    }

    /// <summary>Returns those that no longer exist; none when the save has no tasks, or the game no table of them.</summary>
    List<TaskInfo>? ReadTasks(SaveReader save, UserDataDeserializeType type)
    {
        // The server's copy replaces local progress, and it doesn't name unactive tasks. Without
        // this reset, a task missing from it would keep its local state. The updates are cleared
        // before their section is read, or the fresh ones would be lost.
        if (type == UserDataDeserializeType.ServerOverride)
        {
            ResetTasks();
            taskLastAndNewState.Reset();
            if (CurrUser) TaskUpdateShow.ClearData();
        }
        if (CurrUser) save.Section("tasksUpdate", json => TaskUpdateShow.DeserializeFromJson(this, json));
        var any = false;
        var removed = new List<TaskInfo>();
        // Nothing is cleared here, so on a local reading tasks that the save doesn't name stay as
        // they are.
        save.Members("tasks", static () => { }, (id, json) =>
        {
            any = true;
            var task = GetTaskInfo(id);
            task.DeserializeFromJson(json);
            // GetTaskInfo also answers for an id that _tasks doesn't hold. If the save names a and
            // b and _tasks has only a, then b is read all the same and returned as removed.
            if (!_tasks.ContainsKey(id)) removed.Add(task);
        });
        // Without a table no task was removed: the save stays as it is.
        any &= _tasks.Count > 0;
        // Waits until every saved task is read, so that opening goes by their loaded states and
        // not by half of them.
        if (any) OpenTasks();
        if (type == UserDataDeserializeType.ServerOverride) Tell(nameof(ModelPropKey.UserTask), "");
        if (type == UserDataDeserializeType.Local) save.Section("taskLastAndNewState", taskLastAndNewState.DeserializeFromJson);
        return any ? removed : null;
    }

    void ReadCollections(SaveReader save)
    {
        save.Elements("passedTutorIndex", _passedTutorIndexSet.Clear, index => _passedTutorIndexSet.Add(index.i));
        save.Elements("completedTutorialIds", _completedTutorialIds.Clear, id => _completedTutorialIds.Add(id.i));
        save.Members("events", _events.Clear, (name, played) => _events[name] = played.b);
        save.Members("skinGroups", _skinGroups.Clear, (id, json) =>
        {
            // Stored only after it has been read: if reading throws, the damaged group is left
            // out, and GetSkinGroupStatus creates a new one when it is next asked for.
            var group = new SkinGroupStatus(id);
            group.DeserializeFromJson(json);
            _skinGroups[id] = group;
        });
        save.Members("objNames", _objNames.Clear, (key, name) => _objNames[key] = name.s);
    }

    /// <summary>
    /// Called for the current player only, because these managers are shared and would otherwise
    /// take over another player's data.
    /// </summary>
    void ReadServices(SaveReader save, UserDataDeserializeType type)
    {
        save.Section("bonusData", section => BonusDataManager.Instance.DeserializeFromJson(section, type));
        save.Section("PurchaseData", PurchaseDataManager.Current.DeserializeFromJson);
        ScientificRevenueManager.InitDate();
        save.Elements("versionRewards", VersionRewardsList.Clear, reward => VersionRewardsList.Add(reward.s));
    }

    void ReadForDevice(SaveReader save)
    {
        _fbId = save.Text("fbId", _fbId);
        _devId = save.Text("devId", _devId);
        SyncIsDirty = save.Bool("syncIsDirty", SyncIsDirty);
        // The version never goes back: with 7 at present, a saved 5 gives 7 and a saved 9 gives 9.
        ConfigVersion = Math.Max(save.Int("configVersion", ConfigVersion), ConfigVersion);
        InstallTime = save.Int("installTime", InstallTime);
        TodayOnlineTime = save.Number("todayOnlineTime", TodayOnlineTime);
        LastLoginTime = save.Number("lastLoginTime", LastLoginTime);
        MusicEnabled = save.Bool("musicEnabled", _musicEnabled);
        SoundEnabled = save.Bool("soundEnabled", _soundEnabled);
        LoginPlatform = (PlatformType)save.Int("loginPlatform", (int)LoginPlatform);
        LastDailyRewardTime = save.Number("lastDailyRewardTime", LastDailyRewardTime);
        LastAutoShowFacebookConnnectBoxTime = save.Number("lastAutoShowFacebookConnnectBoxTime", LastAutoShowFacebookConnnectBoxTime);
        LastAutoShowSendFriendEnergyBoxTime = save.Number("lastAutoShowSendFriendEnergyBoxTime", LastAutoShowSendFriendEnergyBoxTime);
        TutorIndex = save.Int("tutorIndex", TutorIndex);
        NewTaskAvailable = save.Bool("newTaskAvailable", NewTaskAvailable);
        _nextTimeResetGetFriendListTime = save.Int("nextTimeResetGetFriendListTime", _nextTimeResetGetFriendListTime);
        getFriendListLastAccectTime = save.Text("getFriendListLastAccectTime", getFriendListLastAccectTime);
        currentVisitCount = save.Int("currentVisitCount", currentVisitCount);
        Ad_viewCount = save.Int("Ad_viewCount", Ad_viewCount);
        visitOtherCount = save.Int("visitOtherCount", visitOtherCount);
        lastVisitCount = save.Int("lastVisitCount", lastVisitCount);
        save.Section("videoAdsModel", videoAdsModel.DeserializeFromJson);
        adsPaid = save.Bool("adsPaid", adsPaid);
        adsPaid1 = save.Bool("adsPaid1", adsPaid1);
        // From here three members fall back to fixed values and not to their present ones: no
        // name, no gift, and House, the map with number 0.
        FbName = save.Text("fbName", "");
        got1stConnGiftClient = save.Bool("got1stConnGiftClient", false);
        LastMap = (MapType)save.Int("lastMap", 0);
        save.Section("playerRate", RateStatus.DeserializeFromJson);
        save.Elements("receivedPurchases", _receivedPurchases.Clear, transaction => _receivedPurchases.Add(transaction.s));
        // Adds to the ids already known and clears none.
        save.Elements("changeDevIds", static () => { }, id => _changeDevIds.Add(id.s));
        // Friends are merged: a known one is updated in its existing object, a new one is created,
        // and one that the save doesn't name stays. Sorting follows once all of them are in.
        save.Members("friendModels", static () => { }, (id, json) =>
        {
            if (!_friendModels.TryGetValue(id, out var friend)) _friendModels[id] = friend = new(this, id);
            friend.DeserializeFromJson(json);
        });
        SortFriends();
        save.Section("offlinelevelLog", log => OfflinelevelLog = new(log));
        save.Section("dailyBonus", dailybonus.DeserializeFromJson);
        save.Section("loadingTipsStatus", loadingTipsStatus.DeserializeFromJson);
        // The mail and the daily promotion belong to shared services, so another player's sections
        // stay only in the kept document, from which Shared copies them when writing.
        if (!CurrUser) return;
        save.Section("mailData", MailManager.current.DeserializeFromJson);
        save.Section("DiamondShopGiftData", PromotionDaily.Instance.DeserializeFromJson);
    }

    /// <summary>Takes out of a server's document what the game doesn't know, so that the next copy brings it back.</summary>
    public void UpdateServerDirtyPayload(WqJSONObject json)
    {
        // Each server document starts a new payload; what an earlier one left is dropped. The
        // given document itself is changed. If its props are hammer: 2 and 1001: 3, the entry 1001
        // moves to the payload's own props and hammer remains to be read.
        _dirtyPayload = WqJSONObject.CreateDict();
        Move("props", static id => TryNumber(id, out _));
        Move("tasks", static id => TaskConfig.Current.GetItem(id) == null);
        MarkChanged();

        void Move(string section, Predicate<string> isUnknown)
        {
            var members = json.Get(section)?.dict;
            // The ids are copied into an array first, because the loop removes members from the
            // very dictionary that they come from.
            foreach (var id in members?.Keys.Where(id => isUnknown(id)).ToArray() ?? [])
            {
                // The payload gets a section only when there is a member to put in it, so a
                // document without unknown members leaves it empty.
                if (!_dirtyPayload.TryGet(section, out var payload)) _dirtyPayload.Add(section, payload = WqJSONObject.CreateDict());
                payload.Add(id, members![id]);
                members.Remove(id);
            }
        }
    }
}
