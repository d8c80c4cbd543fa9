/*
 * Loads a skeleton by name and plays named animations on it; callers choose both names, since
 * nothing here reads the cell's model.
 */
using WqKit;

namespace Brisklume;

/// <summary>Jam on the floor of a cell.</summary>
public sealed class JamView : Component
{
    [Runtime] public CellModel model;

    public void ShowAnim(string name, bool loop = false, float startTime = 0) => Object.ShowSpineAnim(name, loop, startTime);

    public void UpdateSkin(string skin)
    {
        Object.InitSpineAnim(skin, "", false);
        GridMask.MaskObject(Object, true);
    }
}
