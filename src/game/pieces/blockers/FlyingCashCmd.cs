/*
 * Books the coins in Start and spends the rest of its time on show. One coin appears at the cell,
 * flies off after ShowTime and is taken away at 2.3 seconds, when the bar adds the sum and the
 * command ends. If the coin can't be made, the command still runs its full time.
 */
using WqKit;

namespace Brisklume;

/// <summary>In the bonus at the end every bomb pays. The coins are the player's at once, and then fly to the counter.</summary>
public sealed class FlyingCashCmd(int coins, int row, int col) : BaseCommand
{
    const float ShowTime = 0.8f, FlyTime = 1.5f;

    SceneObject? _coin;
    float _time;

    public override void Start()
    {
        LevelController.current.Alive()?.Earn(coins);
        if (EffectController.current is not { } effects || AssetUtility.InstantiatePrefab("Effects/Spine/Gold") is not { } coin) return;
        _coin = coin;
        // Row and column count in the grid's holder only, so the place is carried to the other
        // holder through world space.
        var place = effects.gridEffectsHolder.ToWorld(new(col, row, 0));
        coin.SetParent(effects.uiEffectsHolder, keepWorld: false);
        coin.Position = place;
        effects.Lift(coin);
        coin.GetInChildren<Skeleton>()?.Play("show");
    }

    public override void Update(float deltaTime)
    {
        var before = _time;
        _time += deltaTime;
        // True only in the frame that crosses 0.8 seconds, so the flight starts once.
        if (before < ShowTime && _time >= ShowTime) StartFly();
        if (_time < ShowTime + FlyTime) return;
        if (_coin.Alive() is { } coin) ObjectPool.PoolDestroy(coin);
        LevelTopBar.Current.Alive()?.AddCash(coins);
        Done();
    }

    void StartFly()
    {
        if (_coin.Alive() is not { } coin || LevelTopBar.Current.Alive() is not { } bar || AnimCurveManager.Current.Alive() is not { } curves) return;
        coin.GetInChildren<Skeleton>()?.Play("fly", true);
        MiscUtils.CreateParticle(coin, "Effects/Particle/Gold/Gold_flying");
        var way = coin.Parent!.ToLocal((bar.CoinGraphic?.Object ?? bar.CoinGO).Position) - coin.LocalPosition;
        curves.CurveFlyTo(new(coin, way.X, way.Y, 1, 1, FlyTime), "GoldFlyCurve");
    }
}
