using WqKit;

namespace Brisklume;

/// <summary>A language to choose: its name, and a tick when it is the current one.</summary>
public sealed class LanguageSettingBoxItem : Component
{
    public SceneObject checkMarkObj;

    /// <summary>The name as a text, for a language whose name isn't drawn.</summary>
    public UITextLanguage name;

    [Runtime] public LanguageSettingBox containerBox;
    [Runtime] public int index;

    [Authored] SceneObject _langNameText;
    [Authored] Image _langNameImg;

    Button _button;
    string _langKeyCode = "";

    protected override void OnCreate() => _button = Get<Button>()!;

    public string langKeyCode
    {
        get => _langKeyCode;
        set
        {
            _langKeyCode = value;
            name.text.OwnLanguage = value;
            name.langKeyTail = value;
            var drawn = AssetUtility.CreateMultiLangSprite($"MultiLanguage/{value}/ui/LangName_{value}");
            _langNameImg.Object.SetActive(drawn != null);
            _langNameText.SetActive(drawn == null);
            if (drawn != null) ImageUtil.SetImageWithSpriteNativeSize(_langNameImg, drawn);
        }
    }

    public void OnSelect() => SetSelected(true);
    public void OnDeselect() => SetSelected(false);

    void SetSelected(bool selected)
    {
        checkMarkObj.SetActive(selected);
        _button.Interactable = !selected;
    }

    public void OnClick() => containerBox.OnLangSelect(this);
}
