namespace Brisklume;

public sealed partial class BalloonActivityUserModel
{
    /// <summary>A rival. Each day he begins at another time and plays some levels, one after the other.</summary>
    public sealed class NPCModel
    {
        const int Day = 86400;

        public string name = "";

        /// <summary>The number of his portrait.</summary>
        public int avatar;
        public int bombCount;

        /// <summary>Until when he has played, in UTC seconds; 0 before the race.</summary>
        public long lastRefreshTime;

        /// <summary>The levels of this day, those of them that he has played, and the second of the day at which he begins.</summary>
        int _maxLevelPerDay, _levelPassedCurDay, _startRefreshSec;

        public void Members(SavedMembers members)
        {
            members.Is(nameof(name), ref name);
            members.Is("defaultHeadIconID", ref avatar);
            members.Is(nameof(bombCount), ref bombCount);
            members.Is(nameof(lastRefreshTime), ref lastRefreshTime);
            members.Is("maxLevelPerDay", ref _maxLevelPerDay);
            members.Is("levelPassedCurDay", ref _levelPassedCurDay);
            members.Is("startRefreshSec", ref _startRefreshSec);
        }

        /// <summary>Plays on until now. Days are counted from the race's beginning, wherever the player is.</summary>
        public void RefreshBombCount(BalloonActivityConfig.NPCGroupConf group, long opened, long now, int playerBombCount)
        {
            if (lastRefreshTime == 0)
            {
                (lastRefreshTime, bombCount) = (opened, Draw(group.minStartBombs, group.maxStartBombs));
                BeginDay(group);
            }
            if (playerBombCount > 0 && playerBombCount >= group.comboJudgeBoomCount) bombCount += playerBombCount * (Draw(group.minComboBoomPer, group.maxComboBoomPer) / 100);
            for (var step = group.refreshTimeGap * 60; now - lastRefreshTime > step; lastRefreshTime += step)
            {
                var time = lastRefreshTime + step;
                if (DayOf(time) > DayOf(lastRefreshTime)) BeginDay(group);
                if (_levelPassedCurDay >= _maxLevelPerDay || DayOf(time) == DayOf(now) && (time - opened) % Day < _startRefreshSec) continue;
                _levelPassedCurDay++;
                bombCount += Draw(group.minBoomCountPerMission, group.maxBoomCountPerMission);
            }

            long DayOf(long time) => (time - opened) / Day;
        }

        void BeginDay(BalloonActivityConfig.NPCGroupConf group) =>
            (_maxLevelPerDay, _levelPassedCurDay, _startRefreshSec) = (GetMaxLevelPerDay(group), 0, Draw(0, group.refreshTime) * 60);

        static int GetMaxLevelPerDay(BalloonActivityConfig.NPCGroupConf group) => Draw(group.minRefreshTimeDuration, group.maxRefreshTimeDuration) / group.refreshTimeGap;

        static int Draw(int min, int max) => Rng.Range(min, max + 1);
    }
}
