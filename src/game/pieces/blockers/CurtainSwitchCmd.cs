/*
 * Start flips each curtain's model and view together, so the new state counts at once, while
 * Update keeps the command running for just over a second.
 */
namespace Brisklume;

/// <summary>After every move open curtains close and closed ones open.</summary>
public sealed class CurtainSwitchCmd(List<CurtainModel> curtains) : PieceCommand
{
    const float Seconds = 1;

    float _time;

    public override void Start()
    {
        foreach (var curtain in curtains)
        {
            curtain.isOpen = !curtain.isOpen;
            Board?.GetCurtain(curtain)?.SwitchState();
        }
    }

    public override void Update(float deltaTime)
    {
        if (!isDone && (_time += deltaTime) > Seconds) Done();
    }
}
