namespace Brisklume;

/// <summary>It tells how many special pieces the player has, and until he takes off how many he needs.</summary>
public sealed class BalloonActivityEntry : ActivityEntry
{
    public Text count;

    /// <summary>Fills up until he takes off.</summary>
    public Image filling;

    public override void UpdateView()
    {
        base.UpdateView();
        if (!isPlayingAnim && Events.GetUserModel<BalloonActivityUserModel>(type) is { } model) Write(model.lastBombCount);
    }

    void Write(int bombs)
    {
        var (needed, hasTakenOff) = (BalloonActivityConfig.Current.baseAwawrdBombCount, Events.GetUserModel<BalloonActivityUserModel>(type) is { hasGotBaseAwards: true });
        count.Content = hasTakenOff ? $"{bombs}" : $"{bombs}/{needed}";
        filling.Fill = hasTakenOff || needed == 0 ? 1 : (float)bombs / needed;
    }

    /// <summary>The player comes home with more.</summary>
    public void ShowBombCount(int before, int now) => Change(() => Write(before), () => Write(now), isMore: now > before);
}
