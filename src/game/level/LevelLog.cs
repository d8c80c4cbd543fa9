/*
 * Gathers the numbers of one play of a level and turns them into JSON and back. LevelController
 * fills in the level, seed and moves as the play begins and completes the result, targets, coins
 * and time when it ends. The Add methods count boosters and event pieces in between.
 * SerializeToJson and DeserializeToJson must agree on their keys, since each value is written and
 * read by name.
 */
using WqKit;

namespace Brisklume;

/// <summary>
/// The numeric value is what gets saved and tracked, so reordering the names would change the
/// meaning of stored logs. A new log reads Failed until a result is set.
/// </summary>
public enum LevelLogResult { Failed, Succ, QuitLevel, QuitApp, QuitLevelWithoutSwap }

/// <summary>The record of one play of a level. It stays in the save when the program ends in the middle of it.</summary>
public sealed class LevelLog
{
    public LevelLog() { }
    public LevelLog(WqJSONObject json) => DeserializeToJson(json);

    public LevelLogResult result;
    public int level, seedId, shuffleCount, initMoves, currMoves, numProps, challengeCount, coinObtained, bombRound, failedOperation, bombExplode, moveStepLeft, failedCount;
    public string targetInfo = "";
    public long timePassed;

    /// <summary>Rounds by their cascades; the last place counts nine and more.</summary>
    public readonly int[] continuousElim = new int[10];

    /// <summary>How often each booster was used.</summary>
    public Dictionary<string, int> usedProps { get; } = [];

    public int bombCreated { get; set; }
    public int addFiveStep { get; set; }

    /// <summary>What live events count.</summary>
    public int bombGenerateCountForEventC { get; private set; }
    public int redElementCountForCarEvent { get; private set; }

    public void AddStartPropUsed(StartPropType type, int num)
    {
        if (type != StartPropType.None) AddUsed(SysteItemType.StartProp, type, num);
    }

    public void AddAutoStartPropUsed(AutoStartPropType type, int num) => AddUsed(SysteItemType.AutoStartProp, type, num);
    public void AddPropUsed(PropsType type, int num) => AddUsed(SysteItemType.Prop, type, num);

    /// <summary>
    /// Sums the amounts by id, while numProps grows by one per call whatever the amount: calls with
    /// 3 and 1 for the same booster leave 4 under its id and 2 in numProps.
    /// </summary>
    void AddUsed(SysteItemType kind, Enum type, int num)
    {
        var id = UserModel.GetSystemId(kind, type);
        usedProps[id] = usedProps.GetValueOrDefault(id) + num;
        numProps++;
    }

    /// <summary>
    /// Asks only whether the id is there, so an entry whose count is 0 also answers yes.
    /// </summary>
    public bool HasUsedCertainProp(PropsType type) => usedProps.ContainsKey(UserModel.GetSystemId(SysteItemType.Prop, type));

    /// <summary>A special piece has come into being: the balloon race counts them.</summary>
    public void AddOneBombForEventC() => bombGenerateCountForEventC++;

    /// <summary>A red piece has gone: the race of toy cars counts them.</summary>
    public void AddRedElementForCarEvent(int count) => redElementCountForCarEvent += count;

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        foreach (var (key, value) in Numbers()) json.Add(key, value);
        json.Add("targetInfo", targetInfo);
        json.Add("timePassed", timePassed);
        for (var i = 0; i < continuousElim.Length; i++) json.Add("continuousElim" + i, continuousElim[i]);
        var used = WqJSONObject.CreateDict();
        foreach (var (id, count) in usedProps) used.Add(id, count);
        json.Add("usedProps", used);
        return json;
    }

    /// <summary>
    /// The int values that are saved. A number added here needs its line in DeserializeToJson under
    /// the same key, or it is written but not restored. The counts for live events are not among
    /// them and start from zero in a log read back.
    /// </summary>
    IEnumerable<(string, int)> Numbers() =>
    [
        ("level", level), ("seedId", seedId), ("result", (int)result), ("shuffleCount", shuffleCount), ("addFiveStep", addFiveStep),
        ("initMoves", initMoves), ("currMoves", currMoves), ("moveStepLeft", moveStepLeft), ("bombCreated", bombCreated), ("numProps", numProps),
        ("challengeCount", challengeCount), ("coinObtained", coinObtained), ("bombRound", bombRound), ("failedOperation", failedOperation),
    ];

    /// <summary>What is missing stays as it is.</summary>
    public void DeserializeToJson(WqJSONObject json)
    {
        level = json.GetInt("level", level);
        seedId = json.GetInt("seedId", seedId);
        result = (LevelLogResult)json.GetInt("result", (int)result);
        shuffleCount = json.GetInt("shuffleCount", shuffleCount);
        addFiveStep = json.GetInt("addFiveStep", addFiveStep);
        initMoves = json.GetInt("initMoves", initMoves);
        currMoves = json.GetInt("currMoves", currMoves);
        moveStepLeft = json.GetInt("moveStepLeft", moveStepLeft);
        bombCreated = json.GetInt("bombCreated", bombCreated);
        numProps = json.GetInt("numProps", numProps);
        challengeCount = json.GetInt("challengeCount", challengeCount);
        coinObtained = json.GetInt("coinObtained", coinObtained);
        bombRound = json.GetInt("bombRound", bombRound);
        failedOperation = json.GetInt("failedOperation", failedOperation);
        targetInfo = json.Get("targetInfo")?.s ?? targetInfo;
        timePassed = json.GetLong("timePassed", timePassed);
        for (var i = 0; i < continuousElim.Length; i++) continuousElim[i] = json.GetInt("continuousElim" + i, continuousElim[i]);
        // The boosters don't follow the rule of the other values: they are emptied first, so JSON
        // without usedProps leaves none instead of keeping the old ones.
        usedProps.Clear();
        if (json.Get("usedProps")?.dict is not { } used) return;
        // A null entry keeps its id with a count of 0.
        foreach (var (id, count) in used) usedProps[id] = count?.i ?? 0;
    }
}
