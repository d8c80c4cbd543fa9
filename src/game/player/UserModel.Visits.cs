using WqKit;
using static Brisklume.WishingTreeModel;

namespace Brisklume;

public sealed partial class UserModel
{
    /// <summary>On a neighbour's map: the things whose look the player might take home.</summary>
    readonly HashSet<string> _noticeSkinIds = [];

    /// <summary>Visits that the player's island received, and those that the player made.</summary>
    public int currentVisitCount { get; set; }
    public int visitOtherCount { get; set; }

    /// <summary>Visits received when they were last shown; -1 before.</summary>
    public int lastVisitCount { get; set; } = -1;

    /// <summary>Visits received since they were last shown.</summary>
    public int NewVisitCount
    {
        get
        {
            if (lastVisitCount == -1) ResetlastVisitCount();
            return currentVisitCount - lastVisitCount;
        }
    }

    public void ResetlastVisitCount() => lastVisitCount = currentVisitCount;

    public bool IsNoticeSkin(string id) => _noticeSkinIds.Contains(id);

    /// <summary>This is a neighbour: finds what <paramref name="user"/> could take home.</summary>
    public void UpdateNoticeSkin(UserModel user)
    {
        _noticeSkinIds.Clear();
        foreach (var (id, skin) in _skins)
        {
            // The neighbour may play a newer build, with looks that this one doesn't have.
            var config = SkinConfig.Current;
            if (config.GetItem(id, skin.CurrSkin) == null && config.GetItems(id) is [var first, ..]) skin.CurrSkin = first.index;
            if (config.IsActive(id, user) && user._skins.ContainsKey(id) && user.IsLockSkin(id, skin.CurrSkin)) _noticeSkinIds.Add(id);
        }
    }

    /// <summary>
    /// Makes a neighbour up who is as far as <paramref name="user"/> but has furnished otherwise, with some looks that the player
    /// can't have yet: the one asked for, or a few by chance.
    /// </summary>
    public UserModel GenerateVisit(UserModel user, string lockSkin)
    {
        var visited = new UserModel(false);
        visited.Reset();
        visited._objNames["P0"] = LangConfig.Current.GetRandomUserName();
        foreach (var (id, task) in user._tasks) visited.GetTaskInfo(id).DeserializeFromJson(task.SerializeToJson());
        var (locked, unlocked) = visited.CopySkins(user);
        var lockedToShow = Rng.Range(0, CommonConfig.VisitingGeneratedRandomLockSkinMaxCount + 1);
        var toChange = Rng.Range(visited._skins.Count / 3, visited._skins.Count) + 1;

        if (SkinItem.GetIdAndIndex(lockSkin) is { Id: not "" } wanted && SkinConfig.Current.IsActive(wanted.Id, user))
        {
            visited.ShowAsNotice(wanted.Id, wanted.Index);
            unlocked.Remove(wanted.Id);
        }
        else
            for (; lockedToShow > 0 && locked.Count > 0; lockedToShow--, toChange--)
            {
                var (id, index) = TakeAny(locked);
                visited.ShowAsNotice(id, index);
                unlocked.Remove(id);
            }
        for (; toChange > 0 && unlocked.Count > 0; toChange--)
        {
            var (id, index) = TakeAny(unlocked);
            visited.GetSkinStatus(id).CurrSkin = index;
        }

        visited.avataId = RandomAvatar();
        var trees = visited.GetDataModel<WishingTreeModel>()!.visitInfoDic;
        trees[WishTreeType.House] = RandomGeneratedPlayerWishingTreeTapsCount(WishTreeType.House);
        trees[WishTreeType.Island] = RandomGeneratedPlayerWishingTreeTapsCount(WishTreeType.Island);
        return visited;
    }

    /// <summary>A look that this player could take home from a visit, if possible one of this thing; empty if he has them all.</summary>
    public string FindLockedSkin(string thing) =>
        SkinConfig.Current.GetItemKeys().OrderBy(id => id != thing).Where(id => SkinConfig.Current.IsActive(id, this)).SelectMany(SkinConfig.Current.GetItems)
            .FirstOrDefault(skin => skin.CanUnlockByVisit && IsLockSkin(skin.id, skin.index))?.GetKey() ?? "";

    void ShowAsNotice(string id, int index)
    {
        GetSkinStatus(id).CurrSkin = index;
        _noticeSkinIds.Add(id);
    }

    /// <summary>
    /// Furnishes this neighbour like a player. Gives one other look for each thing that has any: of those that the player
    /// can't have yet, and of those that he can.
    /// </summary>
    (Dictionary<string, int> Locked, Dictionary<string, int> Unlocked) CopySkins(UserModel user)
    {
        var (locked, unlocked) = (new Dictionary<string, int>(), new Dictionary<string, int>());
        foreach (var (id, skin) in user._skins.ToArray())
        {
            if (user.GetSkinGroupStatus(SkinConfig.Current.GetGroupIdBySkinId(id)) == null || !SkinConfig.Current.IsActive(id, user)) continue;
            GetSkinStatus(id).DeserializeFromJson(skin.SerializeToJson(UserDataSerializeType.Local), UserDataDeserializeType.Local);
            var others = SkinConfig.Current.GetItems(id).Where(item => item.CanUnlockByVisit)
                .ToLookup(item => user.IsLockSkin(id, item.index), item => item.index);
            Choose(locked, [.. others[true]]);
            Choose(unlocked, [.. others[false].Where(index => index != skin.CurrSkin)]);

            void Choose(Dictionary<string, int> choice, int[] candidates)
            {
                if (candidates.Length > 0) choice[id] = candidates[Rng.Range(0, candidates.Length)];
            }
        }
        return (locked, unlocked);
    }

    static (string Id, int Index) TakeAny(Dictionary<string, int> choice)
    {
        var (id, index) = choice.ElementAt(Rng.Range(0, choice.Count));
        choice.Remove(id);
        return (id, index);
    }

    /// <summary>Taps on a made-up neighbour's tree, which is grown about as far as the player's.</summary>
    public int RandomGeneratedPlayerWishingTreeTapsCount(WishTreeType type)
    {
        if (GetWishingTreeConfig(type)?.items is not [.., var last] items) return 0;
        var form = items.FirstOrDefault(item => item.maxTaps > GetDataModel<WishingTreeModel>()!.GetVisitsNum(type), last);
        var begin = form.treeVersion == 1 ? null : items.ElementAtOrDefault(form.treeVersion - 1);
        var (min, max) = ((begin?.minTaps ?? 0) + 5 * (begin ?? form).tapsPerRibbon, Math.Min(form.maxTaps, int.MaxValue - 1));
        return WqRandom.GetRandomInt(Math.Min(min, max), Math.Max(min, max));
    }
}
