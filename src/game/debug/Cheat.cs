namespace Brisklume;

[Unbuilt("the cheat panel")]
public sealed class Cheat : Component
{
    public static Cheat? Current => WqKit.SingleObject.Get<Cheat>();

    /// <summary>A banner that is shown after every round; none by default.</summary>
    public static string comboName { get; set; } = "";

    /// <summary>Whether a tester presses this key, and isn't writing a text.</summary>
    public static bool Pressed(Key key) => Input.Pressed(key) && Control.Focused is not InputField && GameManager.Instance is { IsCheat: true };

    /// <summary>Shows the overlay to testers only.</summary>
    public void UpdateActive() => Object.SetActive(GameManager.Instance is { IsCheat: true });
}
