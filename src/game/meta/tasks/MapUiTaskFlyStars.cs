/*
 * Sends one star or coin along a curve from its counter in the user bar to a target such as a
 * task's price. Fly places it and starts the flight. Arrive then plays the sound, lets it swell
 * and vanish, and calls back whoever waits for the payment.
 */
using WqKit;

namespace Brisklume;

/// <summary>The star or coin that flies from its counter into a task.</summary>
public sealed class MapUiTaskFlyStars : Component
{
    public enum PropType { Star, Coin }

    const float Time = 1.1f, AfterGlow = 0.3f, Swing = 260;

    public PropType propType;

    /// <summary>Hidden while nothing flies.</summary>
    public SceneObject star;

    protected override void OnCreate() => star.SetActive(false);

    /// <summary>However many are paid, one flies; none for nothing.</summary>
    public void Fly(int count, SceneObject to, Action arrived)
    {
        // Without a price or a counter there is nothing to fly, but the callback still has to
        // come, since the card leaves through it.
        if (count <= 0 || UserInfo.Current.Alive() is not { } bar)
        {
            arrived();
            return;
        }
        star.SetActive(true);
        star.Position = propType == PropType.Star ? bar.GetStarViewPos() : bar.GetGoldViewPos();
        // Arrive has shrunk it to nothing, so a second flight would be invisible without this.
        star.LocalScale = Vector3.One;
        var (begin, end) = (star.LocalPosition, Object.ToLocal(to.Position));
        // At right angles to the way and 260 long; the 0.001 keeps a length of zero out of
        // Normalize when both ends coincide. From (0, 0) to (100, 0) it is about (0, 260), which
        // puts the control points near (30, -260) and (75, -156).
        var aside = Vector3.Normalize(new Vector3(begin.Y - end.Y, end.X - begin.X, 0) + new Vector3(0, 0.001f, 0)) * Swing;
        star.RunAction(new WqSequence(
            new WqSpawn(new WqEaseInOut(new WqBezierTo(Time, new(begin * 0.7f + end * 0.3f - aside, begin * 0.25f + end * 0.75f - aside * 0.6f, end)), 2), new WqRotateBy(Time, 0, 0, 360)),
            new WqCallFunc(() => Arrive(arrived))));
    }

    void Arrive(Action arrived)
    {
        if (propType == PropType.Star) SoundManager.GainStar();
        else SoundManager.RewardSettles();
        star.RunAction(new WqSequence(new WqScaleTo(AfterGlow / 2, 1.5f, 1.5f, 1), new WqScaleTo(AfterGlow / 2, 0, 0, 1), new WqCallFunc(() => star.SetActive(false))));
        // Called as the glow begins, not after it: the caller does not wait for these 0.3 seconds.
        arrived();
    }
}
