using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Brings saves of older builds up to date, one version after the other, before anything of them is read.</summary>
public sealed partial class UserModel
{
    /// <summary>The form of the save that this build writes.</summary>
    public const int dataVersion = 8;

    /// <summary>What turns a save of each version into one of the next.</summary>
    static readonly Action<WqJSONObject>[][] Updates =
    [
        [CountSpentStars, NameItems, UnlockFirstSkins],
        [AddStarVariation, AddPlayCountVariation, AddCashVariation, AddPropsVariation, DropNumberedProps],
        [MoveEnergyTimesToUtc, CallOldPlayersPaid],
        [static json => TaskUpdateShow.UpdateJson(json, 3)],
        [static json => json.Remove("curLangCode")],
        [static json => json.Get("characterInfos")?.Set(CharacterInfoUserModel.UPDATE_JSON_TAG, true)],
        [static json => json.Get("characterInfos")?.Set(CharacterInfoUserModel.UPDATE_EVENT_JSON_TAG, true)],
        [static json => json.Get("characterInfos")?.Set(CharacterInfoUserModel.UPDATE_JSON_CORRECT_DATA, true)],
    ];

    /// <summary>False when something was too damaged to be brought along. Only the device's own save decides about the language.</summary>
    public static bool UpdateJson(WqJSONObject? json, bool ofThisDevice = false)
    {
        if (json is not { isDict: true }) return true;
        var (version, whole) = (0, true);
        Try(() => version = json.GetInt("dataVersion", 0), "dataVersion");
        // Whatever it was, running old updates over a new save would harm it.
        if (!whole) version = dataVersion;
        if (ofThisDevice && version < 5 && json.TryGet("curLangCode", out var language))
            Try(() => LangConfig.Current.CurLangCode = language.s, "curLangCode");
        for (version = Math.Max(version, 0); version < dataVersion; version++)
            foreach (var update in Updates[version]) Try(() => update(json), $"{version}");
        json.Set("dataVersion", version);
        return whole;

        void Try(Action action, string what)
        {
            try { action(); }
            catch (Exception e)
            {
                whole = false;
                Log.Error($"An old save can't be brought up to date ({what})", e);
            }
        }
    }

    // ---- version 0

    static void CountSpentStars(WqJSONObject json)
    {
        if (!json.TryGet("starInfo", out var stars)) return;
        var level = json.Get("levelStatus")?.GetInt("level", 0) ?? 0;
        stars.Set("starSpent", level - stars.GetInt("base", 0) - stars.GetInt("variation", 0));
    }

    /// <summary>Items were numbers once.</summary>
    static void NameItems(WqJSONObject json)
    {
        NameIn(json.Get("props"));
        NameIn(json.Get("propsVariation"));
        NameIn(json.Get("offlinelevelLog")?.Get("usedProps"));

        static void NameIn(WqJSONObject? items)
        {
            foreach (var (key, number) in NumberedItems(items))
                items!.ChangeKeyName(key, GetSystemId((SysteItemType)(number / 10000), number % 10000));
        }
    }

    static (string Key, int Number)[] NumberedItems(WqJSONObject? items) =>
        [.. (items?.dict?.Keys ?? []).Where(key => TryNumber(key, out _)).Select(key => (key, int.Parse(key, CultureInfo.InvariantCulture)))];

    static bool TryNumber(string key, out int number) => int.TryParse(key, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);

    static void UnlockFirstSkins(WqJSONObject json)
    {
        foreach (var skin in json.Get("skins")?.dict?.Values ?? [])
            if (skin?.Get("ownSkins") is { count: > 0 }) skin.Set("unlockedSkins", SaveWriter.List([0, 1, 2]));
    }

    // ---- version 1: changes since the last exchange with the game server stood beside the values

    static void AddStarVariation(WqJSONObject json)
    {
        if (json.TryGet("starInfo", out var stars)) stars.Set("base", stars.GetInt("base", 0) + stars.GetInt("variation", 0));
    }

    static void AddPlayCountVariation(WqJSONObject json)
    {
        if (json.TryGet("levelStatus", out var level)) level.Set("playCount", level.GetInt("playCount", 0) + json.GetInt("playCountVariation", 0));
    }

    static void AddCashVariation(WqJSONObject json)
    {
        if (json.TryGet("cashVariation", out var variation)) json.Set("cash", json.GetInt("cash", 0) + variation.i);
    }

    static void AddPropsVariation(WqJSONObject json)
    {
        if (json.Get("propsVariation")?.dict is not { } variations) return;
        if (!json.TryGet("props", out var props)) json.Add("props", props = WqJSONObject.CreateDict());
        foreach (var (id, variation) in variations)
            if (variation != null) props.Set(id, props.GetInt(id, 0) + variation.i);
    }

    static void DropNumberedProps(WqJSONObject json)
    {
        foreach (var (key, _) in NumberedItems(json.Get("props"))) json.Get("props")!.Remove(key);
    }

    // ---- version 2

    /// <summary>They were local times.</summary>
    static void MoveEnergyTimesToUtc(WqJSONObject json)
    {
        if (!json.TryGet("energyStatus", out var energy)) return;
        long zone = TimeUtil.GetLocalTimeZoneSeconds();
        foreach (var key in (ReadOnlySpan<string>)["lastEnergyTime", "lastUnLimitEnergyTime"]) energy.Set(key, energy.GetLong(key, zone) - zone);
    }

    /// <summary>Nobody had written down who paid early.</summary>
    static void CallOldPlayersPaid(WqJSONObject json)
    {
        if (!json.TryGet("adsPaid", out _)) json.Set("adsPaid", true);
    }

    /// <summary>The first builds saved neither progress nor belongings: their players begin with those of a new one.</summary>
    void CompleteFirstSave(WqJSONObject json)
    {
        foreach (var key in (ReadOnlySpan<string>)["dataVersion", "levelStatus", "cash", "props"])
            if (json.TryGet(key, out _)) return;
        json.Set("dataVersion", dataVersion);
        json.Set("cash", _cash);
        var props = WqJSONObject.CreateDict();
        foreach (var (id, num) in _props) props.Set(id, num);
        json.Set("props", props);
    }
}
