namespace Brisklume;

/// <summary>A text that is Arabic whatever language the player reads: its lines run to the left, foreign names in them or not.</summary>
public class Arabic_UGUI : Component
{
    protected override void OnStart() => Get<Text>()?.OwnLanguage = "ar";
}

/// <summary>The same for a text in the world.</summary>
public sealed class Arabic_TextMesh : Arabic_UGUI;

/// <summary>For the makers: the key A reads the text as Arabic.</summary>
public sealed class WqText : Component
{
    protected override void OnUpdate()
    {
        if (Input.Pressed(Key.A)) Get<Text>()?.OwnLanguage = "ar";
    }
}

/// <summary>Lets a text field begin at its right end when the player reads Arabic. The field itself joins the letters and shows the cursor.</summary>
public sealed class Arabic_UGUI_InputField : Component
{
    protected override void OnCreate()
    {
        if (!LangConfig.Current.IsArabic() || Get<InputField>() is not { } field) return;
        field.Text?.Align = TextAlign.Right;
        field.Placeholder?.Get<Text>()?.Align = TextAlign.Right;
    }
}
