namespace Brisklume;

/// <summary>What services have to have running over all scenes: one object below the game's root holds it.</summary>
static class GameServices
{
    /// <summary>They start in this order, when the player is known. One that fails costs only itself.</summary>
    static readonly Action<SceneObject>[] Parts =
    [
        static root => root.Add<ExceptionLogger>(),
        static root => root.Add<Tracker>(),
        static root => root.Add<FPSHelper>(),
        static root => root.Add<NotificationManager>(),
        static root => root.Add<WqPurchaseManager>().Start(),
        static root => root.Add<GoogleMobileAdsScript>(),
    ];

    public static void Start(SceneObject game)
    {
        var root = new SceneObject("Services", game);
        foreach (var part in Parts) part.Tell(root);
    }
}
