using System.Numerics;

namespace Stage;

public enum TextAlign { Left, Centre, Right }
public enum TextPlace { Top, Middle, Bottom }

/// <summary>
/// A text in any of the game's scripts: in its rectangle on a canvas, or free in the world. Understands
/// <c>&lt;color=#rrggbb&gt;</c>, <c>&lt;size=n&gt;</c> and <c>&lt;b&gt;</c>. Change its fields at will; it is laid out anew when it is next looked at.
/// </summary>
public sealed class Text : Drawable
{
    public string Content = "";

    /// <summary>Height of the letters in design pixels.</summary>
    public float Size = 32;

    /// <summary>Thickness of the letters: 600, 700 or 800.</summary>
    public int Weight = 700;

    public TextAlign Align = TextAlign.Centre;
    public TextPlace Place = TextPlace.Middle;

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wrap = true;

    /// <summary>Shrinks the letters, down to <see cref="MinSize"/>, until all fits into the rectangle.</summary>
    public bool BestFit;
    public float MinSize = 24;

    /// <summary>Shows marks such as &lt;b&gt; as they are written: for what players type.</summary>
    public bool Plain;

    /// <summary>A darker rim below the letters, as on buttons; clear for none.</summary>
    public Color Rim = Color.Clear;

    /// <summary>Size of the text on one line, or at the given width.</summary>
    public Vector2 Preferred(float width = float.PositiveInfinity) => throw new NotImplementedException();

    /// <summary>The lines as they are laid out.</summary>
    public IReadOnlyList<string> Lines => throw new NotImplementedException();

    /// <summary>Where a cursor stands in front of the letter with this index, in the object's own space: in the middle of its line.</summary>
    public Vector2 CursorAt(int index) => throw new NotImplementedException();

    /// <summary>The index of the letter that a cursor set at this point would stand in front of.</summary>
    public int IndexAt(Vector2 local) => throw new NotImplementedException();

    protected override void Draw(DrawList list) => throw new NotImplementedException();
}
