namespace Brisklume;

/// <summary>A request to show or hide a box.</summary>
public sealed class PopupPanelAnimInfo
{
    /// <summary>Name of the box's class: the key to its template and to the part that exists once.</summary>
    public string popupPanelType = "";
    public string url = "";
    public PopupPanelWayType wayType;

    /// <summary>What the box is given; each reads its own kind.</summary>
    public object? data;
    public PopupPanelType trackV1;
    public PopupPanelCloseType trackV3;
    public string trackV4 = "";

    /// <summary>Called once, when the box is shown with this request.</summary>
    public Action<PopupPanel>? onLoadDone;

    public void InvokeOnLoadDone(PopupPanel box)
    {
        var call = onLoadDone;
        onLoadDone = null;
        call.Tell(box);
    }

    public override string ToString() =>
        $"PopupPanelAnimInfo: popupPanelType = {popupPanelType}, url = {url}, wayType = {wayType}, data = {data}, trackV1 = {trackV1}, " +
        $"trackV3 = {(int)trackV3}, trackV4 = {trackV4}, onLoadDone = {onLoadDone}";
}
