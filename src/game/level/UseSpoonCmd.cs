/*
 * Waits 1.3 seconds for the swing, then marks the cell and strikes it once per update until Hit
 * returns false. HandleSpecialElement treats a few kinds of element in its own way and leaves the
 * rest to the base class.
 */
namespace Brisklume;

/// <summary>The mallet swings, and strikes a cell until all that lay in it is gone.</summary>
public sealed class UseSpoonCmd(CellModel cell) : EmptyCellCmd(cell, ElimSource.Spoon)
{
    float _delay = 1.3f;

    public override void Start() => Effects?.ShowBooster(_cell, "item0", "Effects/Particle/item0/item0");

    public override void Update(float deltaTime)
    {
        if (isDone) return;
        if (_delay < 0)
        {
            if (!Hit()) Done();
            return;
        }
        _delay -= deltaTime;
        // The update that takes the delay below zero only shakes, marks and sounds; striking
        // begins with the next one, in the branch above.
        if (_delay >= 0) return;
        CameraShake.Current.Alive()?.StartShake(0);
        Mark();
        SoundManager.UsePropSpoon();
    }

    protected override void HandleSpecialElement(ElementModel element)
    {
        switch (element)
        {
            // Cases are tried from the top, so a colour bomb ends here whatever its type.
            case { isColorBomb: true }:
                hitElementMax = 1;
                break;
            case { IsJellyOrMarkedJelly: true, color: ElementColor.MagicMirror }:
                element.BecomeBomb(BombType.Horizontal);
                ViewOf(element)?.UpdateView();
                break;
            case { type: ElementType.Door }:
                _grid.UseSpoonOnDoor(element);
                break;
            case { type: ElementType.TrainCarriage }:
                hitElementMax = 0;
                _engine.AddCommand(new CollectTrainCmd());
                break;
            default:
                base.HandleSpecialElement(element);
                break;
        }
    }
}
