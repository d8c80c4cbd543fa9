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

    static readonly Color[] SandalColors = [new(0.94f, 0.47f, 0.31f), new(0.36f, 0.72f, 0.78f), new(1, 0.82f, 0.4f), new(0.72f, 0.55f, 0.85f), new(0.97f, 0.62f, 0.72f)];

    readonly List<SceneObject> _sandals = [];

    /// <summary>Each level brings to light one more sandal for the left foot. They stand beside the shovels.</summary>
    public void ShowSandals(int count)
    {
        const int columns = 3;
        const float apart = 0.6f;
        for (var i = _sandals.Count; i < count; i++)
        {
            var sandal = new SceneObject("Sandal") { Angles = MapSpace.Turn };
            sandal.SetParent(Object, keepWorld: false);
            sandal.Position = MapSpace.ToWorld(SandalPlace + new Vector3(i % columns, i / columns, 0) * apart);
            var drawing = sandal.Add<Sprite>();
            (drawing.Picture, drawing.Color, drawing.Order) = (Assets.Find<Picture>("Events/sandal"), SandalColors[i % SandalColors.Length], MapSpace.OnGround);
            _sandals.Add(sandal);
        }
    }

    static readonly Vector3 SandalPlace = new(0, 7, 0);

    /// <summary>He is about the castle that is being dug free.</summary>
    public void UpdateVelittaIdlePoint(int wins)
    {
        var open = BeachActivityConfig.Current.GetVelittaStandPoints(wins);
        foreach (var id in BeachActivityConfig.Current.VelittaStandPoints) MapManager.Current?.GetPoint(id)?.Enable = open.Contains(id);
    }
}
