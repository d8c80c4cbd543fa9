using Brisklume;

namespace ServiceTests;

/// <summary>A new player with 500 coins, boxes and a shop.</summary>
public abstract class ShopTest : LevelPlayTests.LevelBoxTest
{
    protected static T Box<T>() where T : PopupPanel => Holder.GetInChildren<T>() ?? throw new InvalidOperationException($"There is no {typeof(T).Name}, but {Layers()}");

    protected static WqPurchaseManager Purchases => WqPurchaseManager.Instance!;

    protected ShopTest() => Begin();

    static void Begin()
    {
        GameServices.Start(Game.Object);
        ActivityManager.Instance!.OnGameInited();
        PromotionManager.Instance!.Init();
        Game.isLaunched = true;
        if (UserInfo.Current == null) Assets.Find<SceneObject>("UserInfo")!.Clone(UIManager.Instance!.GetHolderByType(UIHolderType.Info)!);
        Step(2);
    }

    /// <summary>Opens the shop and presses the button of its second pack: 2700 coins.</summary>
    protected static void BuyCoins()
    {
        Manager.ShowDiamondShopBox(new(PaySourceVia.UserBar, null, null, "Coins"), false);
        Runner.Advance(1);
        Box<DiamondShopBox>().items[1].OnBuy();
        Runner.Advance(1);
    }

    /// <summary>The game is started again with the files of a folder, and the player takes whatever it has for him.</summary>
    protected sealed class NextRun : LevelPlayTests.LevelBoxTest
    {
        public NextRun(string files)
        {
            Folders.Data = files;
            Game.InitUser();
            Begin();
            var notice = new OrderActionPurchaseNotice();
            for (var i = 0; i < 3 && notice.Execute(); i++)
            {
                Runner.Advance(1);
                Box<PurchasePromptBox>().OnContinue();
                Runner.Advance(4);
            }
        }

        public string Files => Folders.Data;
        public int Coins => User.Cash;
        public new IReadOnlyList<string> Errors => base.Errors;
        public int Bought => User.GetPurchaseRMCount(0, int.MaxValue);
        public bool HasMore => Purchases.Pending.Any();
    }
}
