namespace Packer;

/// <summary>
/// Numbers what stands on a floor from back to front: 2, 4, 6 and so on. Whoever walks gets the odd number between what he hides and
/// what hides him.
/// </summary>
sealed class DrawingOrder
{
    readonly List<Place> _places = [];

    public DrawingOrder(IEnumerable<Place> places)
    {
        // Always the rearmost of those that have nothing left behind them.
        var left = places.OrderBy(static place => place.Depth).ToList();
        while (left.Count > 0)
        {
            var next = left.Find(place => !left.Exists(other => other != place && other.IsBehind(place) == true)) ?? left[0];
            left.Remove(next);
            _places.Add(next);
        }
    }

    public int Of(Place place) => 2 * _places.IndexOf(place) + 2;

    public int OfWalker(Vector3 at)
    {
        var walker = new Place("", null, at, new(0.5f, 0.5f, 1.8f));
        return 2 * _places.FindLastIndex(place => place.IsBehind(walker) == true) + 3;
    }
}
