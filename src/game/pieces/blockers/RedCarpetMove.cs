using WqKit;

namespace Brisklume;

/// <summary>A roll that lays the red carpet, and the carpet between it and the last corner that is drawn.</summary>
public sealed class RedCarpetMove : Component
{
    const float AppearTime = 0.12f, FadeTime = 0.1f, Beyond = 0.2f;

    public Sprite sprite;
    public Skeleton anim;
    public bool isLeft;

    protected override void OnEnable()
    {
        Object.SetAlpha(1);
        anim.Play("go", true);
        sprite.Object.setOpacity(0);
        sprite.Object.RunAction(new WqFadeIn(AppearTime));
    }

    /// <summary>It has come to its end.</summary>
    public void FadeAway() => Object.RunActions(
        new WqSpawn(new WqSpineFadeOut(FadeTime), new WqMoveBy(FadeTime, new(isLeft ? -Beyond : Beyond, 0, 0))),
        new WqCallFunc(() => ObjectPool.PoolDestroy(Object)));
}
