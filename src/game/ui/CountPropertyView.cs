/*
 * Shows an amount from the user's data, less what is still flying towards the counter. A change of
 * the bound property or of the delays leads to UpdateView, which works the text out anew. When a
 * delay completes, PlayArrivedAni starts the icon's motion, particles and sound, and OnUpdate puts
 * the resting icon back. Subclasses supply the property, the amount and the effects.
 */
using WqKit;

namespace Brisklume;

/// <summary>Counts coins or stars. Where something arrives, its icon jumps and glitters.</summary>
public abstract class CountPropertyView : PropertyView<int>
{
    const float ArrivedTime = 0.667f;

    public Text text;

    /// <summary>Where the amount flies.</summary>
    public SceneObject icon;

    /// <summary>The icon in motion and at rest; one of them is seen.</summary>
    [Authored] Skeleton? _iconAnim;
    [Authored] SceneObject _iconUI;

    UIElementEffect? _effectView;
    float _animationOverRemainTime;

    protected abstract ModelPropKey Key { get; }
    protected abstract int Amount(UserModel user);

    /// <summary>More digits are shown as nines.</summary>
    protected abstract int MostDigits { get; }

    protected abstract string ArrivedAnimation { get; }
    protected abstract float ParticleTime { get; }
    protected abstract void PlayGainSound();

    protected override void OnCreate()
    {
        onDelayComplete += PlayArrivedAni;
        onDelayInfoChanged += UpdateView;
        ModelBinder.BindProp($"{Key}", OnInfoChanged);
        ShowIconInMotion(false);
        _effectView = Get<UIElementEffect>();
    }

    protected override void OnDestroy() => ModelBinder.UnbindProp($"{Key}", OnInfoChanged);

    void OnInfoChanged(object? value) => UpdateView();

    public void UpdateView()
    {
        // Without a user the old text stays.
        if (GameManager.Instance?.User is not { } user) return;
        var shown = Amount(user);
        // The user's amount may already hold a reward whose icon is on its way. With 500 owned and
        // a delay of 100 that doesn't pass Check yet, 400 is shown.
        foreach (var info in DelayInfo)
            if (!info.Check()) shown -= info.Value;
        text.Content = StringUtil.FormatNum(shown, MostDigits);
    }

    public void PlayArrivedAni()
    {
        if (_iconAnim != null)
        {
            ShowIconInMotion(true);
            _iconAnim.Play(ArrivedAnimation);
            // Another arrival during the motion starts the time over, so the resting icon returns
            // 0.667 seconds after the last one.
            _animationOverRemainTime = ArrivedTime;
        }
        if (AssetUtility.InstantiatePrefab("Effects/Particle/Gold/Gold_arrived") is { } effect)
        {
            effect.SetParent(icon.Parent, false);
            effect.Position = icon.Position;
            ObjectPool.PoolDestroy(effect, ParticleTime);
        }
        PlayGainSound();
    }

    void ShowIconInMotion(bool moves)
    {
        _iconAnim?.Object.SetActive(moves);
        _iconUI.SetActive(!moves);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_animationOverRemainTime <= 0) return;
        _animationOverRemainTime -= Clock.Delta;
        if (_animationOverRemainTime <= 0) ShowIconInMotion(false);
    }

    /// <summary>Where the icon rests, in the world, also while the counter is still on its way in.</summary>
    public Vector3 GetPropFlyTargetPos()
    {
        // Takes the entry effect's shift back out. If the counter is 200 above its place and the
        // icon lies at (10, 0) in it, (10, -200) is turned into world space, which is where the
        // icon will rest.
        var away = _effectView == null ? default : _effectView.EffectViewCurrLocalPosition - _effectView.EffectViewOriginalLocalPosition;
        return icon.Parent!.ToWorld(icon.LocalPosition - away);
    }
}
