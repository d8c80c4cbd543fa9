namespace Brisklume;

[Unbuilt("lives, their recovery and unlimited energy")]
public sealed class EnergyStatus
{
    /// <summary>Called in every frame; <paramref name="login"/> books the gain as made while away.</summary>
    public void RecoverLife(bool login) { }
}
