namespace Brisklume;

/// <summary>Somebody's row in the list of the balloon race.</summary>
public sealed class BalloonActivityRankUIItem : Component
{
    /// <summary>The best three have a cup in place of their number.</summary>
    public Image cup;
    public Text rankingNumber;

    public HeadIcon headIcon;
    public Text userName, collectNum;

    /// <summary>What there is to win for this rank.</summary>
    public Image prize;

    public void SetData(BalloonActivityUserModel.RankListItemData data)
    {
        SetRank(data.rank);
        headIcon.SetFaceBookId("", data.rival?.avatar ?? GameManager.Instance?.User?.avataId ?? 0);
        if (data.rival != null) userName.Content = LangConfig.Current.GetLangByKey(data.rival.name);
        collectNum.Content = $"{data.bombCount}";
    }

    public void SetRank(int rank)
    {
        cup.Object.SetActive(rank <= 3);
        if (rank <= 3) cup.Picture = Assets.Find<Picture>($"Events/cup_{rank}");
        rankingNumber.Object.SetActive(rank > 3);
        rankingNumber.Content = $"{rank}";
        prize.Object.SetActive(BalloonActivityConfig.Current.GetRankAwards(rank).Count > 0);
        prize.Picture = Assets.Find<Picture>(rank switch { 1 => "Events/treasure_box", <= 3 => "Gifts/chest_small", _ => "Gifts/gift_whole" });
    }
}
