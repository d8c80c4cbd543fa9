namespace Brisklume;

/// <summary>Gives each promotion its button in a row at the side of the map.</summary>
public sealed class PromotionEntries : Component
{
    [Authored] SceneObject _button;

    protected override void OnCreate()
    {
        var row = Object.GetInParents<MapButtonEntryGroup>()!;
        foreach (var promotion in PromotionManager.Instance!.Promotions)
        {
            var entry = _button.Clone(Object).Get<PromotionEntry>()!;
            entry.Object.Name = promotion.GetType().Name;
            entry.Promotion = promotion;
            row.Add(entry);
        }
    }
}
