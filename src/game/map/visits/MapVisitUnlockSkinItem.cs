namespace Brisklume;

/// <summary>Tells which look the player takes home from a visit.</summary>
public sealed class MapVisitUnlockSkinItem : Component
{
    public Image unlockIcon;

    /// <summary>The name of the look, and what kind of thing it is for.</summary>
    public UITextLanguage unlockDes, unlockFurnitureType;
    public Animator? showAnimator;

    public void Show(SkinItem skin)
    {
        unlockDes.arg = skin.Name;
        unlockFurnitureType.langKeyTail = skin.furnitureType;
        unlockIcon.Picture = AssetUtility.CreateSkinImage(skin.icon);
        showAnimator?.Play("MapUIVisitAppear");
        GameManager.Instance!.User!.GetSkinStatus(skin.id).UnlockSkin(skin.index, TrackGotSource.Visit, true);
        GameManager.Instance.SaveData();
        VexaSocial.Instance?.TryGotVisitUnlockSkinAchievement(skin.id);
    }
}
