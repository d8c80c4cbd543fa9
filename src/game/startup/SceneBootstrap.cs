namespace Brisklume;

/// <summary>Stands in the first scene and leads on to the next.</summary>
public sealed class SceneBootstrap : Component
{
    protected override void OnStart() => Scenes.Load("LauncherJustBg");
}

/// <summary>The stage steps sixty times a second by itself; this only says so to whoever asks.</summary>
public sealed class FameTarge : Component
{
    public const int TARGET_FRAME_RATE = 60;
}
