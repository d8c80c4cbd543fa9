namespace Brisklume;

/// <summary>A key that matches like a jelly. When it goes it flies into the keyhole of a padlock, and turns there.</summary>
public sealed class ElementKey : Element
{
    const float TurnTime = 0.5f;

    /// <summary>From its tip to its middle.</summary>
    static readonly Vector3 Shaft = new(0, 0.3f, 0);

    ElementDoor? _door;
    Skeleton? _padlock;

    public void Fly(ElementDoor? door, float time)
    {
        if (door == null || EffectController.current is not { } effects)
        {
            DestroySelf();
            return;
        }
        (_door, _padlock) = (door, door.Expect());
        SoundManager.PlaySoundDoorAndKey(SoundManager.DoorAndKeySoundType.ClearKey, 0);
        Board?.RemoveFromMap(this);
        isGridMasked = false;
        ShowAnim("flying", true);
        effects.FlyToDoor(Object, (_padlock ?? door.anim!).Object.Position + Shaft, time);
        After(time, () => ShowAnim("arrived"));
        RemoveAfter(time + TurnTime);
    }

    /// <summary>The padlock feels it.</summary>
    public void Open() => _door.Alive()?.Unlock(_padlock);
}
