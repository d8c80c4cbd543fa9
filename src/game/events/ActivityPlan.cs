using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// Which live events there are, in place of a game server that would decide it. Two lanes of events repeat every fortnight, so that two are always
/// on. Once a year comes a season; it takes the place of one of them, and the lanes take turns.
/// </summary>
public sealed class ActivityPlan
{
    const int Fortnight = 14;

    /// <summary>A Monday from which the fortnights are counted.</summary>
    static readonly DateOnly First = new(2024, 1, 1);

    /// <param name="Lane">0 for a season.</param>
    /// <param name="Date">Of a season, in whichever year; none for one that goes by Easter.</param>
    /// <param name="Day">In the fortnight, from 1, or from Easter Sunday.</param>
    sealed record Row(ActivityType Type, int Lane, DateOnly? Date, int Day, int Days, int Level, string Task, string UnlockCharacters);

    readonly List<Row> _rows = [];

    public static ActivityPlan Current { get; private set; } = new();

    public static void Init()
    {
        const string reader = "ActivityPlan::Init";
        var plan = new ActivityPlan();
        ConfigTable.ForEach(ConfigTable.Read("ActivityPlan", reader), reader, (name, row) =>
        {
            DateOnly? date = row.Get("date") is { } text ? DateOnly.ParseExact("2001-" + text.s, "o", CultureInfo.InvariantCulture) : null;
            plan._rows.Add(new(Enum.Parse<ActivityType>(name), row.GetInt("lane", 0), date, row.Get("easter")?.i ?? row.GetInt("day", 1), row.GetInt("days", 1),
                row.GetInt("level", 0), row.GetString("task", ""), row.GetString("unlockCharacters", "")));
        });
        Current = plan;
    }

    /// <summary>The settings of all that is on at this moment, wherever the player is. Days turn as the game's do.</summary>
    public IEnumerable<WqJSONObject> At(DateTimeOffset now)
    {
        var day = DateOnly.FromDateTime(now.DateTime.AddHours(-TimeManager.HourOfCossDay));
        return _rows.SelectMany(row => StartOf(row, day) is { } start ? new[] { Settings(row, start, now.Offset) } : []);
    }

    /// <summary>The main level that a player has won before such an event begins for him.</summary>
    public int LevelBefore(ActivityType type) => _rows.Find(row => row.Type == type)?.Level ?? 0;

    /// <summary>For the makers: no other event comes meanwhile.</summary>
    public void KeepOnly(ActivityType type) => _rows.RemoveAll(row => row.Type != type);

    /// <summary>For the makers: when such an event is on next.</summary>
    public DateTimeOffset Next(ActivityType type, DateTimeOffset from) =>
        Enumerable.Range(0, 400).Select(day => from.AddDays(day)).First(day => At(day).Any(activity => activity.GetString("type", "") == type.ToString()));

    /// <summary>When that began which is on that day.</summary>
    DateOnly? StartOf(Row row, DateOnly day)
    {
        var start = row.Lane == 0 ? SeasonBefore(row, day) : FortnightOf(day).AddDays(row.Day - 1);
        if (day < start || day >= start.AddDays(row.Days)) return null;
        return row.Lane == 0 || !IsSeason(start, row.Days) || (FortnightOf(day).DayNumber - First.DayNumber) / Fortnight % 2 == row.Lane - 1 ? start : null;
    }

    static DateOnly FortnightOf(DateOnly day) => day.AddDays(-(day.DayNumber - First.DayNumber) % Fortnight);

    /// <summary>When it last began. It may go on over New Year.</summary>
    static DateOnly SeasonBefore(Row row, DateOnly day)
    {
        return In(day.Year) <= day ? In(day.Year) : In(day.Year - 1);

        DateOnly In(int year) => row.Date is { } date ? new(year, date.Month, date.Day) : Easter(year).AddDays(row.Day);
    }

    bool IsSeason(DateOnly from, int days) => _rows.Exists(row => row.Lane == 0 && SeasonBefore(row, from.AddDays(days - 1)).AddDays(row.Days) > from);

    static WqJSONObject Settings(Row row, DateOnly start, TimeSpan offset)
    {
        long At(DateOnly date) => new DateTimeOffset(date.ToDateTime(new TimeOnly(TimeManager.HourOfCossDay, 0)), offset).ToUnixTimeSeconds();
        return SaveWriter.Dict(("activityID", (start.DayNumber - First.DayNumber) * 20 + (int)row.Type), ("type", row.Type.ToString()), ("level", row.Level), ("startAt", At(start)),
            ("endAt", At(start.AddDays(row.Days))), ("duration", -1), ("task", row.Task), ("unlockCharacters", row.UnlockCharacters), ("unlockFunFacts", ""));
    }

    /// <summary>Easter Sunday, the first after the full moon in spring.</summary>
    public static DateOnly Easter(int year)
    {
        var (golden, century) = (year % 19, year / 100);
        var moon = (century - century / 4 - (8 * century + 13) / 25 + 19 * golden + 15) % 30;
        moon -= moon / 28 * (1 - moon / 28 * (29 / (moon + 1)) * ((21 - golden) / 11));
        var weekday = (year + year / 4 + moon + 2 - century + century / 4) % 7;
        var days = moon - weekday;
        var month = 3 + (days + 40) / 44;
        return new(year, month, days + 28 - 31 * (month / 4));
    }
}
