/*
 * Runs in a ring driven by the end of each animation: out of a hole, one still pose, back in, then
 * Appear at another hole.
 */
namespace Brisklume;

/// <summary>Peeps out of the sand, now here and now there.</summary>
public sealed class MapCrab : MapSortingOrderItem
{
    public Skeleton crabAnim;

    /// <summary>Where it has its holes, in units of the floor.</summary>
    public Vector3[] movePoints = [];

    int lastStillIndex = -1;

    protected override Vector3 CheckPositon => Object.Position;

    public override void SetOrder(int order) => crabAnim.Order = order;

    protected override void OnStart()
    {
        // Without holes nothing is subscribed or shown.
        if (movePoints.Length == 0) return;
        crabAnim.Completed += entry => OnComplete(entry.Animation);
        Appear();
    }

    void Appear()
    {
        // Draws again while the hole is the last one; with a single hole that would never end,
        // hence the length check.
        var index = Rng.Range(0, movePoints.Length);
        while (index == lastStillIndex && movePoints.Length > 1) index = Rng.Range(0, movePoints.Length);
        lastStillIndex = index;
        Object.Position = MapSpace.ToWorld(movePoints[index]);
        UpdateOrder();
        crabAnim.Show("out");
    }

    void OnComplete(string animation)
    {
        // Two of the four draws give stillC, so it comes half the time.
        if (animation == "in") Appear();
        else if (animation != "out") crabAnim.Show("in");
        else crabAnim.Show(Rng.Range(0, 4) switch { 0 => "stillA", 1 => "stillB", _ => "stillC" });
    }
}
