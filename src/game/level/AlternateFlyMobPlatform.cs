using WqKit;

namespace Brisklume;

/// <summary>Moths that wait for their turn, one on each side of what is seen.</summary>
public sealed class AlternateFlyMobPlatform : Component
{
    const float Beside = 0.7f, Height = 5, Lowered = 0.385f;

    /// <summary>Seen only by those who make levels.</summary>
    public SceneObject? platform;

    readonly SceneObject?[] _mobs = new SceneObject?[2];

    public void Init(bool active)
    {
        Object.SetActive(active);
        if (!active) return;
        platform.Alive()?.SetActive(false);
        var x = (Camera.Main?.Get<CameraAdapter>()?.cameraSize.X / 2 ?? 0) + Beside;
        for (var i = 0; i < _mobs.Length; i++) _mobs[i] = new($"flyMobHolder_{i}", Object) { LocalPosition = new(i == 0 ? x : -x, Height, 0) };
    }

    public SceneObject? GetMobByIndex(int index) => (uint)index < (uint)_mobs.Length ? _mobs[index] : null;

    /// <summary>It takes the first place that is free.</summary>
    public void AddMob(ElementModel mob)
    {
        if (Array.Find(_mobs, static place => place is { Children.Count: 0 }) is not { } place) return;
        var view = AssetUtility.CreateElement(mob);
        LevelController.current.Alive()?.currGridView.Alive()?.AddItem(view);
        view.Object.SetParent(place);
        view.Object.LocalPosition = new(0, view.Object.LocalScale.Y * Lowered, 0);
    }
}
