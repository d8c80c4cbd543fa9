using WqKit;

namespace Brisklume;

/// <summary>A button, sewn on with a layer of cloth for each hit that it stands. Strings lead to its neighbours of the same group.</summary>
public sealed class ElementButton : Element
{
    const float BeforeNeighbours = -0.2f;

    /// <summary>A group has one of four faces.</summary>
    public static int FaceOf(ElementModel button) => Math.Abs(button.subType) % 4;

    /// <summary>What comes off falls before its neighbours.</summary>
    public override void OnHPChange()
    {
        base.OnHPChange();
        TransformUtil.AddPositionZ(Object, BeforeNeighbours);
    }

    public override void UpdateView()
    {
        base.UpdateView();
        if (Board is { } board) AdjustZOrder(board);
    }

    public override void ShowJump(float jumpHeightScale = 1)
    {
        base.ShowJump(jumpHeightScale);
        Board?.ShakeButtonLines(element!.position);
    }
}
