using System.Globalization;
using WqKit;

namespace Brisklume;

public enum BirdType { GraySparrow, BlueSparrow, YellowSparrow, BlackMagpie, WhiteHomer, Flamingo, Peacock, BaldEagle }

/// <summary>
/// After the last main level bonus levels follow, in any order. Each that is won brings a bird to the house. Once there are new main
/// levels, the birds leave, and the player gets a present for them.
/// </summary>
public sealed class BonusDataManager
{
    const string Reader = "BonusDataManager::Init";

    public static BonusDataManager Instance { get; } = new();

    /// <summary>Presents: keys of looks, with "&amp;" between those that belong together.</summary>
    readonly List<string> _bonusSkin = [];
    readonly Dictionary<BirdType, int> _birdWeight = [];

    /// <summary>Still to be played before any comes again; the last one is next.</summary>
    readonly List<int> _bonusLevelIds = [];
    readonly List<BirdType> _bonusBirds = [];

    /// <summary>The last main level when the bonus levels began, or -1.</summary>
    int _maxLevel = -1;

    /// <summary>The bird that has not come to the map yet, or -1.</summary>
    int _waitingBirdIndex = -1;

    /// <summary>The player's record in the bonus levels; none before the first player.</summary>
    public LevelStatus? levelStatus { get; private set; }

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyList<BirdType> BonusBirds => _bonusBirds;

    /// <summary>0 until the bonus levels are announced, 1 until the player has entered them, then 2.</summary>
    public int GameBonusBoxState { get; private set; }

    /// <summary>All main levels are passed: Play leads to a bonus level.</summary>
    public bool isBonus => GameManager.Instance?.User is { } user && user.CurrMaxLevel >= LevelSetConfig.MaxOpenedLevel && GetBonusLevel() >= 0;

    public static void Init() => Instance.ReadTables();

    void ReadTables()
    {
        _bonusSkin.Clear();
        _birdWeight.Clear();
        ForEachRow("LevelEndBonus", row => _bonusSkin.Add(row.GetString("Reward", "")));
        ForEachRow("BirdsWeights", row =>
        {
            var name = row.GetString("BirdsName", "");
            if (IsBird(name, out var bird)) _birdWeight.TryAdd(bird, row.GetInt("Weights", 0));
            else WqDebug.LogError($"Bonus 鸟 权重表 [BirdsWeights] [{name}] 问题");
        });
    }

    /// <summary>A game may do without these tables.</summary>
    static void ForEachRow(string table, Action<WqJSONObject> read)
    {
        if (GameConfig.Instance?.GetConfig(table) != null) ConfigTable.ForEach(ConfigTable.Read(table, Reader), Reader, (_, row) => read(row));
    }

    static bool IsBird(string name, out BirdType bird) => Enum.TryParse(name, ignoreCase: true, out bird) && Enum.IsDefined(bird);

    // ---- playing

    /// <summary>The level that is next, or -1. It stays the same until it is won.</summary>
    public int GetBonusLevel()
    {
        var levels = GameConfig.Instance?.GetBonusLevelList() ?? [];
        while (levels.Length > 0)
        {
            if (_bonusLevelIds.Count == 0)
            {
                _bonusLevelIds.AddRange(levels.Select(static level => level.id));
                _bonusLevelIds.RandomShuffle();
            }
            var next = _bonusLevelIds[^1];
            if (Array.Exists(levels, level => level.id == next))
            {
                if (levelStatus != null && levelStatus.Level != next) levelStatus.Reset(next);
                return next;
            }
            _bonusLevelIds.RemoveAt(_bonusLevelIds.Count - 1);
        }
        return -1;
    }

    public void PassBonusLevel(int level)
    {
        if (!_bonusLevelIds.Remove(level)) return;
        _waitingBirdIndex = _bonusBirds.Count;
        _bonusBirds.Add(RandomType());
        MarkChanged();
    }

    BirdType RandomType()
    {
        var drawn = Rng.Range(0, _birdWeight.Values.Sum());
        foreach (var (bird, weight) in _birdWeight)
            if ((drawn -= weight) < 0) return bird;
        return BirdType.YellowSparrow;
    }

    /// <summary>For the makers: from now on only this bird comes.</summary>
    public void Cheat_ASSIGN_BIRD_TYPE(string name)
    {
        if (GameManager.Instance is not { IsCheat: true } || !IsBird(name, out var bird)) return;
        _birdWeight.Clear();
        _birdWeight[bird] = 100;
    }

    // ---- on the map

    /// <summary>The player has come to the map: bonus levels begin, a bird flies in, or all leave because there are new main levels.</summary>
    public void CheckBonusState()
    {
        if (GetBonusLevel() < 0 || GameManager.Instance?.User is not { } user) return;
        if (_maxLevel == -1)
        {
            if (user.CurrMaxLevel < LevelSetConfig.MaxOpenedLevel) return;
            if (GameBonusBoxState < 2)
            {
                GameBonusBoxState = 1;
                PopupPanelManager.Current!.ShowGameBonusBoxUI();
            }
            _maxLevel = LevelSetConfig.MaxOpenedLevel;
            MarkChanged();
        }
        else if (_maxLevel >= LevelSetConfig.MaxOpenedLevel)
        {
            ShowBirds();
            if (_waitingBirdIndex >= 0) PlayCutscene($"Activity_Bird_{_bonusBirds[_waitingBirdIndex]}");
            _waitingBirdIndex = -1;
        }
        else
        {
            if (_bonusBirds.Count > 0)
            {
                ShowBirds()?.BirdsFlyToSouth(MapAnimalGenerateSource.BonusLevel);
                foreach (var present in DrawPresents(user)) user.GetAward(present, TrackGotSource.LevelEndBonus);
                PlayCutscene("Activity_Bird_End");
            }
            Clear();
            MarkChanged();
        }
    }

    /// <summary>The newest one flies in while the player looks.</summary>
    MapAnimalArea? ShowBirds()
    {
        if (MapManager.Current.Alive()?.bonusLevelMapAnimalArea is not { } area) return null;
        area.DestroyBonusBirds();
        for (var i = _bonusBirds.Count - 1; i >= 0; i--)
            if (area.AddMapBird(_bonusBirds[i], MapAnimalGenerateSource.BonusLevel) is { } bird && i == _waitingBirdIndex) bird.FlyIn();
        return area;
    }

    /// <summary>Looks that belong together and of which the player lacks some; coins for a player who has them all.</summary>
    SystemAwardItem[] DrawPresents(UserModel user)
    {
        string[][] groups = [.. _bonusSkin.Select(group => group.Split('&').Where(key => SkinItem.GetIdAndIndex(key) is { Id: not "" } skin && !user.GetSkinStatus(skin.Id).IsOwnSkin(skin.Index)).ToArray())
            .Where(static group => group.Length > 0)];
        return groups.Length > 0
            ? [.. groups[Rng.Range(0, groups.Length)].Select(static key => new SystemAwardItem(SysteItemType.Skin, key, 1))]
            : [new SystemAwardItem(SysteItemType.Diamond, 0, CommonConfig.levelEndBonusGold)];
    }

    static void PlayCutscene(string name)
    {
        var map = GameManager.Instance?.User?.CurrentMap ?? MapType.House;
        CutsceneManager.Current?.Play(map == MapType.House ? name : $"{name}_{map}", CutsceneStartType.Event);
    }

    /// <summary>The player has read the announcement and enters the bonus levels.</summary>
    public void Enter()
    {
        GameBonusBoxState = 2;
        PlayCutscene("Activity_Bird");
        MarkChanged();
    }

    static void MarkChanged() => GameManager.Instance?.MarkUserDataSyncIsDirty();

    // ---- the save

    public void Reset(UserModel user)
    {
        levelStatus = new(user, -1, LevelGroupType.Bonus);
        Clear();
        GameBonusBoxState = 0;
    }

    void Clear()
    {
        _bonusBirds.Clear();
        _bonusLevelIds.Clear();
        (_maxLevel, _waitingBirdIndex) = (-1, -1);
        levelStatus?.Reset(-1);
    }

    /// <summary>The levels still to be played stay on this machine.</summary>
    public WqJSONObject SerializeToJson(UserDataSerializeType type)
    {
        var birds = WqJSONObject.CreateDict();
        foreach (var kind in _bonusBirds.CountBy(static bird => bird)) birds.Add($"{(int)kind.Key}", kind.Value);
        var json = WqJSONObject.CreateDict();
        if (type == UserDataSerializeType.Local) json.Add("bonusLevelData", SaveWriter.List(_bonusLevelIds));
        json.Add("gameBonusBoxState", GameBonusBoxState);
        json.Add("birdsData", birds);
        json.Add("maxLevel", _maxLevel);
        if (levelStatus != null) json.Add("bonusLevelStatus", levelStatus.SerializeToJson(type));
        return json;
    }

    public void DeserializeFromJson(WqJSONObject? json, UserDataDeserializeType type)
    {
        Clear();
        if (json == null) return;
        if (json.Get("bonusLevelStatus") is { } status) levelStatus?.DeserializeFromJson(status, type);
        _maxLevel = json.GetInt("maxLevel", -1);
        GameBonusBoxState = json.GetInt("gameBonusBoxState", 0);
        foreach (var (key, count) in json.Get("birdsData")?.dict ?? [])
            if (int.TryParse(key, NumberStyles.None, CultureInfo.InvariantCulture, out var bird) && Enum.IsDefined((BirdType)bird))
                _bonusBirds.AddRange(Enumerable.Repeat((BirdType)bird, Math.Clamp(count?.i ?? 0, 0, MostBirds)));
        if (type == UserDataDeserializeType.Local) _bonusLevelIds.AddRange(SaveReader.Integers(json, "bonusLevelData"));
    }

    /// <summary>Of one kind. A damaged save shall not fill the sky.</summary>
    const int MostBirds = 1000;
}
