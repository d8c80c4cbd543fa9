/*
 * Contacts only edit the list; the next physics step on an active map drops whoever is gone and
 * calls Move if the count has changed.
 */
namespace Brisklume;

/// <summary>Knows who stands in the trigger beside it, and moves whenever somebody comes or goes.</summary>
public abstract class MapDoor : Component, IContact
{
    readonly List<Collider> _charactors = [];
    protected int _lastCharactorsCount;

    void IContact.Entered(Collider other)
    {
        if (other.Object.Tag == "Player" && !_charactors.Contains(other)) _charactors.Add(other);
    }

    void IContact.Left(Collider other) => _charactors.Remove(other);

    protected override void OnPhysics()
    {
        if (GameManager.Instance is not { IsActiveMapScene: true }) return;
        // Someone destroyed or deactivated inside must not hold it open, even if Left never comes.
        _charactors.RemoveAll(static inside => inside.Alive() is not { Object.Active: true });
        if (_charactors.Count == _lastCharactorsCount) return;
        _lastCharactorsCount = _charactors.Count;
        // From one to two people this repeats Move(true), so overrides must bear repeats.
        Move(open: _lastCharactorsCount > 0);
    }

    protected abstract void Move(bool open);
}
