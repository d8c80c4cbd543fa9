using WqKit;

namespace Brisklume;

/// <summary>A short line that comes up over everything and goes by itself.</summary>
public sealed class PromptInfo : Component, UICacheInfo
{
    public Text proText;
    public UIElementEffect effect;

    bool _prompting;
    Routine? _hide;

    public static PromptInfo? Current => UIManager.Instance?.GetCacheGameObject<PromptInfo>();

    UIHolderType UICacheInfo.HolderType => UIHolderType.Info;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    protected override void OnCreate()
    {
        if (UIManager.Instance!.AddCacheGameObject(this)) SetPrompting(false);
    }

    /// <summary>Shows a text for some seconds; with 0 it stays until the next one comes.</summary>
    public void ShowPrompt(string text, float seconds)
    {
        if (_prompting) _hide?.Stop();
        SetPrompting(true);
        proText.Content = text;
        effect.ShowAnim();
        if (seconds > 0) _hide = After(seconds, PromptFinished);
    }

    public void PromptFinished() => SetPrompting(false);

    public void SetPrompting(bool prompting)
    {
        _prompting = prompting;
        Object.SetActive(prompting);
    }
}
