using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>A duckling has watched the level that was won: it hops in, stays until the player clicks, and runs home.</summary>
public sealed class FindDucksActivityLvRewardUI : ActivityLvRewardUI
{
    const float RunTime = 0.9f, Way = 900;

    public Skeleton anim;

    public override IEnumerator Show()
    {
        var (duckling, place) = (anim.Object, anim.Object.LocalPosition);
        anim.Skin = $"{Rng.Range(1, 6)}";
        yield return Run(place + new Vector3(Way, 0, 0), place);
        anim.Play("Click");
        anim.Queue("Still", true);
        SoundManager.PlaySoundBundle(FindDucksActivityMapDucksManager.BABY_DUCK_SOUND, 0, 1);
        yield return WaitForClick(2.4f);
        yield return Run(place, place - new Vector3(Way, 0, 0));

        object Run(Vector3 from, Vector3 to)
        {
            anim.Play("Run", true);
            duckling.LocalPosition = from;
            duckling.RunAction(new WqMoveTo(RunTime, to));
            return Wait.Seconds(RunTime);
        }
    }
}
