using WqKit;

namespace Brisklume;

/// <summary>How the balloon race stands.</summary>
public sealed class BalloonActivityUserModel : ActivityUserModel
{
    /// <summary>The player's special pieces, and those of them that he has seen arrive at home.</summary>
    public int bombCount, lastBombCount;

    /// <summary>He has taken off, and got the gift for it.</summary>
    public bool hasGotBaseAwards;

    /// <summary>His rank and his place in the list when he saw it last; 0 before.</summary>
    public int lastShownRank, lastShowIndex;

    public readonly List<RaceRival> npcs = [];

    /// <summary>0 while he collects, 1 when he has enough to take off, and 2 in the air.</summary>
    public int period => hasGotBaseAwards ? 2 : bombCount >= BalloonActivityConfig.Current.baseAwawrdBombCount ? 1 : 0;

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(bombCount), ref bombCount);
        members.Is(nameof(lastBombCount), ref lastBombCount);
        members.Is(nameof(hasGotBaseAwards), ref hasGotBaseAwards);
        members.Is(nameof(lastShownRank), ref lastShownRank);
        members.Is(nameof(lastShowIndex), ref lastShowIndex);
        members.Are("npcData", npcs, static (npc, members) => npc.Members(members));
    }

    // ---- the others

    /// <summary>Whoever the server names joins in, and somebody whom the game makes up for each other place.</summary>
    public void SetNPCHeadIconsAndNames(IEnumerable<WqJSONObject> users, int count)
    {
        npcs.Clear();
        foreach (var user in users.Take(count)) npcs.Add(new() { name = user.GetString("name", ""), avatar = user.GetInt("avatarId", 0) });
        while (npcs.Count < count) npcs.Add(new() { name = LangConfig.RandomUserNameKey, avatar = UserModel.RandomAvatar() });
    }

    /// <summary>The rivals play on.</summary>
    /// <param name="opened">When the first day of the race began, for this player.</param>
    /// <param name="lastDayLevels">What he passed on his last day: rivals are as busy as he is.</param>
    /// <param name="gained">The special pieces that he has just got.</param>
    public void RefreshNPCs(long opened, long now, int lastDayLevels, int gained)
    {
        foreach (var (npc, group) in npcs.Zip(BalloonActivityConfig.Current.GetRivals(lastDayLevels)))
        {
            if (gained > 0) npc.score += group.DrawCombo(gained);
            npc.PlayOn(group, opened, now);
        }
    }

    /// <summary>Somebody's place in the race.</summary>
    /// <param name="rank">Who has as many shares it.</param>
    /// <param name="rival">None for the player.</param>
    public sealed record RankListItemData(int index, int rank, int bombCount, RaceRival? rival);

    /// <summary>All, the highest first. Among those with as many the player comes first.</summary>
    public List<RankListItemData> GetRankList()
    {
        var list = new List<RankListItemData>();
        var all = npcs.Select(static npc => (bombCount: npc.score, Rival: (RaceRival?)npc)).Prepend((bombCount, null)).OrderByDescending(static entry => entry.bombCount);
        foreach (var (i, entry) in all.Index())
            list.Add(new(i, i > 0 && list[^1].bombCount == entry.bombCount ? list[^1].rank : i + 1, entry.bombCount, entry.Rival));
        return list;
    }
}
