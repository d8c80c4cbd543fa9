namespace Brisklume;

/// <summary>Shows the hit of an obstacle.</summary>
public sealed class BreakObstacleCmd(ObstacleModel obstacle, int targetIndex) : PieceCommand
{
    public override void Start()
    {
        if (Board?.GetObstacle(obstacle) is not { } view) return;
        view.ShowCollectAnim(targetIndex);
        view.OnHPChange();
    }

    public override void Update(float deltaTime) => Done();
}

/// <summary>Shows that an obstacle was taken away.</summary>
public sealed class ObstacleDisappearCmd(ObstacleModel obstacle) : PieceCommand
{
    public override void Start() => Board?.GetObstacle(obstacle)?.ShowDisappearAnim();
    public override void Update(float deltaTime) => Done();
}

/// <summary>Shows the hit of what lies below a piece.</summary>
public sealed class CrushAdditionCmd(AdditionModel addition, int targetIndex) : PieceCommand
{
    public override void Start()
    {
        if (Board?.GetAddition(addition) is not { } view) return;
        view.ShowCollectAnim(targetIndex);
        view.OnHPChange();
    }

    public override void Update(float deltaTime) => Done();
}

/// <summary>Shows the hit of a wall.</summary>
public sealed class ElimBorderCmd(BorderModel border) : PieceCommand
{
    public override void Update(float deltaTime) => Done();

    public override void Done()
    {
        Board?.ShowWallHit(border);
        base.Done();
    }
}
