using WqKit;

namespace Brisklume;

/// <summary>Shows a picture that is drawn for each language, such as one with words in it; the English one where there is no other.</summary>
public sealed class MultiLaunguageImage : Component
{
    [Authored] string _spriteName = "";

    protected override void OnStart()
    {
        if (_spriteName == "")
        {
            WqDebug.LogError($"[MultiLaunguageImage]{Object.Name}: the picture has no name");
            return;
        }
        if (Get<Image>() is not { } image)
        {
            WqDebug.LogError($"[MultiLaunguageImage]{Object.Name}: there is no image to set");
            return;
        }
        var picture = Find(LangConfig.Current.CurLangCode) ?? Find(LangConfig.DefaultLangCode);
        if (picture != null) ImageUtil.SetImageWithSpriteNativeSize(image, picture);
    }

    Picture? Find(string code) => AssetUtility.CreateMultiLangSprite($"MultiLanguage/{code}/ui/{_spriteName}_{code}");
}
