/*
 * Identifies the toy-car race by its activity type and hands out one user model that lives as long
 * as the controller.
 */
namespace Brisklume;

[Unbuilt("the toy-car race")]
public class ToyCarRacingActivityController : ActivityController
{
    readonly ActivityUserModel _userModel = new();

    public override ActivityType GetActivityType() => ActivityType.ToyCarEvent;
    public override ActivityUserModel GetUserModel() => _userModel;

    /// <summary>The car that the player has chosen.</summary>
    public virtual int carId => 0;
}
