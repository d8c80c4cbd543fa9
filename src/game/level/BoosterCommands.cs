/*
 * Commands for boosters used on a cell; UsePropsCmd hands its cell and type to the engine before
 * the base start runs.
 */
#pragma warning disable CS9113 // Parameters are read once these are built.

namespace Brisklume;

[Unbuilt("the spoon")]
public sealed class UseSpoonCmd(CellModel cell) : PlainEndCmd;

[Unbuilt("boosters other than the spoon")]
public sealed class UsePropsCmd(CellModel cell, PropsType type) : PlainEndCmd
{
    public override void Start()
    {
        Engine.Instance.TriggerProp(cell, type, 0);
        base.Start();
    }
}
