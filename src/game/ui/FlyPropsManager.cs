using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Lets icons of rewards fly to their counters, over everything else. Coins go as a stream of several.</summary>
public sealed class FlyPropsManager : Component
{
    const string Particle = "Effects/Particle/Gold/Star_flying_y";
    const float CoinInterval = 0.1f;

    /// <summary>Canvas units to the left or right, and the degrees by which a way that leads straight up is laid aside.</summary>
    const float Steep = 200, Tilt = 30;

    readonly record struct CurveInfo(CurveTemplate curve, SceneObject icon, SceneObject target, Vector2 startScale, Vector2 targetScale);

    static FlyPropsManager? _current;

    static FlyPropsManager() => Runner.Resetting += static () => _current = null;

    /// <summary>Seconds for a curve that doesn't say.</summary>
    public float flyTime = 0.95f;

    /// <summary>Where rewards without a counter go.</summary>
    SceneObject _commonFlyTarget;
    readonly List<CurveInfo> _curves = [];

    /// <summary>Made when it is needed; none where there is no canvas.</summary>
    public static FlyPropsManager? current
    {
        get
        {
            if (_current != null) return _current;
            if (UIManager.Instance?.GetHolderByType(UIHolderType.Effect) is not { } layer) return null;
            return _current = new SceneObject("flyPropsHolder", layer).Add<FlyPropsManager>();
        }
    }

    protected override void OnCreate() => _commonFlyTarget = new("commonFlyTarget", Object);

    public void Fly(FlyProp prop, Action? flyItemGenerateOver, Action? flyOver, string? particlePath, bool addDelayInfo)
    {
        if (prop.item is { type: SysteItemType.Diamond }) StartRoutine(FlyDiamonds(prop, flyItemGenerateOver, flyOver));
        else FlyInner(prop, addDelayInfo, true, flyItemGenerateOver, flyOver, particlePath);
    }

    /// <summary>A copy of an icon, where that is, in a holder of its own.</summary>
    internal SceneObject CopyInHolder(FlyProp prop)
    {
        var holder = new SceneObject("propHolder", Object);
        var copy = prop.Object.Clone(prop.Object.Parent);
        copy.SetParent(holder);
        copy.SetActive(true);
        holder.LocalPosition = copy.LocalPosition;
        copy.LocalPosition = Vector3.Zero;
        return copy;
    }

    void FlyInner(FlyProp prop, bool addDelayInfo, bool createParticle, Action? flyItemGenerateOver, Action? flyOver, string? particlePath)
    {
        // One that has jumped is a copy already; but of coins there are several.
        var icon = prop is FlyPropJumpOut && prop.item is not { type: SysteItemType.Diamond } ? prop.Object : CopyInHolder(prop);
        var holder = icon.Parent!;
        icon.SetActive(true);
        flyItemGenerateOver?.Invoke();
        var particle = createParticle ? MiscUtils.CreateParticle(icon, particlePath ?? (string.IsNullOrEmpty(prop.customParticle) ? Particle : prop.customParticle)) : null;
        if (CreateCurve(prop) is not { } curve)
        {
            Arrive();
            return;
        }
        var time = TimeOf(prop, curve);
        var target = FindTarget(prop.item, holder, addDelayInfo ? time : null);
        if (MathF.Abs(holder.ToLocal(target.Position).X) < Steep)
        {
            holder.LocalAngles = new(0, 0, -Tilt);
            icon.LocalAngles = new(0, 0, Tilt);
        }
        (curve.target, curve.info.duration, curve.info.autoDestroy) = (icon, time, true);
        Aim(curve, holder, target);
        curve.endCallBack = curve.interruptCallBack = Arrive;
        _curves.Add(new(curve, icon, target, new(icon.LocalScale.X, icon.LocalScale.Y), prop.targetScale));
        curve.isExecute = true;

        void Arrive()
        {
            if (particle != null) ObjectPool.PoolDestroy(particle);
            if (icon != null) ObjectPool.PoolDestroy(icon);
            holder.Alive()?.Destroy();
            flyOver?.Invoke();
        }
    }

    static void Aim(CurveTemplate curve, SceneObject holder, SceneObject target)
    {
        var way = holder.ToLocal(target.Position);
        (curve.info.distanceX, curve.info.distanceY) = (way.X, way.Y);
    }

    /// <summary>Its own curve, or if there is none that of its kind.</summary>
    static CurveTemplate? CreateCurve(FlyProp prop) =>
        (string.IsNullOrEmpty(prop.customCurve) ? null : AssetUtility.CreateCurveTemplate(prop.customCurve)) ?? AssetUtility.CreateCurveTemplate(prop.item?.type switch
        {
            SysteItemType.Energy or SysteItemType.UnlimitEnergy or SysteItemType.Star => "PropFly1",
            SysteItemType.Diamond => "PropFlyGold",
            _ => "PropFly2",
        });

    float TimeOf(FlyProp prop, CurveTemplate? curve) => prop.customFlyTime > 0 ? prop.customFlyTime : curve?.Duration is > 0 and var own ? own : flyTime;

    /// <summary>The icon that it flies to. The counter there waits for so many seconds, if any.</summary>
    SceneObject FindTarget(SystemAwardItem? item, SceneObject holder, float? delay)
    {
        if (UserInfo.Current is { } bar)
            switch (item)
            {
                case { type: SysteItemType.Energy or SysteItemType.BeachActivityEnergy or SysteItemType.UnlimitEnergy }:
                    var lives = item.type != SysteItemType.UnlimitEnergy;
                    if (delay is { } energyDelay) bar.energyPropertyView.AddDelayInfo(energyDelay, lives ? new(item.num, 0) : new(0, item.num), false);
                    return bar.energyPropertyView.icon;
                case { type: SysteItemType.Diamond }:
                    if (delay is { } goldDelay) bar.goldPropertyView.AddDelayInfo(goldDelay, item.num, false);
                    return bar.goldIcon;
                case { type: SysteItemType.Star }:
                    if (delay is { } starDelay) bar.starPropertyView.AddDelayInfo(starDelay, item.num, false);
                    return bar.starIcon;
            }
        if ((Object.GetInParents<Canvas>()?.SeenBy ?? Camera.Main) is { } camera)
            _commonFlyTarget.Position = camera.ToWorld(new(Screen.Width, 0), camera.Distance(holder.Position));
        return _commonFlyTarget;
    }

    /// <summary>The icons reach their size on the way, besides what their curves do to it. A counter may still be coming into sight.</summary>
    protected override void OnLateUpdate()
    {
        for (var i = _curves.Count - 1; i >= 0; i--)
        {
            var (curve, icon, target, start, end) = _curves[i];
            if (curve == null || icon == null || !curve.IsMoving(icon))
            {
                _curves.RemoveAt(i);
                continue;
            }
            if (target != null) Aim(curve, icon.Parent!, target);
            var (scale, grown) = (icon.LocalScale, (end - start) * curve.Progress);
            icon.LocalScale = new((curve.animScaleX.Any ? scale.X : start.X) + grown.X, (curve.animScaleY.Any ? scale.Y : start.Y) + grown.Y, scale.Z);
        }
    }

    // ---- coins

    /// <summary>What each coin of a stream is worth. The last one has what is left.</summary>
    internal static int[] CoinsOf(int diamonds)
    {
        var coins = new int[diamonds > 1 ? 4 * (int)MathF.Ceiling(MathF.Log10(diamonds)) : 1];
        Array.Fill(coins, diamonds / coins.Length);
        coins[^1] = diamonds - diamonds / coins.Length * (coins.Length - 1);
        return coins;
    }

    IEnumerator FlyDiamonds(FlyProp prop, Action? flyItemGenerateOver, Action? flyOver)
    {
        var item = prop.item!;
        var (coins, left) = (CoinsOf(item.num), item.num);
        var sample = CreateCurve(prop);
        var time = TimeOf(prop, sample);
        if (sample != null) ObjectPool.PoolDestroy(sample.Object);
        // Whoever showed the icon may shrink, hide or destroy it as soon as the first coin has left.
        var pattern = CopyInHolder(prop).Get<FlyProp>()!;
        pattern.item = item;
        pattern.Object.SetActive(false);
        pattern.Object.Parent!.Name = "coinPattern";
        for (var i = 0; i < coins.Length; i++) UserInfo.Current?.goldPropertyView.AddDelayInfo(time + CoinInterval * i, coins[i], false);
        for (var i = 0; i < coins.Length; i++)
        {
            left -= coins[i];
            if (prop != null && prop.labelCoinReward != null) prop.labelCoinReward.Content = StringUtil.FormatNum(left, 6);
            item.num = coins[i];
            // Every other one leaves a trail.
            FlyInner(pattern, false, i % 2 == 0, null, null, null);
            yield return Wait.Seconds(CoinInterval);
        }
        pattern.Object.Parent!.Destroy();
        if (prop is FlyPropJumpOut && prop != null) prop.Object.Parent!.Destroy();
        flyItemGenerateOver?.Invoke();
        yield return Wait.Seconds(time);
        flyOver?.Invoke();
    }
}
