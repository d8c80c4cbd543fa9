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
            foreach (var fault in faults[Path.GetFileNameWithoutExtension(table.File)])
                yield return (table.Members.Select(rows => rows.Value[fault.Row]).FirstOrDefault(static row => row != null) ?? table).Error(fault.Text).Message;
            if (Path.GetFileNameWithoutExtension(table.File) == "TaskConfig" && CheckStars() is { } missing) yield return table.Error(missing).Message;
            foreach (var error in CheckGifts(table).Concat(CheckSavings(table)).Concat(CheckScenes(table, exists)).Concat(CheckIcons(table, exists)).Concat(CheckFilms(table))) yield return error;
        }
    }

    /// <summary>Bonus levels bring none.</summary>
    static string? CheckStars() => (TaskConfig.Current.items.Values.Sum(static task => task.starCost), GameConfig.Instance!.levelIdList.Count) is var (price, levels) && price > levels
        ? $"All tasks cost {price} stars, but the {levels} levels bring only one each: the story can't be finished." : null;

    /// <summary>A price that is crossed out buys no more coins than the offer beside it, or the saving would be made up.</summary>
    static IEnumerable<string> CheckSavings(Node node)
    {
        if (node["iapKey"]?.Text is { } offer && node["DiscountRate"]?.Text is { Length: > 0 } usual)
            return CoinsIn(offer) < CoinsIn(usual) ? [node.Error($"For the price that is crossed out, {usual} has more coins than this offer.").Message] : [];
        return node.Members.SelectMany(static m => CheckSavings(m.Value));

        static int CoinsIn(string product) => SystemAwardItem.GetAwardNum(IAPConfig.Current.GetIAPItemByKey(product)?.awardItems ?? [], SysteItemType.Diamond, null);
    }

    /// <summary>Little scenes that follow a click, a look or another scene.</summary>
    static IEnumerable<string> CheckScenes(Node node, Func<string, bool> exists) =>
        (node["cutscene"]?.Items ?? []).Where(scene => scene.Text is { Length: > 0 } name && !exists(AssetUtility.CutscenePath(name)))
            .Select(static scene => scene.Error($"There is no scene {scene.Text}.").Message)
            .Concat(node.Members.SelectMany(member => CheckScenes(member.Value, exists)));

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
            if (!CanUse(gift)) yield return node.Error($"Nobody can use what is given here: {gift.type} {gift.subType}.").Message;
            yield break;
        }
        if (node["Reward"] is { Text: { } looks } reward && looks.Split('&').FirstOrDefault(static key => SkinConfig.Current.GetItem(key) == null) is { } unknown)
            yield return reward.Error($"There is no look called {unknown}.").Message;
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
        SysteItemType.Skin => gift.subType is string key && SkinConfig.Current.GetItem(key) != null,
        SysteItemType.Energy or SysteItemType.UnlimitEnergy or SysteItemType.Diamond or SysteItemType.Star => true,
        _ => false,
    };

    static bool IsOpened(Enum booster) => PropConfig.Current.IsPropUnlock(booster, LevelSetConfig.MaxOpenedLevel - 1);
}
