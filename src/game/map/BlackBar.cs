/*
 * Adds to the shared content base only a switch for whether the skip button reacts.
 */
namespace Brisklume;

[Unbuilt("black bars above and below a blocking cutscene")]
public sealed class BlackBar : ContentUIBase<BlackBar>;

[Unbuilt("the button that skips a cutscene")]
public sealed class SkipButton : ContentUIBase<SkipButton>
{
    public void SetInteractable(bool interactable)
    {
        // Without content or button the call is lost, not kept for later.
        if (_content.Alive()?.Get<Button>() is { } button) button.Interactable = interactable;
    }
}
