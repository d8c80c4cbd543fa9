using WqKit;

namespace Brisklume;

/// <summary>A cart that faces the way in which it will drive. Its gauge shows how many jellies it has got.</summary>
public sealed class ElementLawnmower : Element
{
    /// <summary>The gauge's animation is never played but set to a moment: at its end the gauge is full.</summary>
    const float GROGRESS_ANIM_TIME = 2;

    static readonly Color[] Tints = [Color.White, .. new[] { "#ff6240", "#43bfec", "#9de826", "#fecd00", "#e158ee", "#fa9c0b", "#ff96cf" }.Select(Color.Parse)];

    /// <summary>What is seen when a jelly comes in, and while it drives. The first part of each has its colour.</summary>
    public SceneObject collectParticles = null!, runParticles = null!;

    Skeleton? _gauge;
    float _progressTimePointBeforeGrowing, _progressTimePointTarget, _progressGrowPassTime;
    bool _shakes;

    /// <summary>Where jellies fly into it, in cells from its own.</summary>
    public Vector2 jellyFlyOffset => element!.direction switch
    {
        Direction.Up => new(0, 0.1f),
        Direction.Down => new(0, 0.35f),
        Direction.Left => new(0.03f, 0.25f),
        Direction.Right => new(-0.08f, 0.25f),
        _ => default,
    };

    LawnmowerProgress Progress => element!.progress!;

    protected override void InitView()
    {
        (_gauge, _shakes) = (null, false);
        foreach (var cart in Object.Children[0].Children)
        {
            cart.SetActive(cart.Name == element!.direction.ToString());
            if (cart.ActiveSelf) _gauge = cart.Children[0].Get<Skeleton>();
        }
        if (_gauge == null) WqDebug.LogError("lawnmower not support direction:" + element!.direction);
        base.InitView();
        foreach (var effect in (ReadOnlySpan<SceneObject>)[collectParticles, runParticles])
        {
            effect.SetActive(false);
            if (effect.Children[0].Get<Particles>() is { } tinted) tinted.Color = Tints[(int)element!.color];
        }
        Object.SetAlpha(1);
        _gauge?.Object.SetActive(true);
        ShowGauge(_progressTimePointTarget = Share);
        _progressGrowPassTime = LawnmowerProgress.PROGRESS_GROWING_TIME;
    }

    /// <summary>How far the gauge is when it shows all that has arrived.</summary>
    float Share => GROGRESS_ANIM_TIME * Progress.currentCount / Math.Max(Progress.targetCount, 1);

    void ShowGauge(float time)
    {
        if (_gauge?.Current() is { } plus) plus.Time = time;
    }

    protected override void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0)
    {
        base.UpdateAnimSkin(animName, loop, startTime);
        _gauge?.Skin = SkinOf(element!)!;
    }

    public override void ShowStillAnim()
    {
        if (_shakes) ShowAnim("shake", true);
        else base.ShowStillAnim();
    }

    // ---- charging

    /// <summary>A jelly has come in. The gauge follows a little later.</summary>
    public void AddTarget()
    {
        ShowAnim("collect");
        SoundManager.PlaySoundLanwmower(SoundManager.LawnmowerSoundType.Chargging, 0);
        ShowCollectJellyEffect();
        After(LawnmowerProgress.DELAY_TIME_ADDPROGRESS, GrowProgress);
    }

    /// <summary>It was filled by something else than jellies.</summary>
    public void FullProgressValue()
    {
        if (!_shakes) AddTarget();
    }

    public void ShowCollectJellyEffect() => Burst(collectParticles);

    static void Burst(SceneObject effect)
    {
        effect.SetActive(true);
        effect.PlayParticle();
    }

    void GrowProgress()
    {
        (_progressTimePointBeforeGrowing, _progressTimePointTarget, _progressGrowPassTime) = (_gauge?.Current()?.Time ?? 0, Share, 0);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_progressGrowPassTime < LawnmowerProgress.PROGRESS_GROWING_TIME)
        {
            _progressGrowPassTime = MathF.Min(_progressGrowPassTime + Clock.Delta, LawnmowerProgress.PROGRESS_GROWING_TIME);
            ShowGauge(float.Lerp(_progressTimePointBeforeGrowing, _progressTimePointTarget, _progressGrowPassTime / LawnmowerProgress.PROGRESS_GROWING_TIME));
        }
        if (_shakes || element is not { isDead: false, progress.ReadToRun: true }) return;
        _shakes = true;
        ShowStillAnim();
    }

    // ---- its run

    public void ShowRunAnim()
    {
        if (LevelController.current?.currGridView.Alive() is { } board) board.SetBetweenItemTopAndEffect(Object);
        ShowAnim("go", true);
        _gauge?.Object.SetActive(false);
        SoundManager.PlaySoundLanwmower(SoundManager.LawnmowerSoundType.Trigger, 0);
    }

    public void ShowRunEffect() => Burst(runParticles);

    /// <param name="place">In columns and rows.</param>
    public void ShowOnItsWay(Vector2 place, float alpha)
    {
        PlaceAt(place);
        Object.SetAlpha(alpha);
    }

    public void Over() => DestroySelf();
}
