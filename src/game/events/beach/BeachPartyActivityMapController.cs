namespace Brisklume;

/// <summary>The beach: how far its castles are free, and where the player's hero is found.</summary>
public sealed class BeachPartyActivityMapController : Component
{
    public static BeachPartyActivityMapController? Current { get; private set; }

    protected override void OnCreate() => Current = this;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Current, this)) Current = null;
    }

    public SandCastle? Castle(int period) => MapManager.Current?.MapObjects.GetValueOrDefault($"Castle{"ABC"[period]}") as SandCastle;

    /// <summary>Until it is asked how it really is.</summary>
    public void ShowCastle(int period, int height) => Castle(period)?.SetSkin(SandCastle.SkinOf(height));

    /// <summary>He is about the castle that is being dug free.</summary>
    public void UpdateVelittaIdlePoint(int wins)
    {
        var open = BeachActivityConfig.Current.GetVelittaStandPoints(wins);
        foreach (var id in BeachActivityConfig.Current.VelittaStandPoints) MapManager.Current?.GetPoint(id)?.Enable = open.Contains(id);
    }
}
