using System.Globalization;

namespace Brisklume;

/// <summary>A start booster in the box from which a level starts.</summary>
public sealed class Prop : Component
{
    /// <summary>Its looks: closed, closed although the player has won some, open, taken along, with a number, and with none left.</summary>
    public SceneObject lockedView, lockedHalfView, unlockedView, selectedView, numView, addView;
    public Text numLabel;
    public Image itemRender;

    /// <summary>Says from which level on it is open.</summary>
    public UITextLanguage unlockLabel;

    public Action<Prop>? touchHander { get; private set; }

    public void RegistTouchHander(Action<Prop> hander) => touchHander = hander;
    public void OnClick() => touchHander?.Invoke(this);

    public void SetModel(StartPropModel model)
    {
        var won = model is { locked: true, num: > 0 };
        Get<Button>()?.Interactable = !model.locked;
        lockedView.SetActive(model.locked && !won);
        lockedHalfView.SetActive(won);
        unlockedView.SetActive(!model.locked);
        if (model.locked) unlockLabel.arg = $"{PropConfig.Current.GetPropItemByEnum(model.type)?.UnlockLevel}";
        if (won)
        {
            lockedHalfView.Find<Image>("daoju")!.Picture = AssetUtility.CreateStartPropImage(model.type);
            lockedHalfView.Find<Text>("shuzibg/Text")!.Content = Number(model.num);
        }
        if (model.locked) return;
        SetType(model.type);
        selectedView.SetActive(model.isUsed);
        numView.SetActive(model is { isUsed: false, num: > 0 });
        addView.SetActive(model is { isUsed: false, num: <= 0 });
        numLabel.Content = Number(model.num);
    }

    static string Number(int num) => num.ToString(CultureInfo.InvariantCulture);

    public void SetType(StartPropType type) => itemRender.Picture = AssetUtility.CreateStartPropImage(type);
}
