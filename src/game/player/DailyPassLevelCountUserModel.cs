namespace Brisklume;

[Unbuilt("counting the levels passed in a game day")]
public sealed class DailyPassLevelCountUserModel : CarriedDataModel
{
    public override string GetMainKey() => "DailyPassLevelCount";
}
