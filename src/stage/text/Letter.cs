namespace Stage;

/// <summary>A character of a text, with all that its layout finds out about it. Widths and places are in ems.</summary>
struct Letter
{
    public char Char;

    /// <summary>Its index in the text with marks.</summary>
    public int Source;

    public byte Style;

    /// <summary>Even: runs to the right; odd: to the left. Higher ones are set into lower ones.</summary>
    public byte Level;

    /// <summary>Belongs to the same sign as the letter before it.</summary>
    public bool Joined;

    /// <summary>A line may begin with it.</summary>
    public bool BeginsLine;

    /// <summary>A line had better begin here than where it parts what belongs together.</summary>
    public bool BeginsPhrase;

    public FontFace Face;
    public float Width;

    /// <summary>Its left edge within its line.</summary>
    public float X;

    public readonly bool IsSpace => Char is ' ' or '\t' or '\u3000' or '\u200b';
}
