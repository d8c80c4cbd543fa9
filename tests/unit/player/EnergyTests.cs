using Brisklume;
using WqKit;

namespace PlayerTests;

public sealed class EnergyTests : PlayerTest
{
    static string Save(int energy, DateTimeOffset time) =>
        $"{{\"dataVersion\":8,\"energyStatus\":{{\"energy\":{energy},\"lastEnergyTime\":\"{time.ToUnixTimeSeconds()}\"}}}}";

    static EnergyStatus Energy(string save) => NewPlayer(save).EnergyStatus;

    /// <summary>Lives, and seconds to the next one, when the player comes back after so many seconds.</summary>
    [Theory]
    [InlineData(4, 3700, 5, 1700)]
    [InlineData(1, 1799, 1, 1)]
    [InlineData(1, 1800, 2, 1800)]
    [InlineData(0, 2 * 1800 + 30, 2, 1770)]
    [InlineData(0, 13 * 3600, 5, 1800)]
    [InlineData(0, 400 * 86400, 5, 1800)]
    [InlineData(2, -86400, 2, 1800)]
    public void Lives_come_back_while_the_player_is_away(int energy, int away, int expected, int next)
    {
        Now = Noon.AddSeconds(away);
        var status = Energy(Save(energy, Noon));
        // What has passed of the next wait still counts a moment later.
        for (var i = 0; i < 2; i++)
        {
            status.RecoverLife(true);
            Assert.Equal((expected, next, expected - energy), (status.Energy, status.lastEnergyCount, status.OfflineEnergyRecover));
        }
    }

    [Fact]
    public void A_new_player_has_all_lives_and_the_first_one_spent_starts_the_wait()
    {
        var status = NewPlayer().EnergyStatus;
        Assert.Equal(0, status.Energy);
        status.RecoverLife(false);
        Assert.True(status.IsFull);

        Now = Noon.AddDays(1);
        status.ReduceEnergy(1);
        Assert.Equal((4, 1800), (status.Energy, status.lastEnergyCount));
        Now = Noon.AddDays(1).AddSeconds(1000);
        status.ReduceEnergy(1);
        status.RecoverLife(false);
        Assert.Equal((3, 800), (status.Energy, status.lastEnergyCount));
        status.AddEnergy(9, TrackGotSource.VideoAds, false);
        status.ReduceEnergy(7);
        Assert.Equal(0, status.Energy);
    }

    /// <summary>Over midnight, with the clock set forth and back: a life takes half an hour at most, and none is ever taken away.</summary>
    [Fact]
    public void No_change_of_the_clock_keeps_lives_away()
    {
        var status = Energy(Save(1, Noon));
        Now = new(2024, 5, 4, 23, 59, 59, TimeSpan.FromHours(2));
        status.RecoverLife(false);
        Assert.True(status.IsFull);
        status.ReduceEnergy(4);
        Now = new(2024, 5, 5, 0, 29, 59, TimeSpan.FromHours(2));
        status.RecoverLife(false);
        Assert.Equal((2, 1800), (status.Energy, status.lastEnergyCount));

        // The zone changes on a journey, the moment doesn't.
        Now = new(2024, 5, 4, 15, 29, 59, TimeSpan.FromHours(-7));
        status.RecoverLife(false);
        Assert.Equal((2, 1800), (status.Energy, status.lastEnergyCount));

        foreach (var (days, seconds, lives) in ((int, int, int)[])[(-3, 0, 2), (-3, 1799, 2), (-3, 1800, 3), (-9, 0, 3), (-9, 1800, 4)])
        {
            Now = Noon.AddDays(days).AddSeconds(seconds);
            Clock.RealSource = () => seconds;
            status.RecoverLife(false);
            Assert.Equal(lives, status.Energy);
        }
    }

    /// <summary>Set to tomorrow the clock brings lives, but only once: in the same run, and when the game was closed meanwhile.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_clock_that_is_set_to_and_fro_brings_no_lives_twice(bool closed)
    {
        var user = NewPlayer(Save(0, Noon));
        foreach (var (hours, lives) in ((int, int)[])[(24, 5), (0, 0), (24, 0), (1, 0), (20, 0), (25, 2)])
        {
            var save = Text(user);
            Now = Noon.AddHours(hours);
            if (closed) user = NewPlayer(save);
            user.EnergyStatus.RecoverLife(false);
            Assert.Equal((hours, lives), (hours, user.EnergyStatus.Energy));
            user.EnergyStatus.ReduceEnergy(lives);
        }
    }

    /// <summary>Whoever has played with a wrong clock has all his lives again on the next evening after it was put right.</summary>
    [Theory]
    [InlineData(7, false), InlineData(7, true), InlineData(400, true), InlineData(-7, false), InlineData(-7, true)]
    public void A_clock_that_was_wrong_costs_no_lives_later(int days, bool closed)
    {
        var user = NewPlayer(Save(0, Noon));
        foreach (var (hours, lives) in ((int, int)[])[(days * 24, days > 0 ? 5 : 0), (days * 24 + 3, 5), (3, days > 0 ? 0 : 5), (24, 5), (48, 5)])
        {
            var save = Text(user);
            Now = Noon.AddHours(hours);
            if (closed) user = NewPlayer(save);
            user.EnergyStatus.RecoverLife(false);
            Assert.Equal((hours, lives), (hours, user.EnergyStatus.Energy));
            user.EnergyStatus.ReduceEnergy(lives);
        }
    }

    [Fact]
    public void Unlimited_lives_cost_nothing_and_end_with_all_lives()
    {
        var user = NewPlayer(Save(2, Noon));
        var status = user.EnergyStatus;
        user.GetAward(new SystemAwardItem(SysteItemType.UnlimitEnergy, 0, 3600), TrackGotSource.IAP);
        Now = Noon.AddSeconds(600);
        status.RecoverLife(false);
        user.GetAward(new SystemAwardItem(SysteItemType.UnlimitEnergy, 0, 3600), TrackGotSource.IAP);
        status.ReduceEnergy(1);
        Assert.Equal((5, 2, 6600, true), (status.Energy, status.RealEnegy, status.UnLimitEnergyRemainTime, status.NeedShowUnLimitEnergyTips));

        // Set back, the clock takes nothing; set forth, it ends the time.
        Now = Noon.AddDays(-1);
        status.RecoverLife(false);
        Assert.Equal(6600, status.UnLimitEnergyRemainTime);
        Now = Noon.AddDays(-1).AddSeconds(6599);
        status.RecoverLife(false);
        Assert.Equal((1, 2), (status.UnLimitEnergyRemainTime, status.RealEnegy));

        var saved = Text(user);
        Now = Noon;
        status = Energy(saved);
        status.RecoverLife(false);
        Assert.Equal((0, 5, false), (status.UnLimitEnergyRemainTime, status.RealEnegy, status.IsUnLimitEnergy));
    }

    /// <summary>A grant that doesn't run yet is replaced by the next; what is taken is taken at once.</summary>
    [Fact]
    public void Unlimited_time_runs_from_the_moment_it_is_asked_to()
    {
        var status = NewPlayer().EnergyStatus;
        var changes = new List<object?>();
        ModelBinder.BindProp(nameof(ModelPropKey.UserUnlimitedEnergy), changes.Add);
        status.AddUnLimitTime(100, TrackGotSource.IAP);
        status.AddUnLimitTime(200, TrackGotSource.IAP);
        Assert.False(status.IsUnLimitEnergy);
        status.UpdateUnlimitedEnergyTime(TrackGotSource.IAP);
        status.AddUnLimitTime(-50, TrackGotSource.Cheat);
        status.AddUnLimitTime(-500, TrackGotSource.Cheat);
        Assert.Equal([200, -50, -500], changes);
        Assert.Equal(0, status.UnLimitEnergyRemainTime);
    }
}
