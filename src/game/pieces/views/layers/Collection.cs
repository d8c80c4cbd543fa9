namespace Brisklume;

/// <summary>The picture of something that is hidden under the board.</summary>
public sealed class Collection : Component
{
    [Runtime] public CollectionModel model = null!;
}
