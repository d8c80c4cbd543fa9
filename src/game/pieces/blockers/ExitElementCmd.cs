namespace Brisklume;

/// <summary>A piece has left through an exit, and flies to its target. One that no target asks for is just gone.</summary>
public sealed class ExitElementCmd(ElementModel element, int targetIndex) : PieceCommand
{
    public override void Start()
    {
        SoundManager.MusicExit();
        if (Board is not { } board || board.GetElement(element) is not { } view) return;
        if (view.ShowCollectAnim(targetIndex)) board.DestroyItem(view, true);
        else
        {
            view.ShowAnim("eliminate");
            view.RemoveAfter(GameConfig.ELIMINATE_TIME);
        }
    }

    public override void Update(float deltaTime) => Done();
}
