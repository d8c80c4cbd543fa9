using WqKit;

namespace Brisklume;

/// <summary>A box about one booster: its picture, name and description, and how many of them.</summary>
public abstract class PropBox : PopupPanel
{
    public UITextLanguagePropName titleText;
    public UITextLanguagePropDes desText;
    public Text numText;
    public Image icon;

    /// <summary>False for a kind that isn't one of boosters: then only the number is shown.</summary>
    protected bool ShowProp(int id, int type, int num)
    {
        numText.Content = StringUtil.FormatXNum(num);
        if (type == (int)SysteItemType.StartProp) SetProp((StartPropType)id);
        else if (type == (int)SysteItemType.Prop) SetProp((PropsType)id);
        else return false;
        return true;
    }

    protected virtual void SetProp(StartPropType prop)
    {
        titleText.SetProp(prop);
        desText.SetProp(prop);
        ImageUtil.SetImageWithSpriteNativeSize(icon, AssetUtility.CreateStartPropImage(prop));
    }

    protected virtual void SetProp(PropsType prop)
    {
        titleText.SetProp(prop);
        desText.SetProp(prop);
        ImageUtil.SetImageWithSpriteNativeSize(icon, AssetUtility.CreateGamePropImage(prop));
    }
}
