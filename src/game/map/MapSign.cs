using WqKit;

namespace Brisklume;

/// <summary>Bears the name of whoever lives here, once it is mended.</summary>
public sealed class MapSign : MapEnviromentObject
{
    /// <summary>Longer names are written smaller.</summary>
    const float Width = 0.9f;

    protected override void OnCreate()
    {
        base.OnCreate();
        EventManager.RegisterEvent(UserModel.OBJECT_NAME_CHANGED, UpdateNameView);
    }

    protected override void OnDestroy() => EventManager.UnregisterEvent(UserModel.OBJECT_NAME_CHANGED, UpdateNameView);

    public override void SetSkin(int skin)
    {
        base.SetSkin(skin);
        UpdateNameView();
    }

    /// <summary>Whoever hasn't told his name yet can still do so.</summary>
    protected override void OnClick()
    {
        base.OnClick();
        if (IsActive && Owner is { CurrUser: true } user && !user.HasObjectName("P0")) PopupPanelManager.Current!.ShowInputNameBox("P0", null);
    }

    void UpdateNameView()
    {
        if (CurrSkin?.GetInChildren<Text>(true) is not { } signText || Owner is not { } user) return;
        signText.Content = user.PlayerName;
        signText.Object.LocalScale = new(MathF.Min(1, Width / signText.Preferred().X));
    }
}
