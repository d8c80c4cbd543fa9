using WqKit;

namespace Brisklume;

/// <summary>
/// Stands beside a text that code fills while the game runs, where others have a <see cref="UITextLanguage"/>. Texts join and
/// turn Arabic letters whenever they change, so all that is left to do here is to find objects that have none.
/// </summary>
public sealed class UITextAutoUpdateArabic : Component
{
    public Text? text;

    protected override void OnStart() => UpdateForArabic();

    /// <summary>For whoever has just changed the text.</summary>
    public void UpdateForArabic()
    {
        text ??= Get<Text>();
        if (text == null) WqDebug.LogError("[UITextAutoUpdateArabic] text is null:" + Object.Name);
    }
}
