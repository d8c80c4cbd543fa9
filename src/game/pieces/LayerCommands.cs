namespace Brisklume;

/// <summary>Shows the hit of an obstacle.</summary>
public sealed class BreakObstacleCmd(ObstacleModel obstacle, int targetIndex) : BaseCommand
{
    public override void Start()
    {
        if (Engine.Instance.currGridView?.GetObstacle(obstacle) is not { } view) return;
        view.ShowCollectAnim(targetIndex);
        view.OnHPChange();
    }

    public override void Update(float deltaTime) => Done();
}

/// <summary>Shows that an obstacle was taken away.</summary>
public sealed class ObstacleDisappearCmd(ObstacleModel obstacle) : BaseCommand
{
    public override void Start() => Engine.Instance.currGridView?.GetObstacle(obstacle)?.ShowDisappearAnim();
    public override void Update(float deltaTime) => Done();
}

/// <summary>Shows the hit of what lies below a piece.</summary>
public sealed class CrushAdditionCmd(AdditionModel addition, int targetIndex) : BaseCommand
{
    public override void Start()
    {
        if (Engine.Instance.currGridView?.GetAddition(addition) is not { } view) return;
        view.ShowCollectAnim(targetIndex);
        view.OnHPChange();
    }

    public override void Update(float deltaTime) => Done();
}

/// <summary>Shows the hit of a wall.</summary>
public sealed class ElimBorderCmd(BorderModel border) : BaseCommand
{
    public override void Update(float deltaTime) => Done();

    public override void Done()
    {
        Engine.Instance.currGridView?.ShowWallHit(border);
        base.Done();
    }
}
