using System.Runtime.CompilerServices;

namespace Brisklume;

// Each subsystem lists its own boxes in a file of its folder, and opens and closes them there by these two.
public sealed partial class PopupPanelManager
{
    /// <summary>One box of the game, named like its class: what it counts as, and its template. Art that is downloaded has its full path.</summary>
    internal sealed record Box(PopupPanelType Type, string Template, [CallerMemberName] string Name = "");

    internal static partial class Boxes;

    void Show(Box box, object? data = null, PopupPanelWayType way = PopupPanelWayType.Normal, string key = "", Action<PopupPanel>? onLoaded = null)
    {
        var info = CreateDefaultPopupPanelAnimInfo(box);
        (info.data, info.wayType, info.trackV4, info.onLoadDone) = (data, way, key, onLoaded);
        ShowBox(info);
    }

    static void Hide(PopupPanel box, Box kind, PopupPanelCloseType close = PopupPanelCloseType.Close,
        PopupPanelWayType way = PopupPanelWayType.Normal, string key = "")
    {
        var info = CreateDefaultPopupPanelAnimInfo(kind);
        (info.trackV3, info.wayType, info.trackV4) = (close, way, key);
        box.HidePopupPanel(info);
    }
}
