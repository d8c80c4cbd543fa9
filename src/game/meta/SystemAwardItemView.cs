/*
 * Fills a reward's icon, count and, for a skin, its details. UpdateView resolves the skin once,
 * then uses it for the icon's scale and for ShowSkin, which runs only if the template has that
 * part.
 */
using WqKit;

namespace Brisklume;

/// <summary>Shows one reward. Whatever its template doesn't have stays out.</summary>
public sealed class SystemAwardItemView : Component
{
    const float SkinScale = 2;

    public Text? _awardBottomText, _skinInfoLocationText, _skinInfoNameText;
    public Image? _awardImage, _skinInfoEditerImage;

    /// <summary>Shown for looks of things only.</summary>
    public SceneObject? _skinInfoRootView;

    public void UpdateView(SystemAwardItem item)
    {
        // "Sofa_2" looks up look 2 of "Sofa"; "Surprise" has no number, so it gives null and is
        // shown without details.
        var skin = item.type == SysteItemType.Skin && item.subType is string key ? SkinConfig.Current.GetItem(key) : null;
        if (_awardImage != null)
        {
            ImageUtil.SetImageWithSpriteNativeSize(_awardImage, AssetUtility.CreateSystemItem(item.type, item.subType));
            // Set for both cases, so a view reused after a skin returns to scale 1.
            _awardImage.Object.LocalScale = System.Numerics.Vector3.One * (skin != null ? SkinScale : 1);
        }
        _awardBottomText?.Content = item.numToString;
        if (_skinInfoRootView != null) ShowSkin(skin);
    }

    void ShowSkin(SkinItem? skin)
    {
        _skinInfoRootView!.SetActive(skin != null);
        if (skin == null) return;
        _skinInfoEditerImage?.Picture = AssetUtility.CreateEditorViewIcon(skin.editorIcon);
        _skinInfoNameText?.Content = skin.Name;
        _skinInfoLocationText?.Content = AreaItem.GetAreaName(skin.location);
    }
}
