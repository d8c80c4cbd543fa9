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

[Unbuilt("the beach party")]
public class BeachActivityController : ActivityController
{
    readonly ActivityUserModel _userModel = new();

    public override ActivityType GetActivityType() => ActivityType.Summer_Event_A;
    public override ActivityUserModel GetUserModel() => _userModel;

    /// <summary>How far the player has come: stages, and levels won in this one.</summary>
    public virtual int period => 0;
    public virtual int winCount => 0;
}
