namespace Brisklume;

/// <summary>How the toy-car race stands.</summary>
public sealed class ToyCarRacingActivityUserModel : ActivityUserModel
{
    public const int Cars = 5;

    /// <summary>Of something to win: the player hasn't come so far, has reached it, and has got it.</summary>
    public const int Ahead = 0, Reached = 1, Got = 2;

    /// <summary>The player's car from 1 to 5; 0 before he joins.</summary>
    public int carId;

    /// <summary>How often he has chosen another one before.</summary>
    public int teamSelectCount;

    /// <summary>How far it has come.</summary>
    public int score;

    /// <summary>Of the three gifts along the way, and of the cup.</summary>
    public readonly int[] awardsGotLog = new int[4];

    /// <summary>The most levels that the player passed in a day, as far as rivals know. They don't slow down again.</summary>
    public int lastDayPassedLevelCount;

    /// <summary>What the player has seen of it: how far his car was, and where in the box each one stood. None before the start.</summary>
    public int lastMainUIShowScore;
    public readonly double[] carPoses = new double[Cars];
    public bool isMainUIRaceStarted;

    /// <summary>The drivers of the other cars.</summary>
    public readonly List<RaceRival> npcs = [];

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(carId), ref carId);
        members.Is(nameof(teamSelectCount), ref teamSelectCount);
        members.Is(nameof(score), ref score);
        for (var i = 0; i < awardsGotLog.Length; i++) members.Is($"awards{i + 1}GotLog", ref awardsGotLog[i]);
        members.Is(nameof(lastDayPassedLevelCount), ref lastDayPassedLevelCount);
        members.Is(nameof(lastMainUIShowScore), ref lastMainUIShowScore);
        members.Is(nameof(isMainUIRaceStarted), ref isMainUIRaceStarted);
        for (var i = 0; i < Cars; i++) members.Is($"carPos{i}", ref carPoses[i]);
        members.Are("npcData", npcs, static (npc, members) => npc.Members(members));
        // Somebody sits in each car, whatever was saved.
        carId = Math.Clamp(carId, 0, Cars);
        while (npcs.Count < Cars - 1) npcs.Add(new());
    }

    /// <summary>Whoever sits in a car: a rival, or none for the player.</summary>
    public RaceRival? DriverOf(int car) => car == carId ? null : npcs[car > carId ? car - 2 : car - 1];

    public int ScoreOf(int car) => DriverOf(car)?.score ?? score;

    /// <summary>Tells which gifts have been reached with them.</summary>
    public List<int> AddScore(int pieces)
    {
        var reached = new List<int>();
        score += pieces;
        foreach (var (i, award) in ToyCarActivityConfig.Current.PersonalAwards.Take(3).Index())
        {
            if (awardsGotLog[i] != Ahead || score < award.score) continue;
            awardsGotLog[i] = Reached;
            reached.Add(i);
        }
        return reached;
    }

    /// <summary>The rivals drive on.</summary>
    public void RefreshNPCs(long opened, long now, int lastDayLevels)
    {
        lastDayPassedLevelCount = Math.Max(lastDayPassedLevelCount, lastDayLevels);
        foreach (var (npc, group) in npcs.Zip(ToyCarActivityConfig.Current.GetRivals(lastDayPassedLevelCount))) npc.PlayOn(group, opened, now);
    }

    /// <summary>Nobody is before the player.</summary>
    public bool IsFirst => score > 0 && npcs.TrueForAll(npc => npc.score <= score);
}
