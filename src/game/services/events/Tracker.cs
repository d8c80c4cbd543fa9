using System.Globalization;

namespace Brisklume;

/// <summary>Tells of what happens in the game. Which events there are, and what is said of each, stands in <see cref="Events"/>.</summary>
public sealed partial class Tracker : WqTracker
{
    static Tracker? _instance;

    static readonly Dictionary<string, string[]> Rows = Events.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        .Select(static row => row.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToDictionary(static row => row[0], static row => row[1..]);

    static UserModel? User => GameManager.Instance?.User;

    protected override void OnCreate()
    {
        _instance = this;
        if (GameManager.Instance?.NewInstallUser == true)
        {
            Track("install", Environment.OSVersion, Clock.Now.Offset);
            Track("device_info", Environment.OSVersion, GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20, GraphicsCard.Current.Name, GraphicsCard.Current.Memory,
                GraphicsCard.Current.Api, GraphicsCard.Current.LargestTexture, GraphicsCard.Current.ShaderLevel);
        }
        Track("userProfile", Device.Language, $"{Screen.Width}*{Screen.Height}");
        Login(0);
    }

    static void Login(int again)
    {
        Track("login", again);
        if (User is { } user) AdjustHelper.Login(user.InstallTime);
    }

    protected override void OnDestroy() => _instance = null;

    protected override void OnPause(bool paused)
    {
        if (paused) TellOfLeaving();
        else Login(1);
        base.OnPause(paused);
    }

    protected override void OnQuit()
    {
        TellOfLeaving();
        base.OnQuit();
    }

    static void TellOfLeaving() => Track("background", (long)Clock.UnscaledTime, (long)(User?.TodayOnlineTime ?? 0));

    /// <summary>Tells of an event with what its row wants to know. One without a row tells all of it.</summary>
    public static void Track(string action, params ReadOnlySpan<object?> values)
    {
        if (_instance.Alive() is not { } tracker) return;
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
                else level = Convert.ToInt32(values[word[1] - '0'], CultureInfo.InvariantCulture);
            }
        tracker.Queue(action, level, told);
    }

    /// <summary>A number is the value in that place, "2.5" the second and the fifth as a pair; "=word" is written as it stands, and a name is something that is known anyway.</summary>
    static string Read(string word, ReadOnlySpan<object?> values)
    {
        if (char.IsAsciiDigit(word[0]))
        {
            var text = Written(values[word[0] - '0']);
            for (var i = 2; i < word.Length; i += 2) text += "." + Written(values[word[i] - '0']);
            return text;
        }
        return word[0] == '=' ? word[1..] : word switch
        {
            "-" => "",
            "lives" => User is { } user ? $"{user.EnergyStatus.Energy}.{user.Cash}" : "",
            "props" => GetPropsInfo(),
            "recovered" => Written(User?.EnergyStatus.OfflineEnergyRecover),
            "net" => Written((int)NetworkStatus.ConnectType),
            "scene" => GameManager.Instance?.isLevelScene == true ? "0" : "1",
            "moves" => Written(LevelController.current.Alive()?.level?.moves ?? -1),
            "now" => Written(Clock.Now.ToUnixTimeSeconds()),
            _ => throw new ArgumentException($"Nobody knows what \"{word}\" is."),
        };
    }

    static string Written(object? value) => value switch
    {
        null => "",
        bool flag => flag ? "1" : "0",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    static string GetPropsInfo()
    {
        if (User is not { } user) return "";
        string[] ids = [.. new[] { StartPropType.Stripe, StartPropType.Square, StartPropType.ColorBomb }.Select(static type => UserModel.GetSystemId(SysteItemType.StartProp, type)),
            UserModel.GetSystemId(SysteItemType.Prop, PropsType.Spoon)];
        return string.Join(';', ids.Select(id => $"{id}.{user.GetProp(id)}"));
    }

    /// <summary>The level that is played, or the next one.</summary>
    static int UserLevel(bool onBeach)
    {
        if (GameManager.Instance is not { } game) return 0;
        if (game.currLevel != -1) return game.currLevel;
        if (game.User is not { } user) return 0;
        return onBeach && game.isMapScene && user.CurrentMap == MapType.BeachParty ? ActivityManager.Instance?.GetLevelId(LevelGroupType.BeachActivity) ?? -1 : user.CurrMaxLevel + 1;
    }
}
