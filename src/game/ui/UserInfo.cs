namespace Brisklume;

/// <summary>Which counters of the bar at the top a place wants to see.</summary>
[Authored]
public sealed class UserInfoParams
{
    public bool showGold, showEnergy, showStar, showSetting, showShop;
}

/// <summary>The bar with the player's coins, stars and lives. It goes by whoever asked last.</summary>
[Unbuilt("the counters themselves")]
public sealed class UserInfo : Component, UICacheInfo
{
    readonly List<UserInfoParams> _shown = [];

    public static UserInfo? Current => UIManager.IsInstantiated ? UIManager.Instance!.GetCacheGameObject<UserInfo>() : null;

    UIHolderType UICacheInfo.HolderType => UIHolderType.Info;
    bool UICacheInfo.GlobalCache => true;
    SceneObject UICacheInfo.CacheGameObject => Object;

    protected override void OnCreate() => UIManager.Instance!.AddCacheGameObject(this);

    public void Show(UserInfoParams wanted) => _shown.Add(wanted);
    public void Hide(UserInfoParams wanted) => _shown.Remove(wanted);
    public void Reset() => _shown.Clear();
}
