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

    protected override void OnClick()
    {
        TellUsed();
        Clicked.Tell();
    }
}
