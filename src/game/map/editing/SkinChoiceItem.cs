namespace Brisklume;

/// <summary>One of the looks that a thing can take.</summary>
public sealed class SkinChoiceItem : Component
{
    /// <summary>What stands free in its tile, and what fills it, as the pattern of a wall does.</summary>
    const float Size = 126, FullSize = 143;

    public Image icon;
    public SceneObject selected, newMark, owned;

    SkinCustomizePanel _panel;
    SkinStatus _status;

    public SkinItem Skin { get; private set; }

    public void UpdateItem(SkinCustomizePanel panel, SkinStatus status, SkinItem skin)
    {
        (_panel, _status, Skin) = (panel, status, skin);
        icon.Picture = AssetUtility.CreateSkinImage(skin.icon);
        icon.Object.Rect!.SizeDelta = new(skin.furnitureType == "wall" ? FullSize : Size);
    }

    public void UpdateSelected(bool isSelected)
    {
        selected.SetActive(isSelected);
        newMark.SetActive(!isSelected && _status.IsNewUnlockSkin(Skin.index));
        owned.SetActive(_status.IsOwnSkin(Skin.index));
    }

    public void OnClick()
    {
        if (selected.ActiveSelf) return;
        SoundManager.ButtonOn();
        _status.RemoveNewUnlockSkin(Skin.index);
        _panel.SelectItem(this);
    }
}
