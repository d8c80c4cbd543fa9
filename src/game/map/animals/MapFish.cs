/*
 * Plays one looping animation after another at a fixed place, and draws the next whenever a round
 * completes.
 */
namespace Brisklume;

/// <summary>Swims about and leaps out of the water, in any order.</summary>
public sealed class MapFish : Component
{
    /// <summary>In units of the floor.</summary>
    public Vector3 place;

    public string[] AnimName = ["moren_1", "moren_2", "moren_3", "moren_4", "tiaoyue"];

    Skeleton? _fishAnim;
    string _currFishAnim = "";

    protected override void OnCreate() => Object.Position = MapSpace.ToWorld(place);

    protected override void OnStart()
    {
        _fishAnim = Get<Skeleton>();
        _fishAnim?.Completed += _ => Choose();
        Choose();
    }

    void Choose()
    {
        // Draws at most once per name. Should five names give the current one five times, it
        // simply loops on and the next round's end draws again.
        foreach (var _ in AnimName)
        {
            var drawn = AnimName[Rng.Range(0, AnimName.Length)];
            if (drawn == _currFishAnim) continue;
            _currFishAnim = drawn;
            _fishAnim?.Show(drawn, loop: true);
            return;
        }
    }
}
