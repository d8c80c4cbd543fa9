namespace WqKit;

public static partial class ImageUtil
{
    /// <summary>Gives an image its picture's own size, whatever the size of what is around it.</summary>
    public static void SetSizeAsSpriteNativeSize(Image? image)
    {
        if (image == null || image.Picture == null) return;
        var rect = image.Object.AddRect();
        rect.AnchorMax = rect.AnchorMin;
        image.SetNativeSize();
    }

    public static void SetImageWithSpriteNativeSize(Image? image, Picture? sprite)
    {
        if (image == null) return;
        image.Picture = sprite;
        SetSizeAsSpriteNativeSize(image);
    }
}
