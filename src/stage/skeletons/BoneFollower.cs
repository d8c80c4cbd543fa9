namespace Stage;

/// <summary>Keeps its object on a bone of a skeleton, turned with it.</summary>
public sealed class BoneFollower : Component
{
    public Skeleton? Skeleton;
    public string Bone = "";

    /// <summary>It is stretched with it as well.</summary>
    public bool Stretches;

    protected override void OnLateUpdate()
    {
        if (Skeleton == null || Skeleton.Bone(Bone) is not { } place) return;
        Object.Position = place.Position;
        Object.Rotation = Rotations.AboutZ(place.Angle);
        if (Stretches) Object.LocalScale = new(place.Scale, 1);
    }
}
