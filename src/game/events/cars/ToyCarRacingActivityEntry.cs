namespace Brisklume;

/// <summary>It shows the player's car, and how many red pieces he brings home.</summary>
public sealed class ToyCarRacingActivityEntry : ActivityEntry
{
    public Image icon;

    /// <summary>What the player sees while his pieces arrive.</summary>
    public Text count;

    public override void UpdateView()
    {
        base.UpdateView();
        if (ActivityManager.Find<ToyCarRacingActivityController>() is { } race) icon.Picture = Assets.Find<Picture>(race.CarPicture);
    }

    protected override void OnDisable()
    {
        count.Object.Parent!.SetActive(false);
        base.OnDisable();
    }

    public void FlyPillow(int pieces) => Change(() =>
    {
        count.Content = $"+{pieces}";
        count.Object.Parent!.SetActive(true);
    }, () => After(0.6f, () => count.Object.Parent!.SetActive(false)), isMore: true);
}
