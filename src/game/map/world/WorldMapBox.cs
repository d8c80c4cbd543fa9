/*
 * Brings in the cards of the world map one after another, and keeps the cards and the back button
 * locked until all have finished. It closes as Goto when a map change has finished or a card calls
 * currentMapClicked, and as Close through the back button.
 */
using WqKit;

namespace Brisklume;

/// <summary>Where in the world the player can go.</summary>
public sealed class WorldMapBox : PopupPanel
{
    const float StartDelay = 0.5f, Spacing = 0.1f;

    public WorldMapPointIcon[] worldMapPoints = [];

    bool _isPlayAnim;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent(VuzEnvController.MapChangeFinishedEvent, OnMapChanged);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        EventManager.UnregisterEvent(VuzEnvController.MapChangeFinishedEvent, OnMapChanged);
    }

    public override bool CanEscape() => EscapeBy(OnClickBackBtn);

    protected override void OnShowEffectStart()
    {
        base.OnShowEffectStart();
        _isPlayAnim = true;
        var (delay, length) = (StartDelay, 0f);
        var map = VuzEnvController.current!;
        foreach (var point in worldMapPoints)
        {
            point.SetClickEnable(false);
            point.currentMapClicked = OnMapChanged;
            var name = point.Object.Name;
            var look = name == map.newOpenMap ? WorldMapPointIcon.AnimType.Activing
                : VuzEnvController.IsMapAreaUnlock(name) ? WorldMapPointIcon.AnimType.Active : WorldMapPointIcon.AnimType.Disable;
            // Cleared once its look is chosen, so that the lock doesn't spring off again the next
            // time.
            if (name == map.newOpenMap) map.newOpenMap = "";
            // The last card needn't finish last: a first one opened just now ends at 0.5 + 1.55 =
            // 2.05 seconds, a third that is closed at 0.7 + 0.5 = 1.2.
            length = MathF.Max(length, delay + point.ShowAnim(look, delay));
            delay += Spacing;
        }
        After(length, () =>
        {
            foreach (var point in worldMapPoints) point.SetClickEnable(true);
            _isPlayAnim = false;
        });
    }

    void OnMapChanged() => PopupPanelManager.Current!.HideWorldMap(this, PopupPanelCloseType.Goto);

    public void OnClickBackBtn()
    {
        if (!_isPlayAnim) PopupPanelManager.Current!.HideWorldMap(this, PopupPanelCloseType.Close);
    }
}
