namespace Brisklume;

/// <summary>A piece of a toy train's track.</summary>
public sealed class RoadNodeView : Component
{
    [Runtime] public RoadNodeModel model;
}
