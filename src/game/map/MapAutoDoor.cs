namespace Brisklume;

/// <summary>A door with an animator. It stays open as long as anybody is there.</summary>
public sealed class MapAutoDoor : MapDoor
{
    const string Open = "Door_Open", Closed = "Door_Close", Opening = "Door_Opening", Closing = "Door_Closeing";
    const float Mix = 0.15f;

    public Animator Animator;

    protected override void OnDisable() => _lastCharactorsCount = -1;

    protected override void Move(bool open)
    {
        var state = (Animator.Entering ?? Animator.Current)?.Name;
        if (open && state is (Closed or Closing)) Animator.Play(Opening, Mix);
        else if (!open && state is (Open or Opening)) Animator.Play(Closing, Mix);
    }
}
