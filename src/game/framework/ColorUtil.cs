namespace WqKit;

public static class ColorUtil
{
    /// <summary>From a number written as 0xRRGGBB.</summary>
    public static Color HexToColor(int hex) => new((hex >> 16 & 255) / 255f, (hex >> 8 & 255) / 255f, (hex & 255) / 255f);
}
