/*
 * Closes itself on the level button and opens the start box for the level to play, with the task
 * as the reason.
 */
namespace Brisklume;

/// <summary>There are too few stars for a task: levels bring them.</summary>
public sealed class AddStarBox : PopupPanel
{
    public override bool CanEscape() => EscapeBy(OnClose);

    public void OnClose() => PopupPanelManager.Current!.HideAddStarBox(this, PopupPanelCloseType.Close);

    public void OnLevelButtonClick()
    {
        // Clicks count only while the box stands still.
        if (IsShowingOrHiding) return;
        PopupPanelManager.Current!.HideAddStarBox(this, PopupPanelCloseType.OK);
        PopupPanelManager.Current.ShowStartBox(MapUINormal.GetPlayLevelID(), PopupPanelWayType.Normal, ShowStartBoxReason.fromTask);
    }
}
