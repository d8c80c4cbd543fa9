using System.Collections;

namespace Brisklume;

/// <summary>Once a second it takes away all texts that are too long for their place, and tells the makers which.</summary>
public sealed class CheckLangConfig : Component
{
    const float checkMultiLangAutoGapTime = 1;

    protected override void OnEnable() => StartRoutine(Check());

    static IEnumerator Check()
    {
        while (true)
        {
            foreach (var text in Scenes.FindComponents<Text>())
            {
                if (text is not { Live: true, Canvas: not null, Color.A: > 0 } || TextCheck.Fits(text)) continue;
                text.Color = Color.Clear;
                Cheat.Note($"Too long: {text.Object.Path}: {text.Content}");
            }
            yield return Wait.UnscaledSeconds(checkMultiLangAutoGapTime);
        }
    }
}
