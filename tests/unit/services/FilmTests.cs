/*
 * These tests press the buttons that offer films, let simulated time run and compare lives, coins
 * and remaining films with what is expected. Most start from OpenLives, which brings the player
 * into a state where no rule is against a film and returns the button of the energy box.
 * LocalCinema.Answer decides what the cinema does, while SlowPlatform takes its place where a
 * reward has to come late. The rules for limits, groups and waiting times are checked on
 * VideoAdsModel, partly with a clock that the test moves.
 */
using Brisklume;
using WqKit;

namespace ServiceTests;

/// <summary>Films that are watched for a gift.</summary>
public sealed class FilmTests : ShopTest
{
    static VideoAdsModel Films => User.videoAdsModel;
    /// <summary>
    /// Read anew at each use, so within a NextRun it tells what that run has loaded from its files.
    /// </summary>
    static (int Lives, int Films) Owned => (User.EnergyStatus.Energy, Films.remainCountEnergy);

    /// <summary>Somebody with two lives who plays for some weeks already.</summary>
    static AdsButtonEnergy OpenLives()
    {
        User.LevelStatus.Reset(120);
        // An empty save wipes what an earlier state may have left: no unlock time lies ahead, and
        // three films for lives remain, so Owned starts as (2, 3).
        Films.DeserializeFromJson(WqJSONObject.CreateDict());
        User.EnergyStatus.Energy = 2;
        Step();
        Manager.ShowEnergyBox(new(), PopupPanelWayType.Normal);
        Runner.Advance(1);
        // Looks among inactive objects too, because the button may be hidden by a rule.
        return Box<EnergyBox>().Object.GetInChildren<AdsButtonEnergy>(inactive: true)!;
    }

    /// <summary>Killed in whatever moment: who has seen the film has its life, once, and who hasn't has none.</summary>
    [Fact]
    public void A_film_is_worth_its_gift_once()
    {
        var button = OpenLives();
        Game.SaveData();
        button.ShowAds();
        var moments = new List<(string Files, (int, int) Owned)>();
        // Each round copies the files first and then moves on, so the first copy is from the
        // moment of the press. Twelve steps of 0.9 seconds lead to 10.8, eight of 0.1 look closely
        // at the time up to 11.6, and four long ones follow.
        for (var i = 0; i < 24; i++)
        {
            var copy = Directory.CreateDirectory($"{Folders.Data}-killed{i}").FullName;
            foreach (var file in Directory.GetFiles(Folders.Data)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
            moments.Add((copy, Owned));
            Runner.Advance(i is > 11 and < 20 ? 0.1 : 0.9);
        }
        Assert.Equal((3, 2), Owned);
        // Of 24 moments at least five must lie before the gift and five after it; otherwise the
        // loop below would prove little.
        Assert.InRange(moments.Count(static moment => moment.Owned == (2, 3)), 5, 19);
        foreach (var (files, owned) in moments)
        {
            using var next = new NextRun(files);
            // Files and memory must agree at each moment: a life without the film counted, or the
            // reverse, would fail here.
            Assert.Equal(owned, Owned);
        }
    }

    /// <summary>Seen to its end, left early, or torn: the music plays again, and only the first is worth something.</summary>
    [Theory]
    [InlineData("seen", 3, 2, "# EnergyBox")]
    [InlineData("left", 2, 3, "# EnergyBox")]
    [InlineData("torn", 2, 3, "EnergyBox # Alert_NoAds")]
    public void Music_comes_back_after_every_film(string end, int lives, int films, string boxes)
    {
        SoundManager.InitInstance();
        SoundManager.PlayMapBGM(MapType.House);
        var button = OpenLives();
        if (end == "torn") LocalCinema.Answer = CinemaAnswer.TornFilm;
        button.ShowAds();
        if (end != "torn")
        {
            // A second press while the film is on must not count: "seen" still ends with one life
            // more and one film less.
            button.ShowAds();
            Runner.Advance(5);
            Assert.False(SoundManager.Instance!.bgMusic.Playing);
            if (end == "left") Press(Key.Back);
            else Runner.Advance(10);
        }
        Runner.Advance(2);
        Assert.True(SoundManager.Instance!.bgMusic.Playing);
        Assert.Equal((lives, films, boxes), (User.EnergyStatus.Energy, Films.remainCountEnergy, Layers()));
        Assert.Null(Cinema.Current);
    }

    sealed class SlowPlatform : AdPlatform
    {
        public override bool NeedsNetwork => false;
        public override bool Offers(AdFormat format) => true;
        public override void Load(AdFormat format) { }
        public override bool IsReady(AdFormat format) => true;
        /// <summary>
        /// The film closes as soon as it is shown, and nothing is said of a reward until the test
        /// calls Reward.
        /// </summary>
        public override void Show(AdFormat format) => Tell(format, AdNews.Hidden);
        public override void Hide(AdFormat format) { }
        public void Reward() => Tell(AdFormat.Rewarded, AdNews.Rewarded);
    }

    /// <summary>Some platforms tell only after the film has closed that it was seen; by then the player may have closed the box, too.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_reward_that_is_told_late_still_comes_once(bool boxIsOpen)
    {
        var template = new SceneObject("ads");
        template.Add<SlowPlatform>();
        Assets.Add("Services/AdPlatform", template);
        new SceneObject("films").Add<GoogleMobileAdsScript>();
        Step(2);
        OpenLives().ShowAds();
        // Closing alone gives no life and uses up no film.
        Assert.Equal((2, 3), Owned);
        if (!boxIsOpen) Box<EnergyBox>().OnClose();
        Runner.Advance(2);
        var platform = GoogleMobileAdsScript.instance!.Object.GetInChildren<SlowPlatform>()!;
        platform.Reward();
        // The same reward told twice must end in (3, 2), not (4, 1).
        platform.Reward();
        Runner.Advance(2);
        Assert.Equal((3, 2), Owned);
    }

    [Fact]
    public void Where_there_is_no_film_there_will_be_one_soon()
    {
        var button = OpenLives();
        button.ShowAds();
        // Set after the press, so the film that is running stays and it is the next one that is
        // missing.
        LocalCinema.Answer = CinemaAnswer.NoFilm;
        Runner.Advance(2);
        Cinema.Current!.Leave();
        Step();
        Assert.Equal((false, VideoAdsTrackHideEntryReason.NotReady), (button.Object.ActiveSelf, button.hideReason));
        Runner.Advance(2.1);
        Assert.False(button.CheckVisible());
        // Nobody presses anything from here on: the game has to ask for a film again by itself
        // within 4.1 seconds.
        LocalCinema.Answer = CinemaAnswer.Film;
        Runner.Advance(4.1);
        Assert.True(button.CheckVisible());
    }

    /// <summary>The first rule that is against a film.</summary>
    [Theory]
    [InlineData(VideoAdsTrackHideEntryReason.None)]
    [InlineData(VideoAdsTrackHideEntryReason.LevelNotEnough)]
    [InlineData(VideoAdsTrackHideEntryReason.HasPaid)]
    [InlineData(VideoAdsTrackHideEntryReason.InstallDayLimit)]
    [InlineData(VideoAdsTrackHideEntryReason.GlobalCountEnough)]
    [InlineData(VideoAdsTrackHideEntryReason.CountEnough)]
    public void Films_are_offered_by_their_rules(VideoAdsTrackHideEntryReason reason)
    {
        var button = OpenLives();
        // Each line breaks one rule of a state that otherwise allows films. Level 49 is one short
        // of the 50 that Films_come_back_with_time shows to be enough.
        if (reason == VideoAdsTrackHideEntryReason.LevelNotEnough) User.LevelStatus.Reset(49);
        if (reason == VideoAdsTrackHideEntryReason.HasPaid) User.adsPaid = true;
        if (reason == VideoAdsTrackHideEntryReason.InstallDayLimit) Films.DeserializeFromJson(NewPlayer());
        if (reason == VideoAdsTrackHideEntryReason.GlobalCountEnough) Films.remainCountTotal = 0;
        if (reason == VideoAdsTrackHideEntryReason.CountEnough) Films.remainCountEnergy = 0;
        button.CheckVisibleAndSetActive();
        Assert.Equal((reason, reason == VideoAdsTrackHideEntryReason.None), (button.hideReason, button.Object.ActiveSelf));
    }

    /// <summary>A new player is in a group for life, and each group has limits of its own.</summary>
    [Theory]
    [InlineData("f", 0, 10)]
    [InlineData("4", 1, 8)]
    [InlineData("b", 2, 12)]
    [InlineData("?", 0, 10)]
    public void The_last_digit_of_the_installation_decides_how_many_films_there_are(string device, int group, int films)
    {
        Prefs.Set("DeviceId", device);
        // The group must be chosen before Reset, which fills the counts by its limits. The
        // expected groups fit the hexadecimal digit modulo 3: f is 15 and gives 0, 4 gives 1, b is
        // 11 and gives 2. A character that is no such digit ends in group 0.
        Films.RandomAdsConfigIndex();
        Films.Reset();
        Assert.Equal((group, films), (Films.adsConfigIndex, Films.remainCountTotal));
    }

    static WqJSONObject NewPlayer()
    {
        var json = WqJSONObject.CreateDict();
        // The unlock time lies 1000 seconds ahead, so the model still counts as locked.
        json.Add("nextUnlockTimeGlobal", TimeUtil.GetUTCTimestamp(true) + 1000);
        return json;
    }

    /// <summary>A new player is left alone for a week. From then on there are new films after 20 hours, whatever happens to the clock.</summary>
    [Fact]
    public void Films_come_back_with_time()
    {
        var start = Clock.Now;
        var now = start;
        Clock.Wall = () => now;
        var films = new VideoAdsModel(User);
        films.Reset();
        // True means that films are still locked; a second after the seventh day they no longer
        // are.
        Assert.True(films.CheckUnlockLimit());
        now = start.AddDays(7).AddSeconds(1);
        Assert.False(films.CheckUnlockLimit());
        User.LevelStatus.Reset(49);
        films.Refresh();
        // Below level 50 the waiting time doesn't even begin, and -1 stays as the mark for that.
        Assert.Equal(-1, films.nextResetTimeTotal);
        User.LevelStatus.Reset(50);
        films.Refresh();
        films.remainCountTotal = films.remainCountTask = 0;
        now = now.AddHours(20);
        films.Refresh();
        // Exactly 20 hours aren't enough; the counts are filled one second later.
        Assert.Equal(0, films.remainCountTotal);
        now = now.AddSeconds(1);
        films.Refresh();
        Assert.Equal((10, 3), (films.remainCountTotal, films.remainCountTask));
        films.remainCountTotal = 1;
        now = start.AddDays(-300);
        films.Refresh();
        // With the clock set back 300 days, the old reset time would be almost a year away. It is
        // drawn in to 20 hours (72000 seconds) from the new time, and the one film left is neither
        // lost nor added to.
        Assert.Equal((1, TimeUtil.GetUTCTimestamp(true) + 72000), (films.remainCountTotal, films.nextResetTimeTotal));
        Assert.False(films.CheckUnlockLimit());
    }

    /// <summary>From the box with the coins of one film the next can be watched; its coins come on top, and the counter tells the truth in the end.</summary>
    [Fact]
    public void One_film_leads_to_the_next()
    {
        OpenLives();
        Box<EnergyBox>().OnClose();
        Runner.Advance(1);
        Manager.ShowVideoAdsRewardBox();
        Runner.Advance(2);
        var box = Box<VideoAdsRewardBox>();
        box.Object.GetInChildren<AdsButtonTaskReward>()!.ShowAds();
        Runner.Advance(20);
        // The 50 coins are owned as soon as the film is over, while the counter still shows 500.
        // Closing the box brings the counter to 550 and must not pay again.
        Assert.Equal((550, 2, "500"), (User.Cash, Films.remainCountTask, UserInfo.Current!.goldPropertyView.text.Content));
        box.RewardAndClose();
        Runner.Advance(4);
        Assert.Equal((550, "550", ""), (User.Cash, UserInfo.Current.goldPropertyView.text.Content, Layers()));
    }
}
