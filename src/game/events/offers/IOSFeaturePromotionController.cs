namespace Brisklume;

/// <summary>Nothing but the time of a seasonal sale.</summary>
public sealed class IOSFeaturePromotionController : ActivityController
{
    readonly ActivityUserModel _userModel = new();

    public override ActivityType GetActivityType() => ActivityType.Apple_Feature_0801;
    public override ActivityUserModel GetUserModel() => _userModel;
}
