using System.Numerics;

namespace Stage;

public enum LayoutWay { Down, Right, Grid }

/// <summary>Something whose own size follows from what is in it.</summary>
interface IFitting
{
    /// <summary>Brings it up to date now.</summary>
    void Arrange();
}

/// <summary>
/// Sets its active children in a column, a row, or a grid that is filled row by row. It does so when something has changed;
/// in between the children may be moved. Those that stretch with the rectangle, such as a background, are left alone.
/// </summary>
public sealed class Layout : Component, IFitting
{
    public LayoutWay Way;
    public Vector2 Spacing;

    /// <summary>Kept free around all: left, bottom, right, top.</summary>
    public Vector4 Padding;

    public TextAlign Align = TextAlign.Centre;
    public TextPlace Place = TextPlace.Middle;

    /// <summary>Children of a column get its width, those of a row its height.</summary>
    public bool Stretch;

    /// <summary>Columns of a grid; 0: as many as its width has room for. Each cell is as large as the largest child.</summary>
    public int Columns;

    /// <summary>The rectangle takes the size of its content.</summary>
    public bool FitWidth, FitHeight;

    readonly List<SceneObject> _items = [];
    long _seen;

    protected override void OnEnable()
    {
        Object.AddRect();
        _seen = 0;
    }

    protected override void OnLateUpdate()
    {
        // What lies in another layout is arranged by that one, since sizes are worked out from the inside.
        if (Object.Parent?.Get<IFitting>() is not Component { Live: true }) Arrange();
    }

    /// <summary>Brings places and sizes up to date now instead of at the end of the step.</summary>
    public void Arrange()
    {
        Collect();
        if (!HasChanged()) return;
        if (Way == LayoutWay.Grid) ArrangeGrid();
        else ArrangeLine(Way == LayoutWay.Down);
        HasChanged();
    }

    void Collect()
    {
        _items.Clear();
        for (var i = 0; i < Object.Children.Count; i++)
        {
            var child = Object.Children[i];
            if (!child.ActiveSelf || child.Rect is not { Stretched: false }) continue;
            if (Stretch && Way == LayoutWay.Down) child.Rect.Width = Object.Rect!.Width - Padding.X - Padding.Z;
            if (Stretch && Way == LayoutWay.Right) child.Rect.Height = Object.Rect!.Height - Padding.Y - Padding.W;
            child.Get<IFitting>()?.Arrange();
            _items.Add(child);
        }
    }

    /// <summary>Compares all that the arrangement depends on with what it was.</summary>
    bool HasChanged()
    {
        var seen = 17L;
        foreach (var item in _items)
        {
            Mix(ref seen, item.Id);
            Mix(ref seen, item.Rect!.Size);
            Mix(ref seen, item.Rect.Pivot);
        }
        Mix(ref seen, Object.Rect!.Size);
        Mix(ref seen, Object.Rect.Pivot);
        Mix(ref seen, Spacing);
        Mix(ref seen, new Vector2(Padding.X, Padding.Y));
        Mix(ref seen, new Vector2(Padding.Z, Padding.W));
        Mix(ref seen, (int)Way | (int)Align << 4 | (int)Place << 8 | Columns << 12);
        if (seen == _seen) return false;
        _seen = seen;
        return true;
    }

    static void Mix(ref long seen, long value) => seen = (seen ^ value) * 0x100000001b3 ^ seen >>> 29;
    static void Mix(ref long seen, Vector2 value) => Mix(ref seen, BitConverter.SingleToUInt32Bits(value.X) | (long)BitConverter.SingleToUInt32Bits(value.Y) << 32);

    void ArrangeLine(bool down)
    {
        var size = Vector2.Zero;
        foreach (var item in _items)
        {
            var its = item.Rect!.Size;
            size = down ? new(MathF.Max(size.X, its.X), size.Y + its.Y + Spacing.Y) : new(size.X + its.X + Spacing.X, MathF.Max(size.Y, its.Y));
        }
        if (_items.Count > 0) size -= down ? new Vector2(0, Spacing.Y) : new Vector2(Spacing.X, 0);
        var at = Begin(size);
        foreach (var item in _items)
        {
            var its = item.Rect!.Size;
            Put(item, new(at.X + (down ? Free(size.X - its.X) : 0), at.Y - (down ? 0 : Sink(size.Y - its.Y))));
            at += down ? new Vector2(0, -its.Y - Spacing.Y) : new Vector2(its.X + Spacing.X, 0);
        }
    }

    void ArrangeGrid()
    {
        var cell = Vector2.Zero;
        foreach (var item in _items) cell = Vector2.Max(cell, item.Rect!.Size);
        var columns = Columns > 0 ? Columns : Math.Max(1, (int)((Object.Rect!.Width - Padding.X - Padding.Z + Spacing.X + 0.01f) / (cell.X + Spacing.X)));
        var rows = (_items.Count + columns - 1) / columns;
        var shown = Math.Min(columns, Math.Max(_items.Count, 1));
        var at = Begin(new Vector2(shown, rows) * (cell + Spacing) - (rows > 0 ? Spacing : default));
        for (var i = 0; i < _items.Count; i++)
        {
            var free = cell - _items[i].Rect!.Size;
            Put(_items[i], new(at.X + i % columns * (cell.X + Spacing.X) + Free(free.X), at.Y - i / columns * (cell.Y + Spacing.Y) - Sink(free.Y)));
        }
    }

    float Free(float width) => Align switch { TextAlign.Centre => width / 2, TextAlign.Right => width, _ => 0 };
    float Sink(float height) => Place switch { TextPlace.Top => 0, TextPlace.Middle => height / 2, _ => height };

    /// <summary>Fits the rectangle to the content where it should, and finds the content's upper left corner.</summary>
    Vector2 Begin(Vector2 content)
    {
        var rect = Object.Rect!;
        var around = new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        rect.Resize(new(FitWidth ? content.X + around.X : rect.Width, FitHeight ? content.Y + around.Y : rect.Height));
        var free = rect.Size - around - content;
        return new(rect.Min.X + Padding.X + Free(free.X), rect.Max.Y - Padding.W - Sink(free.Y));
    }

    /// <summary>Moves a child so that its upper left corner is there.</summary>
    static void Put(SceneObject item, Vector2 corner)
    {
        var rect = item.Rect!;
        item.LocalPosition = new(corner.X - rect.Min.X, corner.Y - rect.Max.Y, item.LocalPosition.Z);
    }
}
