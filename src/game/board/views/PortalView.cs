/*
 * Picks a looping animation by the cell's isInTeleporter when the model is set, not later.
 */
namespace Brisklume;

/// <summary>One end of a portal.</summary>
public sealed class PortalView : Component
{
    public CellModel model
    {
        get;
        set
        {
            field = value;
            Get<Skeleton>()?.Play(value.isInTeleporter ? "still_bth" : "still_top", loop: true);
        }
    } = null!;
}
