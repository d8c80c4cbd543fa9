namespace Brisklume;

/// <summary>How busy rivals of one kind are, and how good. All of it is drawn anew for each of them.</summary>
public abstract class RivalPace
{
    /// <summary>Minutes from one level to the next.</summary>
    public abstract int LevelTime { get; }

    public abstract int DrawLevelsOfDay();
    public abstract int DrawGain();

    /// <summary>Minutes after the day's beginning at which he begins to play.</summary>
    public virtual int DrawStart() => 0;

    /// <summary>What he has before the first level.</summary>
    public virtual int DrawLead() => 0;

    /// <summary>With both of its ends.</summary>
    protected static int Draw(int min, int max) => Rng.Range(min, max + 1);
}

/// <summary>Somebody whom the game makes up for a race. Each day he plays some levels, one after the other.</summary>
public sealed class RaceRival
{
    public const int Day = 86400;

    /// <summary>The key of a name that the game has made up, for that is another one in each language; or somebody's real name.</summary>
    public string name = "";

    /// <summary>The number of his portrait.</summary>
    public int avatar;
    public int score;

    /// <summary>Until when he has played, in UTC seconds; 0 before the race.</summary>
    public long lastRefreshTime;

    /// <summary>The levels of this day, those of them that he has played, and the second of the day at which he begins.</summary>
    int _maxLevelPerDay, _levelPassedCurDay, _startRefreshSec;

    public void Members(SavedMembers members)
    {
        members.Is(nameof(name), ref name);
        members.Is("defaultHeadIconID", ref avatar);
        members.Is(nameof(score), ref score);
        members.Is(nameof(lastRefreshTime), ref lastRefreshTime);
        members.Is("maxLevelPerDay", ref _maxLevelPerDay);
        members.Is("levelPassedCurDay", ref _levelPassedCurDay);
        members.Is("startRefreshSec", ref _startRefreshSec);
    }

    /// <summary>Plays on until now. Days are counted from the race's beginning, wherever the player is.</summary>
    public void PlayOn(RivalPace pace, long opened, long now)
    {
        if (lastRefreshTime == 0)
        {
            lastRefreshTime = opened;
            score += pace.DrawLead();
            BeginDay(pace);
        }
        for (var step = pace.LevelTime * 60; now - lastRefreshTime >= step; lastRefreshTime += step)
        {
            var time = lastRefreshTime + step;
            if (DayOf(time) > DayOf(lastRefreshTime)) BeginDay(pace);
            if (_levelPassedCurDay >= _maxLevelPerDay || DayOf(time) == DayOf(now) && (time - opened) % Day < _startRefreshSec) continue;
            _levelPassedCurDay++;
            score += pace.DrawGain();
        }

        long DayOf(long time) => (time - opened) / Day;
    }

    void BeginDay(RivalPace pace) => (_maxLevelPerDay, _levelPassedCurDay, _startRefreshSec) = (pace.DrawLevelsOfDay(), 0, pace.DrawStart() * 60);
}
