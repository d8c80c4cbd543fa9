namespace Brisklume;

/// <summary>A row of the box: what a scoop brings.</summary>
public sealed class ScoopGift : Component
{
    public int scoop;
    public SystemAwardItemView thing;
    public SceneObject taken;

    protected override void OnCreate()
    {
        foreach (var (i, award) in FoodTruckActivityController.AwardsOf(scoop).Index())
        {
            var shown = i == 0 ? thing : thing.Object.Clone(thing.Object.Parent).Get<SystemAwardItemView>()!;
            shown.UpdateView(award);
            // One is seen without a number.
            shown._awardBottomText!.Enabled = award.num > 1;
        }
    }
}
