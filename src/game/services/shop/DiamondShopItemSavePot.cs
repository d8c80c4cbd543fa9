using WqKit;

namespace Brisklume;

/// <summary>The card with the piggy bank, which holds what the player has saved.</summary>
public sealed class DiamondShopItemSavePot : DiamondShopItem
{
    public SaveMoneyPig pig;
    public Text TimeText;

    /// <summary>What the pig says.</summary>
    public UITextLanguage SpeakBubbleText;

    /// <summary>All that is seen.</summary>
    public SceneObject content;

    readonly Countdown _timeLeft = new();

    public void InitSavePot(DiamondShopBox box, SaveMoneyActivityController controller, PaySourceVia source)
    {
        if (SaveMoneyActivityController.Product is not { } product) return;
        Show(box, product.iapID, source);
        price.Content = WqPurchaseManager.Instance?.PriceStringOfItem(product.iapID) ?? "";
        num?.Content = StringUtil.FormatNum(controller.GetMoney(), 6);
        Text_name?.langKeyTail = product.iapKey;
        pig.Show(controller.GetMoney());
        SpeakBubbleText.langKeyTail = controller.Mood;
    }

    /// <summary>Takes the room of the next card as well: below it in a wide window, beside it in an upright one.</summary>
    /// <param name="spacing">Between two cards.</param>
    public void Spread(bool wide, Vector2 spacing)
    {
        var more = (Object.Rect!.Size + spacing) * (wide ? Vector2.UnitY : Vector2.UnitX);
        content.Rect!.Resize(Object.Rect.Size + more);
        content.Rect.At = more * new Vector2(0.5f, -0.5f);
        pig.Object.Rect!.At = wide ? new(0, -300) : new(-200, -104);
        pig.Object.LocalScale = new(wide ? 1.06f : 0.68f);
        SpeakBubbleText.Object.Parent!.Rect!.At = wide ? new(24, -92) : new(110, -88);
    }

    protected override void OnUpdate() => _timeLeft.Show(TimeText, SaveMoneyActivityController.Current?.GetUserModel().timeLeft ?? 0);

    public override void OnBuy()
    {
        if (!DiamondShopBox.IsBuying) SaveMoneyActivityController.Current?.BreakSavePot(Source, base.OnBuy, static () => { });
    }
}
