using System.Collections;
using System.Reflection;
using Brisklume;

namespace Packer;

/// <summary>
/// Sees whether the tables go together, once the game has read them: the levels must bring the stars that the story costs, and
/// a player must be able to use whatever he is given, and to save what an offer says. Things, looks and lines of the maps must belong to something, and pictures and scenes must be there.
/// </summary>
static class Books
{
    /// <summary>The errors, each with its place.</summary>
    /// <param name="exists">Whether there is something at the path by which the game asks for it.</param>
    public static IEnumerable<string> Check(IEnumerable<Node> tables, Func<string, bool> exists)
    {
        var faults = CheckGameConfig.MapConfigCheck().Concat(CheckGameConfig.CheckSkins()).Concat(new ConfigUnitTesting(exists).Test()).ToLookup(static fault => fault.Table);
        foreach (var table in tables)
        {
            var name = Path.GetFileNameWithoutExtension(table.File);
            foreach (var fault in faults[name])
                yield return (table.Members.Select(rows => rows.Value[fault.Row]).FirstOrDefault(static row => row != null) ?? table).Error(fault.Text).Message;
            foreach (var fault in CheckNames(name).Concat(name switch { "TaskConfig" => CheckStars(), "LevelSetConf" => CheckLevels(), "GiftList" => CheckLastGift(), "SkinGroupConfig" => CheckLooks(), _ => [] }))
                yield return table.Error(fault).Message;
            foreach (var error in CheckGifts(table).Concat(CheckSavings(table)).Concat(CheckIcons(table, exists)).Concat(CheckFilms(table))) yield return error;
        }
    }

    /// <summary>The rows of a table that the game's code knows by name.</summary>
    static IEnumerable<string> CheckNames(string table)
    {
        var fields = typeof(RowOfAttribute).Assembly.GetTypes().SelectMany(static type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Where(field => field.GetCustomAttribute<RowOfAttribute>()?.Table == table).ToList();
        if (fields.Count == 0) return [];
        var rows = GameConfig.Instance!.GetConfig(table)?.dict?.Values.FirstOrDefault()?.dict ?? [];
        var known = rows.Keys.Concat(rows.Values.Select(static row => row?.GetString("id", "") ?? "")).ToHashSet();
        return from field in fields
               from row in field.GetValue(null) switch { string one => [one], IDictionary several => several.Values.Cast<string>(), var several => (IEnumerable<string>)several! }
               where !known.Contains(row)
               select $"{field.DeclaringType!.Name}.{field.Name} is about {row}, which isn't here.";
    }

    /// <summary>Or the player would look at a gift that he can't reach.</summary>
    static IEnumerable<string> CheckLastGift()
    {
        var (price, stars, gifts) = (TaskConfig.Current.items.Values.Sum(static task => task.starCost), 0, 0);
        while (stars < price) stars += GiftListConfig.Current.GetItem(gifts++)!.star;
        if (stars > price) yield return $"All tasks cost {price} stars, but the gift that they fill last is full with {stars}.";
    }

    /// <summary>Looks that only gifts bring are offered to nobody, and a stamp is for one that somebody lacks.</summary>
    static IEnumerable<string> CheckLooks()
    {
        foreach (var look in SkinConfig.Current.Presents)
            if (Offered(look.id).Contains(look.index)) yield return $"{look.GetKey()} comes only in gifts, so no group may offer it.";
        foreach (var look in SkinConfig.Current.GetItemKeys().SelectMany(SkinConfig.Current.GetItems))
            if (!look.OnlyFromGifts && !Offered(look.id).Contains(look.index)) yield return $"Nobody ever gets {look.GetKey()}: no group offers it, and it doesn't come in gifts.";
        foreach (var thing in SkinConfig.Current.GetItemKeys())
            foreach (var index in Offered(thing))
                if (SkinConfig.Current.GetItem($"{thing}_{index}") == null) yield return $"The group of {thing} offers its look {index}, which isn't there.";
        if (Offered(VexaSocial.SkinToVisit).Count() <= GameConfig.SKINGROUP_INIT_COUNT) yield return $"Everybody has all looks of {VexaSocial.SkinToVisit}, so nobody can take one home for a stamp.";

        static IEnumerable<int> Offered(string thing) => SkinConfig.Current.GetGroupItems(SkinConfig.Current.GetGroupIdBySkinId(thing))?.AllIndexGroups.SelectMany(static looks => looks).Distinct() ?? [];
    }

    /// <summary>The player goes from each to the next number.</summary>
    static IEnumerable<string> CheckLevels() => Enumerable.Range(1, LevelSetConfig.MaxOpenedLevel).Except(GameConfig.Instance!.levelIdList).Take(1)
        .Select(static missing => $"There is no level {missing}, so nobody can go on to the last one, {LevelSetConfig.MaxOpenedLevel}.");

    /// <summary>Bonus levels bring none.</summary>
    static IEnumerable<string> CheckStars()
    {
        var (price, levels) = (TaskConfig.Current.items.Values.Sum(static task => task.starCost), GameConfig.Instance!.levelIdList.Count);
        if (price > levels) yield return $"All tasks cost {price} stars, but the {levels} levels bring only one each: the story can't be finished.";
    }

    /// <summary>A price that is crossed out buys no more coins than the offer beside it, or the saving would be made up.</summary>
    static IEnumerable<string> CheckSavings(Node node)
    {
        if (node["iapKey"]?.Text is { } offer && node["DiscountRate"]?.Text is { Length: > 0 } usual)
            return CoinsIn(offer) < CoinsIn(usual) ? [node.Error($"For the price that is crossed out, {usual} has more coins than this offer.").Message] : [];
        return node.Members.SelectMany(static m => CheckSavings(m.Value));

        static int CoinsIn(string product) => SystemAwardItem.GetAwardNum(IAPConfig.Current.GetIAPItemByKey(product)?.awardItems ?? [], SysteItemType.Diamond, null);
    }

    /// <summary>Goods without a picture would be shown as others.</summary>
    static IEnumerable<string> CheckIcons(Node node, Func<string, bool> exists)
    {
        if ((node["iapKey"] ?? node["GooglePlayIapId"]) != null && node["icon"] is { Text: { } name } icon)
            return exists(AssetUtility.IconPath(name)) ? [] : [icon.Error($"There is no icon {name}.").Message];
        return node.Members.SelectMany(member => CheckIcons(member.Value, exists));
    }

    /// <summary>A film about a blocker is for players who come to the beach before they have met it.</summary>
    static IEnumerable<string> CheckFilms(Node table) => table.Members.SelectMany(static rows => rows.Value.Members)
        .Where(static row => row.Value["MainUnlockLevel"] is { } known && known.Int() <= ActivityPlan.Current.LevelBefore(ActivityType.Summer_Event_A))
        .Select(static row => row.Value.Error("Nobody sees this film: whoever comes to the beach knows the blocker.").Message);

    /// <summary>Rewards are written as "Prop-Spoon-1", or with their members. The birds leave looks that belong together: "Sofa_2&amp;TeaTable_2".</summary>
    static IEnumerable<string> CheckGifts(Node node)
    {
        if (Read(node) is { } gift)
        {
            if (gift.subType is SkinItem.Surprise && !Unwrapped.Contains(Path.GetFileNameWithoutExtension(node.File))) yield return node.Error("Nobody unwraps a surprise here.").Message;
            if (!CanUse(gift)) yield return node.Error($"Nobody can use what is given here: {gift.type} {gift.subType}.").Message;
            yield break;
        }
        if (node["Reward"] is { Text: { } looks } reward && looks.Split('&').FirstOrDefault(static key => !IsGiven(key)) is { } unknown)
            yield return reward.Error($"There is no look called {unknown}, or it is for a stamp.").Message;
        foreach (var error in node.Members.Select(static m => m.Value).Concat(node.Items).SelectMany(CheckGifts)) yield return error;
    }

    static SystemAwardItem? Read(Node node)
    {
        if (node["type"] is { Text: not null } type && node["subType"] is { Text: { } which } && node["num"] is { Text: not null } num)
            return new((SysteItemType)type.Int(), UserModel.GetSystemItemSubtype((SysteItemType)type.Int(), which), num.Int());
        if (node.Text?.Split('-') is not [var kind, _, _] || !Enum.TryParse<SysteItemType>(kind, out _)) return null;
        try { return new(node.Text, TrackGotSource.none); }
        catch (FormatException e) { throw node.Error(e.Message); }
    }

    static bool CanUse(SystemAwardItem gift) => gift.num > 0 && gift.type switch
    {
        SysteItemType.StartProp => gift.subType is StartPropType type && IsOpened(type),
        SysteItemType.Prop => gift.subType is PropsType type && LevelBottomBar.Offers(type) && IsOpened(type),
        SysteItemType.Skin => gift.subType is string key && (key == SkinItem.Surprise || IsGiven(key)),
        SysteItemType.Energy or SysteItemType.UnlimitEnergy or SysteItemType.Diamond or SysteItemType.Star => true,
        _ => false,
    };

    /// <summary>Tables whose gifts are unwrapped for the player.</summary>
    static readonly string[] Unwrapped = ["DailyBonusFixed", "DailyBonusCycle", "GiftList", "BeachActivityAwards", "localMails"];

    static bool IsGiven(string look) => SkinConfig.Current.GetItem(look) is { id: not VexaSocial.SkinToVisit };

    static bool IsOpened(Enum booster) => PropConfig.Current.IsPropUnlock(booster, LevelSetConfig.MaxOpenedLevel - 1);
}
