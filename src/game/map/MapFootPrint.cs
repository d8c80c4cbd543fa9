namespace Brisklume;

/// <summary>Leaves a print wherever somebody lifts a foot. The progress of the map tells whether his feet are dirty.</summary>
public sealed class MapFootPrint : MapObject
{
    /// <summary>How high a foot may be and still stand on the ground.</summary>
    const float Standing = 0.0005f;

    /// <summary>Seconds in which a print fades away in the end.</summary>
    const float Fade = 1.5f;

    /// <summary>Who walks, and the bones of his feet on either side.</summary>
    public Skeleton walker;
    public string[] lFoots = [], rFoots = [];

    /// <summary>Of a left foot.</summary>
    public SceneObject lFootPrint;

    /// <summary>For each stage of the map from the first on: whether there are any.</summary>
    public bool[] actives = [];
    public int minActiveIndex = -1;

    public float footPrintStandTimeLength = 6;

    sealed record Foot(string Bone, bool Left, float Ground)
    {
        public bool AtGround = true;
    }

    Foot[] _foots = [];

    /// <summary>The oldest comes first, and is used again when it has faded.</summary>
    readonly Queue<(Sprite Print, double Since)> _footPrints = [];
    float _shade;
    bool _active;

    protected override void OnCreate()
    {
        _foots = [.. lFoots.Select(bone => new Foot(bone, true, HeightOf(bone))), .. rFoots.Select(bone => new Foot(bone, false, HeightOf(bone)))];
        _shade = lFootPrint.Get<Sprite>()!.Color.A;
        base.OnCreate();
    }

    float HeightOf(string bone) => walker.Bone(bone) is { } place ? walker.Object.ToLocal(place.Position).Y : 0;

    public override void SetSkin(int skin) => _active = skin >= minActiveIndex && skin - minActiveIndex < actives.Length && actives[skin - minActiveIndex];

    public override void Step()
    {
        base.Step();
        foreach (var (print, since) in _footPrints)
            print.Color = print.Color.WithAlpha(_shade * Math.Clamp((footPrintStandTimeLength - (float)(Clock.UnscaledTime - since)) / Fade, 0, 1));
        if (!_active || !walker.Object.Active) return;
        foreach (var foot in _foots) CheckGenerateFootPrint(foot);
    }

    void CheckGenerateFootPrint(Foot foot)
    {
        var atGround = HeightOf(foot.Bone) - foot.Ground < Standing;
        if (foot.AtGround && !atGround) Leave(foot);
        foot.AtGround = atGround;
    }

    void Leave(Foot foot)
    {
        var faded = _footPrints.TryPeek(out var oldest) && Clock.UnscaledTime - oldest.Since >= footPrintStandTimeLength;
        var print = faded ? _footPrints.Dequeue().Print : lFootPrint.Clone(Object).Get<Sprite>()!;
        print.Object.Position = walker.Bone(foot.Bone)!.Value.Position;
        print.FlipX = !foot.Left;
        print.Color = print.Color.WithAlpha(_shade);
        // It lies there like a rug.
        print.Order = MapSpace.Layer(MapSpace.Outside, 3);
        _footPrints.Enqueue((print, Clock.UnscaledTime));
    }
}
