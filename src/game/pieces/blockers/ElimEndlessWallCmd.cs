namespace Brisklume;

/// <summary>It gives with every hit, and stays.</summary>
public sealed class ElimEndlessWallCmd(ElementModel wall) : PieceCommand
{
    public override void Start()
    {
        SoundManager.HarpElim();
        if (ViewOf(wall) is { } view)
        {
            view.ShowAnim("strike");
            view.AddAnim("still", true);
        }
        Done();
    }
}
