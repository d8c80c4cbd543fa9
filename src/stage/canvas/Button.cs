namespace Stage;

/// <summary>Something to click.</summary>
public class Button : Control
{
    public event Action? Clicked;

    /// <summary>Clicks it by code, when the player could.</summary>
    public void Click()
    {
        if (Usable) OnClick();
    }

    /// <summary>Forgets all who wanted to know.</summary>
    public void ClearClicked() => Clicked = null;

    protected override void OnClick()
    {
        TellUsed();
        Clicked.Tell();
    }
}
