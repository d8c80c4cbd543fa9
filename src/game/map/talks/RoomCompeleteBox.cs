using WqKit;

namespace Brisklume;

/// <summary>A photo of a room in which everything is done.</summary>
public sealed class RoomCompeleteBox : PopupPanel
{
    /// <summary>Raised when the player has seen it.</summary>
    public const string ROOM_COMPELETE_BOX_COLOSED = "ROOM_COMPELETE_BOX_COLOSED";

    /// <summary>Width of a photo to its height, and its height in a picture of the whole window.</summary>
    public const float Shape = 1.5f;
    const float Part = 0.78f;

    /// <summary>Who laughs into the photo from its edge.</summary>
    public const string Photographer = "C1";

    /// <summary>Clear pixels at the edges, so that a photo that lies askew ends softly.</summary>
    const int Edge = 2;

    /// <summary>What the next box shows, taken by whoever opens it.</summary>
    public static Texture? screenShot { get; private set; }

    public Image screenShotImg;
    public Text areaName;

    static RoomCompeleteBox() => Runner.Resetting += static () => screenShot = null;

    /// <summary>Takes the photo: what the camera sees now, without anything over it.</summary>
    public static void TakeScreenShot(Camera eye, Canvas over)
    {
        var height = (int)MathF.Min(Screen.Height * Part, Screen.Width / Shape);
        over.Enabled = false;
        if (Screen.Shoot((int)(height * Shape), height, eye) is { } view) screenShot = ClearEdges(view);
        over.Enabled = true;
    }

    static Texture ClearEdges(Texture view)
    {
        var photo = new Texture(view.Width, view.Height) { Mipmaps = true };
        for (var y = Edge; y < view.Height - Edge; y++)
            view.Pixels.AsSpan((y * view.Width + Edge) * 4, (view.Width - 2 * Edge) * 4).CopyTo(photo.Pixels.AsSpan((y * view.Width + Edge) * 4));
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
