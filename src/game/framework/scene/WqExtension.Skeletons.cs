namespace WqKit;

public static partial class WqExtension
{
    /// <summary>Gives every skeleton of the object and below it a skin and an animation; an empty name leaves what it has.</summary>
    public static void InitSpineAnim(this SceneObject o, string skinName, string animationName, bool loop)
    {
        foreach (var skeleton in o.GetAllInChildren<Skeleton>())
        {
            if (skinName != "") skeleton.InitialSkin = skeleton.Skin = skinName;
            skeleton.InitialLoop = loop;
            if (animationName == "") continue;
            skeleton.InitialAnimation = animationName;
            skeleton.Play(animationName, loop);
        }
    }

    /// <summary>Starts an animation anew on every skeleton of the object and below it, from the setup pose and without mixing.</summary>
    public static void ShowSpineAnim(this SceneObject o, string animationName, bool loop, float startTime = 0)
    {
        foreach (var skeleton in o.GetAllInChildren<Skeleton>())
        {
            skeleton.ClearTrack();
            skeleton.SetToSetupPose();
            skeleton.Play(animationName, loop);
            skeleton.Advance(startTime);
        }
    }
}
