using WqKit;

namespace Brisklume;

/// <summary>
/// Plans what reminds the player of the game while he is away: each kind at its own time, never at night, and never two within half an
/// hour. He has to agree first, and can change his mind in the settings.
/// </summary>
public sealed class NotificationManager : Component
{
    const int Day = 24 * 3600, LeastGap = 1800, FirstHour = 6, LastHour = 22;

    /// <summary>Seconds that a notice needs to be read before the next one takes its place.</summary>
    const int LeastTime = 60;

    const string Agreed = "Reminders";

    /// <summary>Why the player is reminded, by the number that it has in the plan.</summary>
    enum Kind { LIFE_FULL = 10, LOGIN_DAILY, TASK_BUILD_COMPLETE, LAUNCH_TIME, DAYS_NOT_COME_3, DAYS_NOT_COME_7, DAYS_NOT_COME_15, PROMO_NEAR_FINISH, EVENT_NEAR_FINISH }

    /// <summary>What is told of each kind, and in how many ways.</summary>
    static readonly Dictionary<Kind, (string Key, int Ways)> Texts = new()
    {
        [Kind.LIFE_FULL] = ("notification_fullEnergy", 3),
        [Kind.LOGIN_DAILY] = ("notification_login", 2),
        [Kind.TASK_BUILD_COMPLETE] = ("notification_build", 2),
        [Kind.LAUNCH_TIME] = ("notification_lunchtime", 2),
        [Kind.DAYS_NOT_COME_3] = ("notification_3daysnotcome", 0),
        [Kind.DAYS_NOT_COME_7] = ("notification_7daysnotcome", 0),
        [Kind.DAYS_NOT_COME_15] = ("notification_15daysnotcome", 0),
        [Kind.PROMO_NEAR_FINISH] = ("notification_promonearfinish", 2),
        [Kind.EVENT_NEAR_FINISH] = ("notification_eventnearfinish", 2),
    };

    /// <summary>In the order in which they are planned.</summary>
    static readonly Kind[] Kinds =
    [
        Kind.LIFE_FULL, Kind.TASK_BUILD_COMPLETE, Kind.LAUNCH_TIME, Kind.PROMO_NEAR_FINISH, Kind.EVENT_NEAR_FINISH,
        Kind.LOGIN_DAILY, Kind.DAYS_NOT_COME_3, Kind.DAYS_NOT_COME_7, Kind.DAYS_NOT_COME_15,
    ];

    /// <summary>Set by the program, where the system shows notices. Without one nobody is asked whether he wants any.</summary>
    public static INotifier? Notifier { get; set; }

    public static NotificationManager? Instance { get => field.Alive(); private set; }

    readonly List<Reminder> _logs = [];

    /// <summary>Whether the player has ever been asked.</summary>
    public static bool HasAsked => Prefs.Has(Agreed);

    /// <summary>Whether the player wants to be reminded.</summary>
    public static bool IsAllowed
    {
        get => Prefs.Get(Agreed, 0) == 1;
        set
        {
            Prefs.Set(Agreed, value ? 1 : 0);
            Prefs.Save();
            if (value || !File.Exists(LogFile)) return;
            Serialize([]);
            Notifier?.Plan([], ending: false);
        }
    }

    public static string LogFile => Path.Combine(Folders.Data, "local_notification_log.db");

    /// <summary>The desktop shows the notices by its own clock, whatever the makers' one says.</summary>
    static DateTime Time => Clock.Wall().DateTime;
    static double Now => (Time - DateTime.UnixEpoch).TotalSeconds;

    protected override void OnCreate()
    {
        Instance = this;
        Notifier?.Clear();
        TellOfClick();
    }

    protected override void OnPause(bool paused)
    {
        if (paused) PlanAll(ending: false);
        else Notifier?.Clear();
    }

    /// <summary>The notice on which the player has clicked to come here, or 0. The game may only just be starting.</summary>
    static int _clicked;

    /// <param name="id">Comes from outside, and says nothing if no notice has it.</param>
    public static void TellOfClick(string id)
    {
        if (int.TryParse(id, out var kind) && Texts.ContainsKey((Kind)kind)) _clicked = kind;
        if (Instance != null) TellOfClick();
    }

    static void TellOfClick()
    {
        if (_clicked != 0) Tracker.Track("loginPush", _clicked, "Notice");
        _clicked = 0;
    }

    protected override void OnQuit() => PlanAll(ending: true);

    void PlanAll(bool ending)
    {
        if (Notifier == null || !IsAllowed) return;
        _logs.Clear();
        if (_wish is { } wish && wish.timeSec > Now) _logs.Add(wish);
        foreach (var kind in Kinds)
            foreach (var seconds in GetNotificationDelaySec(kind).ToArray()) ScheduleLocalNotification((int)kind, GetNotificationContent(kind), seconds);
        Serialize(_logs);
        Notifier.Plan(_logs, ending);
        if (!ending) return;
        foreach (var reminder in _logs) Tracker.Track("pushLocal", reminder.id);
    }

    /// <summary>What the makers want to see, until it has come.</summary>
    Reminder? _wish;

    /// <summary>For the makers: says this in so many seconds, if the player could be reminded then.</summary>
    public bool Remind(string message, double seconds)
    {
        if (Notifier == null || !IsAllowed || message == "" || seconds < 0 || IsNightTime(seconds)) return false;
        _wish = new(-1, LangConfig.Current.AppNameLocalization(), message, Now + seconds);
        Notifier.Plan([_wish], ending: false);
        return true;
    }

    /// <summary>For the makers: what is said of a kind, by its number, in ten seconds.</summary>
    public bool TestNotification(int kind) => Texts.ContainsKey((Kind)kind) && Remind(GetNotificationContent((Kind)kind), 10);

    static string GetNotificationContent(Kind kind)
    {
        var (key, ways) = Texts[kind];
        return LangConfig.Current.GetLangByKey(ways == 0 ? key : key + Rng.OfLooks.Next(1, ways + 1));
    }

    /// <summary>In how many seconds it is time, once or several times.</summary>
    static IEnumerable<long> GetNotificationDelaySec(Kind kind)
    {
        var user = GameManager.Instance?.User;
        return kind switch
        {
            Kind.LIFE_FULL => user is { EnergyStatus: { IsFull: false } lives }
                ? [lives.lastEnergyCount + (long)EnergyStatus.MaxEnergyTime * (EnergyStatus.MaxEnergy - lives.Energy - 1)] : [],
            Kind.TASK_BUILD_COMPLETE => user?.GetTasks(TaskStatus.Build).Select(task => user.GetTaskInfo(task).GetTimeLeft()) ?? [],
            Kind.LAUNCH_TIME => [UntilLunch()],
            Kind.PROMO_NEAR_FINISH => new[] { PromotionDaily.Instance.GetCurrentGiftLeftTime() - 900L }.Where(static left => left >= 1),
            Kind.EVENT_NEAR_FINISH => ActivityManager.Instance?.Controllers.Values.Where(static e => e.IsRunning)
                .Select(static e => (long)(e.GetUserModel().timeLeft - 3600)).Where(static left => left >= 1) ?? [],
            Kind.LOGIN_DAILY => [EscapeNightTime(Day)],
            Kind.DAYS_NOT_COME_3 => [EscapeNightTime(3 * Day)],
            Kind.DAYS_NOT_COME_7 => [EscapeNightTime(7 * Day)],
            _ => [EscapeNightTime(15 * Day)],
        };
    }

    static long UntilLunch()
    {
        var now = Time;
        var lunch = now.Date.AddHours(12).AddMinutes(1);
        return (long)((now.Hour < 12 ? lunch : lunch.AddDays(1)) - now).TotalSeconds;
    }

    static bool IsNightTime(double delay) => Time.AddSeconds(delay).Hour is < FirstHour or > LastHour;

    /// <summary>What would come at night comes in the evening of that day.</summary>
    static long EscapeNightTime(long delay)
    {
        var time = Time.AddSeconds(delay);
        return IsNightTime(delay) ? delay + (long)(time.Date.AddHours(LastHour) - time).TotalSeconds : delay;
    }

    /// <summary>An earlier neighbour keeps its place; a later one gives way, with all of its kind.</summary>
    void ScheduleLocalNotification(int id, string message, double delay)
    {
        if (delay < 0 || message == "" || IsNightTime(delay)) return;
        var time = Now + delay;
        if (_logs.FindLast(known => known.timeSec <= time) is { } before && time - before.timeSec < LeastGap) return;
        if (_logs.Find(known => known.timeSec > time) is { } after && after.timeSec - time < LeastGap) _logs.RemoveAll(known => known.id == after.id);
        var at = _logs.FindIndex(known => known.timeSec > time);
        _logs.Insert(at < 0 ? _logs.Count : at, new(id, LangConfig.Current.AppNameLocalization(), message, time));
    }

    /// <summary>For whoever wakes up when the game has ended: what it is time for, and what is still to come.</summary>
    public static (Reminder? Due, List<Reminder> Plan) TakeDue()
    {
        var plan = DeSerialize();
        var planned = plan.Count;
        var due = TakeDue(plan);
        if (plan.Count < planned) Serialize(plan);
        return (due, plan);
    }

    /// <summary>
    /// Takes out of a plan what it is time for. Of several that a sleeping computer has missed the last one is enough, none if the next
    /// is about to come, and none comes in the night.
    /// </summary>
    public static Reminder? TakeDue(List<Reminder> plan)
    {
        var due = plan.FindLast(static reminder => reminder.timeSec <= Now);
        plan.RemoveAll(static reminder => reminder.timeSec <= Now);
        return IsNightTime(0) || plan is [var next, ..] && next.timeSec - Now < LeastTime ? null : due;
    }

    /// <summary>The last plan. What is damaged in the file is left out: nobody could be reminded at no time, or of nothing.</summary>
    public static List<Reminder> DeSerialize()
    {
        if (StringUtil.DeserializeFromStringToWqJson(FileUtil.SafeReadAllText(LogFile)) is not { isList: true } json) return [];
        var plan = new List<Reminder>();
        foreach (var item in json.list!.Where(static item => item is { isDict: true }))
        {
            var saved = new SaveReader(item!);
            var reminder = new Reminder(saved.Int("id", 0), saved.Text("title", ""), saved.Text("msg", ""), saved.Number("timeSec", 0));
            if (reminder is { msg: not "", timeSec: > 0 and < LastTime }) plan.Add(reminder);
        }
        plan.Sort(static (one, other) => one.timeSec.CompareTo(other.timeSec));
        return plan;
    }

    /// <summary>A date that every calendar still knows.</summary>
    const double LastTime = 1e11;

    static void Serialize(List<Reminder> plan)
    {
        var json = WqJSONObject.CreateList();
        foreach (var reminder in plan)
        {
            var item = WqJSONObject.CreateDict();
            item.Add("id", reminder.id);
            item.Add("title", reminder.title);
            item.Add("msg", reminder.msg);
            item.Add("timeSec", reminder.timeSec);
            json.Add(item);
        }
        FileUtil.SafeWriteAllText(LogFile, WqJSON.Serialize(json, false));
    }
}
