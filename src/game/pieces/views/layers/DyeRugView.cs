/*
 * Draws the rug in the colour of its model; assigning the model redraws at once, while a colour
 * changed later shows only after UpdateView is called.
 */
using WqKit;

namespace Brisklume;

/// <summary>A coloured rug under a cell.</summary>
public sealed class DyeRugView : Component
{
    public DyeRug model
    {
        get;
        set
        {
            field = value;
            UpdateView();
        }
    } = null!;

    public void UpdateView()
    {
        Object.InitSpineAnim($"DyeRug_{(int)model.color}", "", false);
        GridMask.MaskObject(Object, true);
    }
}
