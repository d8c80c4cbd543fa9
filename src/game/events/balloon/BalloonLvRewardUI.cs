using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>A won level lifts the player's balloon: it passes by with what he has got.</summary>
public sealed class BalloonLvRewardUI : ActivityLvRewardUI
{
    const float RiseTime = 0.6f, Way = 900;

    public SceneObject balloon;
    public Text count;

    public override IEnumerator Show()
    {
        count.Content = $"+{ActivityManager.Find<BalloonActivityController>()?.PiecesGot ?? 0}";
        var place = balloon.LocalPosition;
        balloon.LocalPosition = place - new Vector3(0, Way, 0);
        balloon.RunAction(new WqEaseBackOut(new WqMoveTo(RiseTime, place)));
        SoundManager.BalloonFlyAway();
        yield return Wait.Seconds(RiseTime);
        yield return WaitForClick(1.2f);
        balloon.RunAction(new WqEaseIn(new WqMoveTo(RiseTime, place + new Vector3(0, Way, 0)), 2));
        yield return Wait.Seconds(RiseTime);
    }
}
