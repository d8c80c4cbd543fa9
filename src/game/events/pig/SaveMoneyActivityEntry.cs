namespace Brisklume;

/// <summary>Shows from afar whether the pig can be broken yet.</summary>
public sealed class SaveMoneyActivityEntry : ActivityEntry
{
    public Image icon;

    public override void UpdateView()
    {
        base.UpdateView();
        icon.Picture = Assets.Find<Picture>($"Events/pig_icon_{(int)(SaveMoneyActivityController.Current?.GetSaveMoneyState() ?? 0) + 1}");
    }
}
