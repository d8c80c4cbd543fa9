namespace Brisklume;

/// <summary>Gives a skeleton the skin that is named after the language.</summary>
public sealed class MultiLaunguageSpine : Component
{
    [Authored] Skeleton? _anim;

    /// <summary>Has skins only for the languages with artwork of their own; all others show the English one.</summary>
    [Authored] bool _isSpecil;

    protected override void OnCreate()
    {
        _anim ??= Get<Skeleton>();
        ChangeSkin();
        WqKit.EventManager.RegisterEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT, ChangeSkin);
    }

    protected override void OnDestroy() => WqKit.EventManager.UnregisterEvent(UITextLanguage.CHANGE_UI_LANG_CONTENT_EVENT, ChangeSkin);

    public void ChangeSkin()
    {
        if (_anim != null) _anim.Skin = _isSpecil ? LangConfig.Current.CurrSpecialLocalizationActiveLang : LangConfig.Current.CurLangCode;
    }
}
