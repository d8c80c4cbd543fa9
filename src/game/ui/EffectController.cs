namespace Brisklume;

/// <summary>Makes the effects of the scene that it stands in.</summary>
[Unbuilt("all effects")]
public sealed class EffectController : Component
{
    public static EffectController? current { get; private set; }

    protected override void OnCreate() => current = this;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(current, this)) current = null;
    }

    /// <summary>A trigger sends something to a cell. How long it flies.</summary>
    public static float PlayTriggerFlyAnim(ElementModel trigger, GridPosition target) => 0;
    public void UmbrellaSideElimParticleFly(Vector2 from, Vector2 to, ElementColor color) { }
    public void PlayBreakObstacleEffect(Obstacle view) { }

    /// <summary>Lets something fly to a level target in the bar.</summary>
    public void ItemFlyToTarget(SceneObject item, int targetIndex, float scaleRate) => item.Destroy();

    public void PlayComplexBornEffect(Element view) { }
    public void ShowHBombEffect(ElementColor color, int row, int col, float scale, bool byColorBomb) { }
    public void ShowVBombEffect(ElementColor color, int row, int col, float scale, bool byColorBomb) { }
    public void ShowSBombEffect(ElementColor color, int row, int col) { }
    public void ShowSquareWithSquare(Vector3 position, ElementColor color, int power) { }
    public void ShowCommonCombination(float x, float y) { }
    public void ShowColorWithColorCombination(float x, float y) { }
    public void ShowColorWithColorExplosion(float x, float y) { }
    public void ShowSwap(GridPosition from, GridPosition to, bool valid) { }
    public void ShowCottonGlitter(int row, int col) { }
    public void ShowBombFormEffect(int row, int col) { }

    /// <summary>A huge line bomb forms after a while and fires along three rows or columns.</summary>
    public void ShowLargeStripedBomb(int row, int col, bool horizontal, float explodesAfter) { }

    // A colour bomb charges, sends its lasers, and bursts; what its command says belongs together.
    public void BeginColorBomb(ElimColorCmd command, ElementModel place, ElementModel? bomb, ElementModel? other, bool isBooster) { }
    public void ColorBombExplodes(ElimColorCmd command) { }
    public void FireColorLaser(ElimColorCmd command, ElementModel target) { }
    public void ColorLaserArrives(ElimColorCmd command, ElementModel target) { }
    public void EndColorBomb(ElimColorCmd command) { }

    public void ShowCollectBombEffetForActivity(Element view) { }

    /// <summary>Lets a reused effect draw no trail from its old place to the new one.</summary>
    public static void TrailRendererBugFix(SceneObject? o)
    {
        foreach (var ribbon in o.Alive()?.GetAllInChildren<Ribbon>(inactive: true) ?? []) ribbon.Clear();
    }
}
