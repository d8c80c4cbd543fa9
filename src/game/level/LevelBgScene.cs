namespace Brisklume;

/// <summary>A place of the story, from a level on.</summary>
[Authored]
public sealed class LevelBgPlace
{
    public int fromLevel;
    public SkeletonData? scene;
}

/// <summary>Shows where in the story a level is played. Bonus levels are played at night.</summary>
public sealed class LevelBgScene : Component
{
    public LevelBgPlace[] places = [];
    public SkeletonData? night;

    /// <summary>What grows before it, and in which light at night.</summary>
    public Sprite[] leaves = [];
    public Color leavesAtNight;

    protected override void OnCreate()
    {
        if (GameManager.Instance is not { } game || Get<Skeleton>() is not { } skeleton) return;
        if (game.CurrLevelStatus is { type: LevelGroupType.Bonus })
        {
            skeleton.Data = night;
            foreach (var leaf in leaves) leaf.Color = leavesAtNight;
        }
        else skeleton.Data = places.LastOrDefault(p => p.fromLevel <= game.currLevel)?.scene ?? skeleton.Data;
    }
}
