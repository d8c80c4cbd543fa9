namespace Brisklume;

/// <summary>A castle at the beach. Levels free it from the sand, one look after the other.</summary>
public sealed class SandCastle : MapEnviromentObject
{
    int Period => id[^1] - 'A';

    public override int Skin => SkinOf(BeachActivityController.Current?.GetCastleHeight(Period) ?? 0);

    /// <summary>Covered it is as it was before.</summary>
    public static int SkinOf(int height) => height > 0 ? height : -1;

    public override void ShowChange()
    {
        RecoverSkin();
        PlayChangeSkinAnim();
        ShowEffect("Effects/Particle/map/sand");
        SoundManager.Instance?.PlaySound("Event_sand", 0, 1);
    }

    protected override void OnClick()
    {
        base.OnClick();
        if (BeachActivityController.Current is { IsRunning: true } party && Period <= party.GetUserModel().period) PopupPanelManager.Current?.ShowBeachActivityStatusUI("Castle");
    }
}
