using Brisklume;
using WqKit;

namespace ServiceTests;

public sealed class KilledPurchaseTests : ShopTest
{
    /// <summary>The player's files as they were when the program was killed, and whether something had been sold by then.</summary>
    sealed record Moment(string Name, string Files, bool IsSold);

    readonly List<Moment> _moments = [];
    bool _isSold;

    void Remember(string name)
    {
        var copy = Directory.CreateDirectory(Folders.Data + "-killed" + _moments.Count).FullName;
        foreach (var file in Directory.GetFiles(Folders.Data)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        _moments.Add(new(name, copy, _isSold));
    }

    void OnWritten(string path)
    {
        _isSold |= path.EndsWith("till.db", StringComparison.Ordinal);
        Remember(Path.GetFileName(path));
    }

    /// <summary>Killed in whatever moment, the player has what was sold, once, and nothing that wasn't.</summary>
    [Fact]
    public void What_was_paid_for_is_given_once()
    {
        Game.SaveData();
        FileUtil.Written += OnWritten;
        EventManager.RegisterEvent<WqPurchasePurchaseEvent, string, string>(WqPurchaseManager.PurchaseEvent, (kind, _, _) => Remember($"{kind}"));
        EventManager.RegisterEvent<string, WqPurchaseResult, string>(WqPurchaseManager.PurchaseFinished, (_, _, _) => Remember("finished"));
        EventManager.RegisterEvent(PurchaseRecord.PurchaseRecordUpdateEvent, () => Remember("given, but not saved"));
        try
        {
            BuyCoins();
            Remember("at the till");
            Box<TillBox>().OnBuy();
            for (var i = 0; i < 4; i++)
            {
                Remember("the shop closes");
                Runner.Advance(0.25);
            }
            Box<PurchasePromptBox>().OnContinue();
            for (var i = 0; i < 5; i++)
            {
                Remember("coins fly");
                Runner.Advance(0.5);
            }
        }
        finally { FileUtil.Written -= OnWritten; }
        Assert.Equal((3200, 499), (User.Cash, User.GetPurchaseRMCount(0, int.MaxValue)));
        Assert.InRange(_moments.Count, 20, 60);
        Assert.Contains(_moments, static moment => !moment.IsSold);

        foreach (var moment in _moments)
        {
            var files = moment.Files;
            for (var start = 0; start < 2; start++)
            {
                using var next = new NextRun(files);
                Assert.Equal((moment.Name, moment.IsSold ? (3200, 499) : (500, 0)), (moment.Name, (next.Coins, next.Bought)));
                Assert.False(next.HasMore);
                Assert.Empty(next.Errors);
                Directory.Delete(files, true);
                files = Directory.CreateDirectory(moment.Files + "again").FullName;
                foreach (var file in Directory.GetFiles(next.Files)) File.Copy(file, Path.Combine(files, Path.GetFileName(file)));
            }
        }
    }
}
