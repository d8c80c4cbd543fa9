using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Where the player finds answers, and how he writes to the makers.</summary>
public static class VuzHelpshift
{
    /// <summary>Those who answer speak these.</summary>
    static readonly string[] LangsSupportContactUs = ["en", "zh", "ja", "de", "cn"];

    static VuzHelpshift() => Runner.Resetting += static () => Service = new LocalSupport();

    public static ISupport Service { get; set; } = new LocalSupport();

    public static bool hasNewMessage => Service.HasNewMessage;

    /// <summary>Whether somebody can answer in the player's language.</summary>
    public static bool IsCanContactUs => LangsSupportContactUs.Contains(LangConfig.Current.CurLangCode);

    /// <summary>Whoever has got an answer wants to read it.</summary>
    public static void ShowFAQs()
    {
        if (hasNewMessage) ShowConversation();
        else Service.ShowQuestions("");
    }

    /// <summary>Opens the answers at one of them.</summary>
    public static void ShowSingleFAQ(string article) => Service.ShowQuestions(article);
    public static void ShowFAQSection(string section) => Service.ShowSection(section);

    public static void ShowConversation()
    {
        updateMetaData();
        Service.ShowConversation();
    }

    /// <summary>Hands over a letter from the game's own box. False when it couldn't be taken.</summary>
    public static bool Send(string letter)
    {
        updateMetaData();
        return Service.Send(letter);
    }

    /// <summary>Tells the makers who writes: how far he is, the number that stands for him, and to which groups of players he belongs.</summary>
    static void updateMetaData()
    {
        var user = GameManager.Instance?.User;
        var (bonus, level) = (BonusDataManager.Instance.isBonus, user?.CurrMaxLevel ?? 0);
        if (bonus) level = BonusDataManager.Instance.GetBonusLevel();
        var about = SaveWriter.Dict(("level", user == null ? "" : string.Create(CultureInfo.InvariantCulture, $"{(bonus ? "BONUS:" : "")}{level}")),
            ("fbid", user?.fbId ?? ""), ("devid", user?.devId ?? ""));
        if (user != null && TagsOf(user, level).ToArray() is { Length: > 0 } tags) about.Add("tags", SaveWriter.List(tags));
        Service.UpdateMetaData(about);
    }

    /// <summary>Whoever has bought something, and samples of all others: small ones that stay, and one by chance.</summary>
    static IEnumerable<string> TagsOf(UserModel user, int level)
    {
        if (user.HasPurchased) yield return "dalao";
        if (user.devId != "")
            switch (Convert.ToByte(WqSecurity.Md5Sum(user.devId)[..2], 16))
            {
                case < 13: yield return "paid"; break;
                case >= 201 when level >= 101: yield return "daye"; break;
                case >= 101 and <= 119 when level >= 51: yield return "vip"; break;
            }
        if (Rng.OfLooks.Next(100) >= 81) yield return "active";
    }
}
