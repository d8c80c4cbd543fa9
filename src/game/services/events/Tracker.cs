/*
 * Turns an event's name and loose values into a list of texts, as laid down by a table that is
 * parsed once, and hands it with a level to the inherited queue. Callers need only the static
 * Track, which works through the living Instance and drops what comes before OnCreate or after
 * OnDestroy. It looks up the row, lets Read resolve each word, and Given and Written fetch a value
 * and make it text. The component's own start, pause and quit tell of installing, logging in and
 * leaving the same way.
 */
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>Tells of what happens in the game. Which events there are, and what is said of each, stands in <see cref="Events"/>.</summary>
public sealed partial class Tracker : WqTracker
{
    public static Tracker? Instance { get => field.Alive(); private set; }

    /// <summary>
    /// The first word of a row is its key, so "gotEnergy 0 1" gives two words. A name that stands
    /// twice would make ToDictionary throw, and with it the first use of this class.
    /// </summary>
    static readonly Dictionary<string, string[]> Rows = Events.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        .Select(static row => row.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToDictionary(static row => row[0], static row => row[1..]);

    static UserModel? User => GameManager.Instance?.User;

    protected override void OnCreate()
    {
        // Has to come first: Track drops everything while there is no Instance.
        Instance = this;
        if (GameManager.Instance?.NewInstallUser == true) TrackInstall();
        CheckTrackChangeId();
        Track("userProfile", Device.Language, $"{Screen.Width}*{Screen.Height}");
        Track("userStatus", $"{NativeUtil.GetIsCharging()}", NativeUtil.GetBatteryQuantity());
        Login(0);
    }

    void TrackInstall()
    {
        var card = GraphicsCard.Current;
        Track("install", Environment.OSVersion, (int)TrackId.type, Clock.Now.Offset);
        // Shifting by 20 turns bytes into mebibytes. The row begins with "-", so the system's
        // version becomes the second value.
        Track("device_info", Environment.OSVersion, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20, card.Name, card.Memory, card.Api, Runs(card.Formats), $"{card.LargestTexture}|{card.ShaderLevel}");
        Track("TrackDebugASTC", $"{GameConfig.SupportASTCFormat()}", card.Memory, $"{GameConfig.IsLowMemoryDevice()}");
    }

    /// <summary>Numbers that follow each other are written as the first and how many they are: "1-5|7|A-2".</summary>
    static string Runs(IReadOnlyList<int> numbers)
    {
        var runs = new List<(int First, int Count)>();
        foreach (var number in numbers)
            if (runs is [.., var last] && number == last.First + last.Count) runs[^1] = (last.First, last.Count + 1);
            else runs.Add((number, 1));
        // Both numbers are hexadecimal: 10 and 11 give "A-2", sixteen numbers from 1 give "1-10".
        return string.Join('|', runs.Select(static run => run.Count == 1 ? $"{run.First:X}" : $"{run.First:X}-{run.Count:X}"));
    }

    /// <summary>The player's number is another one than before, as when the settings were lost.</summary>
    void CheckTrackChangeId()
    {
        var id = NativeUtil.GetDeviceIdentifier().id;
        // Without a saved file TrackId is filled from the same source as the number on the left.
        if (id != TrackId.id && User?.AddTrackChangeId(id) == true) Track("changeID", id);
    }

    /// <summary>
    /// 0 at the start, 1 on coming back from a pause. AdjustHelper remembers which day marks it has
    /// sent, so calling it repeatedly is fine.
    /// </summary>
    static void Login(int again)
    {
        Track("login", again);
        if (User is { } user) AdjustHelper.Login(user.InstallTime);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Instance = null;
    }

    protected override void OnPause(bool paused)
    {
        // Queued before the base call, because that one writes the queue to the file.
        if (paused) TellOfLeaving();
        else Login(1);
        base.OnPause(paused);
    }

    protected override void OnQuit() => TellOfLeaving();

    static void TellOfLeaving()
    {
        if (User is { } user) Track("background", (long)Clock.UnscaledTime, (long)user.TodayOnlineTime);
    }

    /// <summary>Tells of an event with what its row wants to know; what isn't given is empty. One without a row tells all of it.</summary>
    public static void Track(string action, params ReadOnlySpan<object?> values)
    {
        if (Instance is not { } tracker) return;
        var told = new List<string>();
        var level = UserLevel(onBeach: true);
        if (!Rows.TryGetValue(action, out var row))
            foreach (var value in values) told.Add(Written(value));
        else
            foreach (var word in row)
            {
                if (word[0] != '@') told.Add(Read(word, values));
                else if (word == "@main") level = UserLevel(onBeach: false);
                else if (word == "@beach") level = ActivityManager.Instance?.GetLevelId(LevelGroupType.BeachActivity) ?? -1;
                else if (Given(values, word[1]) is int other) level = other;
            }
        tracker.Queue(action, level, told);
    }

    /// <summary>A number is the value in that place, "2.5" the second and the fifth as a pair; "=word" is written as it stands, and a name is something that is known anyway.</summary>
    static string Read(string word, ReadOnlySpan<object?> values)
    {
        if (char.IsAsciiDigit(word[0]))
        {
            var text = Written(Given(values, word[0]));
            // Steps over the dots, so each place is a single digit. "3.4" with 7 and nothing gives
            // "7.".
            for (var i = 2; i < word.Length; i += 2) text += "." + Written(Given(values, word[i]));
            return text;
        }
        return word[0] == '=' ? word[1..] : word switch
        {
            "-" => "",
            "lives" => User is { } user ? $"{user.EnergyStatus.Energy}.{user.Cash}" : "",
            "props" => GetPropsInfo(),
            "recovered" => Written(User?.EnergyStatus.OfflineEnergyRecover),
            "net" => Written((int)NetworkStatus.ConnectType),
            "connection" => Written(NetworkStatus.ConnectType),
            "scene" => GameManager.Instance?.isLevelScene == true ? "0" : "1",
            "moves" => Written(LevelController.current.Alive()?.level?.moves ?? -1),
            "now" => Written(Clock.Now.ToUnixTimeSeconds()),
            _ => word,
        };
    }

    /// <summary>
    /// Places count from 0. One past the end gives null, written as empty, so callers may leave out
    /// the last values.
    /// </summary>
    static object? Given(ReadOnlySpan<object?> values, char place) => place - '0' < values.Length ? values[place - '0'] : null;

    /// <summary>
    /// Invariant, so that the player's language never changes a decimal point.
    /// </summary>
    static string Written(object? value) => value switch
    {
        null => "",
        float number => number.ToString("G7", CultureInfo.InvariantCulture),
        bool flag => flag ? "1" : "0",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    static string GetPropsInfo()
    {
        if (User is not { } user) return "";
        // The order is fixed, and each id is followed by its count, as in "id.count;id.count".
        string[] ids = [.. new[] { StartPropType.Stripe, StartPropType.Square, StartPropType.ColorBomb }.Select(static type => UserModel.GetSystemId(SysteItemType.StartProp, type)),
            UserModel.GetSystemId(SysteItemType.Prop, PropsType.Spoon)];
        return string.Join(';', ids.Select(id => $"{id}.{user.GetProp(id)}"));
    }

    /// <summary>The level that is played, or the next one.</summary>
    static int UserLevel(bool onBeach)
    {
        if (GameManager.Instance is not { } game) return 0;
        // A level being played goes before all else; -1 means none. Otherwise a highest level of
        // 41 gives 42.
        if (game.currLevel != -1) return game.currLevel;
        if (game.User is not { } user) return 0;
        return onBeach && game.isMapScene && user.CurrentMap == MapType.BeachParty ? ActivityManager.Instance?.GetLevelId(LevelGroupType.BeachActivity) ?? -1 : user.CurrMaxLevel + 1;
    }
}
