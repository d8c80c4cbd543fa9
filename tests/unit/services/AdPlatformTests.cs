using Brisklume;

namespace ServiceTests;

/// <summary>What the game makes of whoever pays for films, and for banners below its levels.</summary>
public sealed class AdPlatformTests : PlayerTests.PlayerTest
{
    sealed class Platform : AdPlatform
    {
        public static Platform? Current { get; private set; }
        public string Banner = "";

        protected override void OnCreate() => Current = this;
        public override bool NeedsNetwork => true;
        public override bool Offers(AdFormat format) => format == AdFormat.Banner;
        public override void Load(AdFormat format) { }
        public override bool IsReady(AdFormat format) => true;
        public override void Show(AdFormat format) => Banner += "shown ";
        public override void Hide(AdFormat format) => Banner += "hidden ";
        public void Click() => Tell(AdFormat.Banner, AdNews.Clicked);
        public void Pay() => TellPaid(new(0.02, "unit", "below", "network"));
    }

    [Fact]
    public void Who_clicks_on_banners_without_end_sees_none_until_tomorrow()
    {
        var template = new SceneObject("ads");
        template.Add<Platform>();
        Assets.Add("Services/AdPlatform", template);
        new SceneObject("tracker").Add<Tracker>();
        new SceneObject("films").Add<GoogleMobileAdsScript>();
        Step(2);
        var now = Clock.Now;
        // The lambda reads the variable, so assigning to now later moves the clock.
        Clock.Wall = () => now;
        var platform = Platform.Current!;
        GoogleMobileAdsScript.VisbileBanner(true);
        for (var i = 0; i < 3; i++) platform.Click();
        GoogleMobileAdsScript.VisbileBanner(true);
        Assert.False(GoogleMobileAdsScript.instance!.ShowOrHide(AdFormat.Banner));
        // The second request added no "shown ", so three clicks are enough to keep the banner
        // away. Each entry in the log ends in a space, hence the one before the quote.
        Assert.Equal("shown hidden ", platform.Banner);
        now = now.AddDays(1);
        GoogleMobileAdsScript.VisbileBanner(true);
        Assert.Equal("shown hidden shown ", platform.Banner);

        platform.Pay();
        Runner.Quit();
        // Three clicks give one warning, and the 0.02 from Pay arrives as Revenue. Trim removes
        // the space left where an action shows no value.
        Assert.Equal("ANA_ads_click, ANA_ads_click, ANA_ads_click, ANA_ads_warning, ad_revenue Revenue=0.02", string.Join(", ", Written()
            .Where(static json => json.GetString("action", "").StartsWith('A') || json.GetString("action", "") == "ad_revenue")
            .Select(static json => (json["action"]!.s + " " + (json["action"]!.s == "ad_revenue" ? json["v1"]!.s : "")).Trim())));
    }
}
