namespace Brisklume;

/// <summary>Makes the background of a level: the beach for levels of the beach party, a place of the story for all others.</summary>
public sealed class LevelBgCreater : Component
{
    const string PATH_NORMAL_BG = "Level/Bg/LevelBg", PATH_BEACH_ACTIVITY_BG = "Assets/Art/AbResources/Activity/BeachPartyEvent/LevelBg/LevelBg";

    protected override void OnCreate()
    {
        var beach = GameManager.Instance?.CurrLevelStatus is { type: LevelGroupType.BeachActivity };
        if (AssetUtility.InstantiatePrefab(beach ? PATH_BEACH_ACTIVITY_BG : PATH_NORMAL_BG) is not { } made) return;
        made.SetParent(Object, keepWorld: false);
        (made.LocalPosition, made.LocalScale, made.LocalRotation) = (default, Vector3.One, Quaternion.Identity);
    }
}
