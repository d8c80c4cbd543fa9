namespace Brisklume;

/// <summary>Full buckets throw popcorn onto jellies, which turn into it where it lands.</summary>
public sealed class TriggerPopcornBucketCmd(List<CellModel> popcorns) : PieceCommand
{
    /// <summary>The popcorn leaves above the middle of the bucket.</summary>
    const float Rim = 0.5f;

    float _delay = 0.3f;

    public override void Start()
    {
        foreach (var cell in popcorns)
        {
            ViewOf(cell.element)?.ShowTriggerAnim();
            cell.element?.ResetTriggerCD();
        }
        SoundManager.BucketSprayOut();
    }

    public override void Update(float deltaTime)
    {
        if (isDone || (_delay -= deltaTime) >= 0) return;
        foreach (var bucket in popcorns)
            foreach (var target in _engine.GetReplaceablePopcornTarget(GameConfig.GetSpawnNumber(ElementType.PopcornBucket)))
                _engine.ChangePopcorn(target.element!, EffectController.PopcornFlyCurve(new(bucket.col, bucket.row + Rim), target.pos) - deltaTime);
        Done();
    }
}
