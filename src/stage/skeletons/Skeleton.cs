namespace Stage;

/// <summary>
/// A puppet of pictures on bones, moved by named animations on numbered tracks. The same component serves the world and
/// canvases. An animation or skin that the skeleton lacks is ignored.
/// </summary>
public sealed class Skeleton : Drawable
{
    public SkeletonData? Data;

    /// <summary>Worn and played from the moment that the skeleton is created.</summary>
    public string InitialSkin = "", InitialAnimation = "";
    public bool InitialLoop = true;

    public float TimeScale = 1;
    public bool FlipX;

    /// <summary>Stands still but is drawn.</summary>
    public bool Frozen;

    /// <summary>Raised as an animation begins, at the end of each of its rounds, and for the events named in it.</summary>
    public event Action<TrackEntry>? Started { add { } remove { } }
    public event Action<TrackEntry>? Completed { add { } remove { } }
    public event Action<TrackEntry, string>? Signalled { add { } remove { } }

    public bool Has(string animation) => throw new NotImplementedException();

    /// <summary>Seconds; 0 for an unknown animation.</summary>
    public float Length(string animation) => throw new NotImplementedException();

    /// <summary>Plays from the beginning, in place of what runs on the track.</summary>
    public TrackEntry? Play(string animation, bool loop = false, int track = 0) => throw new NotImplementedException();

    /// <summary>Plays after what runs on the track has ended, or this many seconds after it began.</summary>
    public TrackEntry? Queue(string animation, bool loop = false, float delay = 0, int track = 0) => throw new NotImplementedException();

    public TrackEntry? Current(int track = 0) => throw new NotImplementedException();
    public void ClearTrack(int track = 0) => throw new NotImplementedException();
    public void ClearTracks() => throw new NotImplementedException();
    public void SetToSetupPose() => throw new NotImplementedException();

    public string Skin { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public IReadOnlyList<string> Skins => throw new NotImplementedException();
    public IReadOnlyList<string> Animations => throw new NotImplementedException();

    /// <summary>Moves on by this many seconds and poses the bones at once; 0 shows in this very step what was just begun.</summary>
    public void Advance(float seconds) => throw new NotImplementedException();

    /// <summary>Shows another of the slot's attachments, or none.</summary>
    public void SetAttachment(string slot, string? attachment) => throw new NotImplementedException();

    protected override void Draw(DrawList list) => throw new NotImplementedException();
}

/// <summary>An animation that runs, or waits to run, on a track.</summary>
public sealed class TrackEntry
{
    public string Animation { get; internal init; } = "";
    public int Track { get; internal init; }
    public bool Loop { get; set; }
    public float Time { get; set; }
    public float TimeScale { get; set; } = 1;
    public float Length { get; internal init; }
    public event Action<TrackEntry>? Completed;
    internal void Complete() => Completed?.Invoke(this);
}

/// <summary>Bones, slots, skins and animations, shared by all skeletons made of them.</summary>
public sealed class SkeletonData : Asset;
