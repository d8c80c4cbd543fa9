namespace WqKit.UI;

public static class TextUtil
{
    /// <summary>Shows a text, in smaller letters if it needs more room than its rectangle has.</summary>
    public static void SetContentWithAdjustFont(Text? text, string content, bool checkH, bool checkW, int defaultFontSize)
    {
        if (text == null) return;
        if (defaultFontSize > 0) text.Size = defaultFontSize;
        text.Content = content;
        var (size, (need, room)) = (text.Preferred(text.Wrap ? text.Object.Rect!.Width : float.PositiveInfinity), (1f, 1f));
        if (checkH) (need, room) = (need * size.Y, room * text.Object.Rect!.Height);
        if (checkW) (need, room) = (need * size.X, room * text.Object.Rect!.Width);
        if (need > room) text.Size = MathF.Floor(room * text.Size / need);
    }
}
