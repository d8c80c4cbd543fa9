using WqKit;

namespace Brisklume;

/// <summary>A photo of a room in which everything is done.</summary>
public sealed class RoomCompeleteBox : PopupPanel
{
    /// <summary>Raised when the player has seen it.</summary>
    public const string ROOM_COMPELETE_BOX_COLOSED = "ROOM_COMPELETE_BOX_COLOSED";

    /// <summary>Width and height of a photo to each other, and how much of the view it shows at most.</summary>
    const float Shape = 1.5f, Part = 0.78f;

    /// <summary>Clear pixels at the edges, so that a photo that lies askew ends softly.</summary>
    const int Edge = 2;

    /// <summary>What the next box shows, taken by whoever opens it.</summary>
    public static Texture? screenShot { get; private set; }

    public Image screenShotImg = null!;
    public Text areaName = null!;

    static RoomCompeleteBox() => Runner.Resetting += static () => screenShot = null;

    /// <summary>Takes the photo: the map as it is now, without anything over it.</summary>
    public static void TakeScreenShot(Camera eye, Canvas over)
    {
        over.Enabled = false;
        if (Screen.Shoot(Screen.Width, Screen.Height, eye) is { } view) screenShot = Cut(view);
        over.Enabled = true;
    }

    static Texture Cut(Texture view)
    {
        var height = (int)MathF.Min(view.Height * Part, view.Width / Shape);
        var photo = new Texture((int)(height * Shape), height) { Mipmaps = true };
        var (left, top) = ((view.Width - photo.Width) / 2, (view.Height - height) / 2);
        for (var y = Edge; y < height - Edge; y++)
            view.Pixels.AsSpan(((top + y) * view.Width + left + Edge) * 4, (photo.Width - 2 * Edge) * 4).CopyTo(photo.Pixels.AsSpan((y * photo.Width + Edge) * 4));
        return photo;
    }

    public override bool CanEscape() => EscapeBy(OnClose);
    public override void BoxOverlayClick() => OnClose();

    protected override void OnShowEffectStart()
    {
        areaName.Content = popupPanelAnimInfo!.data as string ?? "";
        if (screenShot is { } photo)
        {
            var size = new Vector2(photo.Width, photo.Height);
            screenShotImg.Picture = new() { Texture = photo, Size = size, Max = size };
        }
        base.OnShowEffectStart();
    }

    protected override void PlayShowEffectSound() => SoundManager.Photo();

    public void OnClose()
    {
        if (!IsShowingOrHiding) PopupPanelManager.Current!.HideRoomCompeleteBox(this);
    }

    protected override void OnHideEffectDone()
    {
        base.OnHideEffectDone();
        screenShotImg.Picture = null;
        screenShot?.Unload();
        screenShot = null;
        EventManager.ExecuteEvent(ROOM_COMPELETE_BOX_COLOSED);
    }
}
