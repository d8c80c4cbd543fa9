namespace Brisklume;

/// <summary>A piece of a conveyor belt.</summary>
public sealed class ConveyorView : Component
{
    [Runtime] public Conveyor model = null!;
}
