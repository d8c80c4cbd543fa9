using System.Numerics;

namespace Stage;

/// <summary>
/// A puppet of pictures on bones, moved by named animations on numbered tracks; higher tracks move over lower ones. The same
/// component serves the world and canvases. An animation, skin, slot or bone that the skeleton lacks is ignored.
/// </summary>
/// <remarks>
/// What no running animation moves rests in the setup pose. Tracks only count time; the pose is worked out when somebody looks,
/// so a skeleton without a window costs next to nothing, and what was begun in a step also shows in it.
/// </remarks>
public sealed partial class Skeleton : Drawable
{
    [Authored]
    public SkeletonData? Data
    {
        get;
        set
        {
            if (ReferenceEquals(field, value)) return;
            field = value;
            Restart();
        }
    }

    /// <summary>Worn and played from the beginning: when the skeleton is created, given other <see cref="Data"/> or restarted.</summary>
    public string InitialSkin = "", InitialAnimation = "";
    public bool InitialLoop = true;

    /// <summary>So many times as large as it was drawn.</summary>
    public float Size = 1;

    public float TimeScale = 1;
    public bool FlipX;

    /// <summary>Is not stepped but drawn as it stands. <see cref="Advance"/> still moves it.</summary>
    public bool Frozen;

    float Unit => Pixel * Size;

    Pose? _pose;
    bool _posed;

    /// <summary>Forgets all that was played and chosen, and begins anew with the initial skin and animation.</summary>
    public void Restart()
    {
        _pose = null;
        ForgetTracks();
    }

    /// <summary>The pose, made as soon as anybody needs it, so that data and initial values can be set in any order.</summary>
    Pose? Begun()
    {
        if (_pose != null || Data == null) return _pose;
        _pose = new(Data);
        _posed = false;
        Wear(_pose, InitialSkin);
        Play(InitialAnimation, InitialLoop);
        return _pose;
    }

    internal void Repose() => _posed = false;

    protected override void OnUpdate()
    {
        if (!Frozen && Begun() != null && HasToGoOn()) Advance(Clock.Delta * TimeScale);
    }

    /// <summary>What is worn. An unknown skin changes nothing. Without data yet: what will be worn.</summary>
    public string Skin
    {
        get => Begun()?.Skin.Name ?? InitialSkin;
        set
        {
            if (Begun() is not { } pose)
            {
                InitialSkin = value;
                return;
            }
            Wear(pose, value);
            foreach (var attachment in pose.Skin.Attachments) attachment?.Picture.Texture.ReadAhead();
        }
    }

    void Wear(Pose pose, string name)
    {
        foreach (var skin in Data!.Skins)
            if (skin.Name == name) pose.Skin = skin;
        Repose();
    }

    public IReadOnlyList<string> Skins => Data?.SkinNames ?? [];
    public IReadOnlyList<string> Animations => Data?.AnimationNames ?? [];

    public bool Has(string animation) => Data?.Animations.ContainsKey(animation) == true;

    /// <summary>Seconds; 0 for an unknown animation.</summary>
    public float Length(string animation) => Data?.Animations.GetValueOrDefault(animation)?.Length ?? 0;

    /// <summary>Forgets what was chosen by hand, and what animations left behind that no longer run.</summary>
    public void SetToSetupPose()
    {
        Begun()?.Reset();
        Repose();
    }

    /// <summary>Shows another of the slot's looks, or nothing, wherever no animation decides on it; until the setup pose is set.</summary>
    public void SetAttachment(string slot, string? attachment)
    {
        if (Begun() is not { } pose) return;
        var at = Data!.FindSlot(slot);
        var look = attachment == null ? -1 : Data.FindLook(at, attachment);
        if (at < 0 || look < 0 && attachment != null) return;
        pose.Show(at, look);
        Repose();
    }

    /// <summary>Where a bone is in the world now; none for an unknown one.</summary>
    public BonePlace? Bone(string name)
    {
        if (Begun() is not { } pose) return null;
        var bone = Data!.FindBone(name);
        if (bone < 0) return null;
        UpdatePose();
        var at = pose.Bone(bone);
        var mirror = FlipX ? -1 : 1;
        ref readonly var world = ref Object.World;
        var across = Vector3.TransformNormal(new(at.M11 * mirror, at.M12, 0), world);
        return new(Vector3.Transform(new Vector3(at.M31 * mirror, at.M32, 0) * Unit, world),
            MathF.Atan2(across.Y, across.X) * 180 / MathF.PI, pose.ScaleOf(bone) * new Vector2(mirror, 1));
    }

    void UpdatePose()
    {
        if (_posed || Begun() is not { } pose) return;
        _posed = true;
        PoseTracks(pose);
        pose.PlaceBones();
        pose.PlaceCorners();
    }

    protected override void Draw(DrawList list)
    {
        if (Color.A <= 0) return;
        UpdatePose();
        _pose?.Draw(list, Object.World, Unit, FlipX, Color);
    }
}

/// <summary>A bone in the world: its angle in degrees, and the scales of the bones above it multiplied, negative where mirrored.</summary>
public readonly record struct BonePlace(Vector3 Position, float Angle, Vector2 Scale);
