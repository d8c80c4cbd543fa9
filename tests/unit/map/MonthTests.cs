using Brisklume;
using TaskStatus = Brisklume.TaskStatus;

namespace MapTests;

public sealed class MonthTests : HurriedPlayer
{
    DateTimeOffset _evening;
    double _since;

    DateTimeOffset Now() => _evening.AddSeconds(Clock.UnscaledTime - _since);

    /// <summary>
    /// Three stars an evening at seven, wherever the player is: first at home, from the tenth day on in Japan, from the fifteenth in New York. On the
    /// twentieth the clock is two days slow. The program is closed on every fourth day, and else it stays open over night.
    /// </summary>
    [Fact]
    public void Thirty_days()
    {
        for (var day = 0; day < 30; day++)
        {
            var isSlow = day == 20;
            (_evening, _since) = (new(new DateTime(2024, 5, isSlow ? 22 : 4, 19, 0, 0).AddDays(isSlow ? 0 : day), TimeSpan.FromHours(day < 10 ? 2 : day < 15 ? 9 : -5)), Clock.UnscaledTime);
            if (day % 4 == 0)
            {
                _since = 0;
                Restart(Now);
            }
            Runner.Advance(6);
            var (chest, builds) = (User.dailybonus.dayIndex, User.GetTasks(TaskStatus.Build));
            Assert.True(User.EnergyStatus.IsFull);
            User.StarInfo.AddStar(3, TrackGotSource.PassLevel);
            Play(6000, static () => false);
            // What was begun two days ahead takes all of its time anew.
            if (isSlow) Play(60000, () => builds.TrueForAll(static task => User.GetTaskInfo(task).Status == TaskStatus.Finish));
            Assert.Equal((day, isSlow ? 0 : 1), (day, User.dailybonus.dayIndex - chest));
            Assert.All(builds, static task => Assert.Equal(TaskStatus.Finish, User.GetTaskInfo(task).Status));
            User.EnergyStatus.UnLimitEnergyRemainTime = 0;
            User.EnergyStatus.ReduceEnergy(5);
        }
        Assert.Equal(90, User.StarInfo.Star + User.StarInfo.StarSpent);
        // Whether there is one about this version, too, depends on what the map was free for first: that or the letter box.
        Assert.Equal(User.GetTasks(TaskStatus.Finish).SelectMany(static task => TaskConfig.Current.GetItem(task)!.localMailWhenFinish).Order(),
            MailManager.current.MailDatas.Select(static letter => letter.ID).Where(static id => id != CommonConfig.GameVersion).Order());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Nell_tells_of_the_chest_once_a_day_and_opens_it()
    {
        Enter();
        Until(static () => CutsceneManager.Current!.Has(VuzUIDailyBonusEntry.CUTSCENE_NAME));
        Assert.True(User.dailybonus.hasShowTipToday);
        MapManager.Current!.ClickObject("C1");
        Until(static () => IsOffered("DailyBonusBox/Panel/Claim"));
        Assert.Empty(Errors);
    }
}
