namespace Brisklume;

/// <summary>Lets an effect end where the board does.</summary>
public sealed class InsideBoard : Component
{
    protected override void OnEnable() => GridMask.MaskObject(Object, true);
}
