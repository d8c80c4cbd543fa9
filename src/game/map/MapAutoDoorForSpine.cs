/*
 * Swings skeleton doors in two steps: Move starts the swing on each, and its completion, hooked in
 * OnCreate, shows the pose to rest in.
 */
namespace Brisklume;

/// <summary>A door of skeletons. It swings whenever somebody comes or goes.</summary>
public sealed class MapAutoDoorForSpine : MapDoor
{
    public string closeAnimName = "still_1", openAnimName = "still_2", closeToOpenAnimName = "strike_3", openToCloseAnimName = "strike_2";
    public Skeleton[] doors = [];

    protected override void OnCreate()
    {
        foreach (var door in doors) door.Completed += entry => OnAnimComplete(door, entry.Animation);
    }

    protected override void Move(bool open)
    {
        foreach (var door in doors) door.Show(open ? closeToOpenAnimName : openToCloseAnimName);
    }

    void OnAnimComplete(Skeleton door, string animation)
    {
        // By default strike_3 leads to still_2 and strike_2 to still_1; a completed still matches
        // neither, which ends the chain.
        if (animation == closeToOpenAnimName) door.Show(openAnimName);
        else if (animation == openToCloseAnimName) door.Show(closeAnimName);
    }
}
