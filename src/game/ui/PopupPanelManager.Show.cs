namespace Brisklume;

// Each subsystem opens and closes its own boxes in a file of its folder, by these two.
public sealed partial class PopupPanelManager
{
    void Show(string box, object? data = null, PopupPanelWayType way = PopupPanelWayType.Normal, string key = "", Action<PopupPanel>? onLoaded = null)
    {
        var info = CreateDefaultPopupPanelAnimInfo(box);
        (info.data, info.wayType, info.trackV4, info.onLoadDone) = (data, way, key, onLoaded);
        ShowBox(info);
    }

    static void Hide(PopupPanel box, string type, PopupPanelCloseType close = PopupPanelCloseType.Close,
        PopupPanelWayType way = PopupPanelWayType.Normal, string key = "")
    {
        var info = CreateDefaultPopupPanelAnimInfo(type);
        (info.trackV3, info.wayType, info.trackV4) = (close, way, key);
        box.HidePopupPanel(info);
    }
}
