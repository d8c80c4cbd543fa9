namespace Brisklume;

/// <summary>Hangs over 3 x 3 cells. What lies under it while it is closed can't be swapped, aimed at or shuffled.</summary>
public sealed class CurtainModel : ItemModel
{
    const int Span = 3;

    /// <summary>From the moment on in which it begins to open, until it begins to close.</summary>
    public bool isOpen;

    public CurtainModel(CurtainConfig conf, int row, int col)
    {
        name = "Curtain";
        isOpen = conf.isOpen;
        SetPosition(row, col);
        SetSize(Span, Span);
    }
}
