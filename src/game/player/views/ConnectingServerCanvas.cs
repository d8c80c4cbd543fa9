/*
 * Covers the screen from Show until Hide, which is called from outside or by the timer that Show
 * starts. OnCreate registers the object in the UI manager's cache, where instance looks it up, and
 * leaves it inactive. IsShowing holds what was asked for last, while the object stays active until
 * the fade out has ended.
 */
namespace Brisklume;

/// <summary>Lies over everything while the player waits for the game server.</summary>
public sealed class ConnectingServerCanvas : Component, UICacheInfo
{
    /// <summary>After so many seconds nobody believes in an answer any more.</summary>
    public float patience = 20;

    CanvasGroupFade _fade;
    Routine? _givingUp;

    public static ConnectingServerCanvas? instance => UIManager.IsInstantiated ? UIManager.Instance!.GetCacheGameObject<ConnectingServerCanvas>() : null;

    UIHolderType UICacheInfo.HolderType => UIHolderType.Info;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    public bool IsShowing { get; private set; }

    protected override void OnCreate()
    {
        if (!UIManager.Instance!.AddCacheGameObject(this)) return;
        _fade = Object.GetOrAdd<CanvasGroupFade>();
        Object.SetActive(false);
    }

    public void Show()
    {
        IsShowing = true;
        Object.SetActive(true);
        Object.SiblingIndex = int.MaxValue;
        _fade.FadeInAnim(null);
        // Stopped first, or the timer of an earlier Show would cut this one short.
        _givingUp?.Stop();
        _givingUp = After(patience, Hide);
    }

    public void Hide()
    {
        if (!IsShowing) return;
        IsShowing = false;
        // IsShowing is read when the fade ends, so a Show that came meanwhile keeps the object
        // active.
        _fade.FadeOutAnim(() => Object.SetActive(IsShowing));
    }
}
