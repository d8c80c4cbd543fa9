namespace Brisklume;

/// <summary>Shows testers the last error that was logged.</summary>
public sealed class ErrorBox : Component
{
    static ErrorBox? _current;

    /// <summary>Passes touches on in scenes that have nothing of the kind; the stage always does.</summary>
    public SceneObject? eventSystem;
    public ScrollView scrollText;
    public Text textError;

    protected override void OnCreate()
    {
        if (_current.Alive() != null) Object.Destroy();
        else _current = this;
    }

    /// <summary>In the box that is there, or in a new one.</summary>
    public static void ShowError(string error) => (_current.Alive() ?? Assets.Find<SceneObject>("ErrorBox")!.Clone().Get<ErrorBox>())!.Show(error);

    public void Show(string error)
    {
        textError.Content = error;
        scrollText.Position = scrollText.Position with { Y = 1 };
    }

    public void Hide()
    {
        _current = null;
        Object.Destroy();
    }
}
