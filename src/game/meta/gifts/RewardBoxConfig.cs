namespace Brisklume;

/// <summary>What opened a box of rewards.</summary>
public enum RewardBoxSourceType { None, DailyBonus, Gift, BonusGift, BalloonActivity, BeachActivity, DeepLink, ToyCarActivity }

/// <summary>A box of rewards: closed, shaking, and opening.</summary>
public sealed class RewardBoxConfig : Component
{
    public Skeleton anim;

    /// <summary>Where what is inside comes out.</summary>
    public SceneObject rewardItemMoveBeginPos;
    public RewardBoxSourceType sourceType;

    public void ShowStill() => anim.Play("still1");
    public void Shake() => anim.Play("still0", loop: true);

    /// <summary>Tells when the lid is up.</summary>
    public void Open(Action opened)
    {
        anim.Play("shou");
        After(OpenTime, opened);
    }

    /// <summary>Seconds until the lid is up, whatever the box looks like.</summary>
    const float OpenTime = 0.45f;
}
