namespace Brisklume;

/// <summary>Nothing but the time of a sale.</summary>
public sealed class IOSFeaturePromotionController(ActivityType type) : ActivityController
{
    readonly ActivityUserModel _userModel = new();

    public override ActivityType GetActivityType() => type;
    public override ActivityUserModel GetUserModel() => _userModel;
}
