namespace Brisklume;

/// <summary>Where people stand who are about a thing, and where they sit on it. The lists of the maps decide that.</summary>
public sealed class MapSpot : Component
{
    public Vector3 stand;

    /// <summary>Where others stand who come to it, in this order. Without these, or when all are taken, they find room by themselves.</summary>
    public Vector3[] beside = [];

    /// <summary>From there to the thing, and where the thing itself looks, along the floor.</summary>
    public Vector3 look, faces;

    public bool isSeat;
    public Vector3 seat;

    /// <summary>One leans back in it, with the legs up.</summary>
    public bool lies;

    /// <summary>In which order is drawn who stands there, and who sits on it.</summary>
    public int order, seatOrder;

    /// <summary>Where one really stands: nothing else may be in the way.</summary>
    public Vector3 Place
    {
        get
        {
            const float reach = 2;
            if (_place is { } known) return known;
            if (Ground.Current is not { } ground || !IsReached) return stand;
            _place = ground.TryFindFree(new(stand.X, stand.Z), reach, out var free) ? ground.Place(free) : stand;
            return _place.Value;
        }
    }

    Vector3? _place;

    /// <summary>Some places, such as the roof, are not to be walked to.</summary>
    public bool IsReached => Ground.Current is { } ground && ground.IsInside(new(stand.X, stand.Z)) && MathF.Abs(ground.HeightAt(new(stand.X, stand.Z)) - stand.Y) < 0.5f;
}
