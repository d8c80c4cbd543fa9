namespace Brisklume;

/// <summary>The hare who paints the eggs. He has no time to talk, so the dog does.</summary>
public sealed class EasterHare : ActivityMapThing
{
    [RowOf("CharactorConfig")] const string Dog = "C9";
    const string Search = "Search";

    protected override SpeechBubble? Voice => MapManager.Current?.Charactors.GetValueOrDefault(Dog) is { Object.Active: true } dog ? dog.OpenBubble() : null;

    /// <summary>He looks for his basket until somebody has found it, and turns round to go.</summary>
    public override void Act(string action, float seconds)
    {
        base.Act(action, seconds);
        spine.FlipX = action == "Leave";
        if (action == Search) spine.Play(Search, true);
    }
}
