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

    /// <summary>How a box leaves whose data tells whether another comes back in its place. It is asked once, and a question that fails keeps nothing open.</summary>
    static PopupPanelWayType WayOut(PopupPanel box, Func<bool> comesBack)
    {
        try { return !box.IsHiding && comesBack() ? PopupPanelWayType.Recover : PopupPanelWayType.Normal; }
        catch (Exception e)
        {
            Log.Error($"{box.Object.Name} asks whether another box comes back", e);
            return PopupPanelWayType.Normal;
        }
    }
}
