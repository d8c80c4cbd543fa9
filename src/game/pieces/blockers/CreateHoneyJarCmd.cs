namespace Brisklume;

/// <summary>Throws a new honey jar onto a cell. It takes the place of the piece there when it lands.</summary>
/// <param name="start">In columns and rows.</param>
public sealed class CreateHoneyJarCmd(ElementModel jar, CellModel target, Vector2 start) : PieceCommand
{
    const float ShakeWay = 0.1f, ShakeTime = 0.2f;

    float _left;

    public override void Start()
    {
        target.WaitToReceive();
        _left = EffectController.ThrowFlyCurve(jar, start, target.pos);
        SoundManager.CreateHoneyJar();
    }

    public override void Update(float deltaTime)
    {
        if ((_left -= deltaTime) <= 0) Done();
    }

    public override void Done()
    {
        RemoveView(target.element);
        jar.SetPosition(target.row, target.col);
        target.AddElement(jar);
        if (Board is { } board)
        {
            var view = AssetUtility.CreateElement(jar);
            board.AddItem(view);
            view.ShowDroppedAnim(new(0, -1));
        }
        _engine.TryAddSideShake(target.pos, null, ShakeWay, ShakeTime);
        _engine.StartSideShake();
        base.Done();
    }
}
