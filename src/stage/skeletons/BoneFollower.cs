namespace Stage;

/// <summary>Keeps its object on a bone of a skeleton, turned with it.</summary>
public sealed class BoneFollower : Component
{
    public Skeleton? Skeleton;
    public string Bone = "";

    protected override void OnLateUpdate()
    {
        if (Skeleton == null || Skeleton.Bone(Bone) is not { } place) return;
        Object.Position = place.Position;
        Object.Rotation = Rotations.AboutZ(place.Angle);
    }
}
