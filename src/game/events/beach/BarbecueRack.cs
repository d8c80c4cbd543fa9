namespace Brisklume;

/// <summary>The grill is cold until the cook comes to it.</summary>
public sealed class BarbecueRack : MapEnviromentObject
{
    [RowOf("CharactorConfig")] const string Cook = "C6";
    const float Reach = 1;

    bool _hasMeat;

    public override int Skin => _hasMeat ? 0 : -1;

    public override void Step()
    {
        base.Step();
        if (_hasMeat || MapManager.Current?.GetMapCharactorObject(Cook) is not { IsPuase: false } cook || Vector3.Distance(cook.Object.Position, Get<MapSpot>()!.Place) > Reach) return;
        _hasMeat = true;
        RecoverSkin();
        PlayChangeSkinAnim();
    }
}
