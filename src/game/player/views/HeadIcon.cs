using WqKit;

namespace Brisklume;

/// <summary>The face of a player: the picture from the social network, or one of the game's portraits.</summary>
public sealed class HeadIcon : Component
{
    /// <summary>Portraits to choose from; number 0 is for players without a face.</summary>
    public const int AvatarCount = 15;

    [Authored] Image _portrait, _socialPicture;

    string _fbId = "";

    protected override void OnCreate() => ModelBinder.BindProp(nameof(ModelPropKey.Picture), OnPictureChanged);
    protected override void OnDestroy() => ModelBinder.UnbindProp(nameof(ModelPropKey.Picture), OnPictureChanged);

    public void SetFaceBookId(string fbId, int avatar)
    {
        _fbId = fbId;
        _portrait.Picture = AssetUtility.CreateIconImage("Avata" + (avatar is > 0 and <= AvatarCount ? avatar : 0));
        ShowPicture(false);
    }

    public void UpdateHeadImage(Picture picture) => _socialPicture.Picture = picture;

    /// <summary>The picture of this player has come.</summary>
    void OnPictureChanged(object? fbId)
    {
        if (Object.Active && _fbId != "" && _fbId.Equals(fbId)) ShowPicture(true);
    }

    void ShowPicture(bool social)
    {
        _portrait.Object.SetActive(!social);
        _socialPicture.Object.SetActive(social);
    }
}
