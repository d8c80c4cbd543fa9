namespace Brisklume;

public sealed class FoodTruckActivityUserModel : ActivityUserModel
{
    /// <summary>Scoops on the cone, and how many there were before the last one.</summary>
    public int foodCount, lastFoodCount;

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(foodCount), ref foodCount);
        members.Is(nameof(lastFoodCount), ref lastFoodCount);
    }

    public void AddFood() => (lastFoodCount, foodCount) = (foodCount, Math.Min(foodCount + 1, FoodTruckActivityController.MAX_FOOD_COUNT));
}
