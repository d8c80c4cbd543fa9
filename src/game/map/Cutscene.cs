namespace Brisklume;

/// <summary>A story scene that its author has laid out in time.</summary>
[Unbuilt("playing it")]
public sealed class Cutscene : Component;
