/*
 * Hands the booster to the engine at once, together with its full delay, and then only counts that
 * delay down until the command is done.
 */
namespace Brisklume;

/// <summary>The rake clears a row and a column, the whisk collects a colour.</summary>
public sealed class UsePropsCmd(CellModel cell, PropsType type) : PieceCommand
{
    float _delay = type switch { PropsType.Cross => 0.8f, PropsType.ColorBomb => 0.4f, _ => 0 };

    public override void Start()
    {
        _engine.TriggerProp(cell, type, _delay);
        if (type == PropsType.Cross) Effects?.ShowBooster(cell, "item1", "Effects/Particle/item1/item1");
        else if (type == PropsType.ColorBomb)
        {
            SoundManager.UsePropColorBomb();
            Effects?.ShowBooster(cell, "item2_a", "Effects/Spine/item2", 1.7f, -5);
        }
    }

    public override void Update(float deltaTime)
    {
        // Types without a delay are done with the first update.
        if (!isDone && (_delay -= deltaTime) <= 0) Done();
    }
}
