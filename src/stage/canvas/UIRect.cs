using System.Numerics;

namespace Stage;

/// <summary>
/// The rectangle of an object on a canvas, in design pixels. Its corners hang on two anchor points of the parent's
/// rectangle, given in fractions; its pivot is the object's own origin. Every change is laid out at once.
/// </summary>
public sealed class UIRect(SceneObject owner)
{
    Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f), _at, _sizeDelta = new(100);

    /// <summary>The lower left corner as the children know it.</summary>
    Vector2 _corner = new(-50);

    /// <summary>The size that the layout worked out.</summary>
    public Vector2 Size { get; private set; } = new(100);

    public float Width
    {
        get => Size.X;
        set => Resize(Size with { X = value });
    }

    public float Height
    {
        get => Size.Y;
        set => Resize(Size with { Y = value });
    }

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>Setting it moves the rectangle; the pivot stays where it is.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>Where the pivot is, seen from the anchors.</summary>
    public Vector2 At { get => _at; set => Set(ref _at, value); }

    /// <summary>How much larger the rectangle is than the distance of its anchors: the plain size when both are the same point.</summary>
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(ref _sizeDelta, value); }

    /// <summary>The lower left corner, seen from the pivot.</summary>
    public Vector2 Min => -_pivot * Size;
    public Vector2 Max => (Vector2.One - _pivot) * Size;
    public Vector2 Centre => (new Vector2(0.5f) - _pivot) * Size;

    /// <summary>Grows and shrinks with the parent on both axes.</summary>
    public bool Stretched => _anchorMin.X != _anchorMax.X && _anchorMin.Y != _anchorMax.Y;

    /// <summary>Fills the parent, but for the given margins.</summary>
    public void Fill(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
        _sizeDelta = new(-left - right, -bottom - top);
        _at = new Vector2(left, bottom) + _pivot * _sizeDelta;
        Relayout();
    }

    /// <summary>Sets everything at once, as a template does.</summary>
    internal void Set(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 at, Vector2 sizeDelta)
    {
        (_anchorMin, _anchorMax, _pivot, _at, _sizeDelta) = (anchorMin, anchorMax, pivot, at, sizeDelta);
        Relayout();
    }

    /// <summary>Takes this size now, whatever the anchors; the pivot stays where it is.</summary>
    public void Resize(Vector2 size)
    {
        _sizeDelta = size - (_anchorMax - _anchorMin) * ParentSize;
        Relayout();
    }

    public bool Contains(Vector2 local) =>
        local.X >= Min.X && local.Y >= Min.Y && local.X <= Max.X && local.Y <= Max.Y;

    /// <summary>Raised when the size has changed.</summary>
    public event Action? Resized;

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Relayout();
    }

    Vector2 ParentSize => owner.Parent?.Rect?.Size ?? Vector2.Zero;

    /// <summary>The point of the parent from which <see cref="At"/> counts.</summary>
    Vector2 Anchor
    {
        get
        {
            var parent = owner.Parent?.Rect;
            return parent is null ? Vector2.Zero : parent.Min + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * parent.Size;
        }
    }

    /// <summary>The object was moved directly: that moves it away from its anchors.</summary>
    internal void Moved(Vector2 by) => _at += by;

    /// <summary>The rectangle is new to an object that already has its place, and perhaps children.</summary>
    internal void HangWhereItIs()
    {
        _at = new Vector2(owner.LocalPosition.X, owner.LocalPosition.Y) - Anchor;
        RelayoutChildren();
    }

    /// <summary>Whoever hears of a new size may add and remove children, hence the index.</summary>
    void RelayoutChildren()
    {
        for (var i = 0; i < owner.Children.Count; i++) owner.Children[i].Rect?.Relayout();
    }

    /// <summary>Works out size and place from the parent's rectangle, and goes on with the children when that concerns them.</summary>
    internal void Relayout()
    {
        var size = (_anchorMax - _anchorMin) * ParentSize + _sizeDelta;
        owner.Place(Anchor + _at);
        var (resized, corner) = (size != Size, -_pivot * size);
        Size = size;
        if (corner != _corner || resized)
        {
            _corner = corner;
            if (owner.Collides) owner.TellColliders();
            RelayoutChildren();
        }
        if (resized) Resized.Tell();
    }

    internal void CopyFrom(UIRect from)
    {
        (_anchorMin, _anchorMax, _pivot, _at, _sizeDelta, _corner, Size) =
            (from._anchorMin, from._anchorMax, from._pivot, from._at, from._sizeDelta, from._corner, from.Size);
    }
}
