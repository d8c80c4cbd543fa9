using Brisklume;
using WqKit;

namespace UiTests;

/// <summary>Effects of a level, with and without pools.</summary>
public class LevelEffectTests : StageTest
{
    readonly IAssetSource[] _content = Assets.MountContent();
    readonly EffectController _effects;

    public LevelEffectTests()
    {
        Assets.Find<SceneObject>("Pools")!.Clone();
        _effects = Assets.Find<SceneObject>("Level/Effects")!.Clone().Get<EffectController>()!;
    }

    public override void Dispose()
    {
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
    }

    [Fact]
    public void An_effect_comes_after_its_delay_and_goes_in_its_time()
    {
        Assert.Null(_effects.ShowEffectAndDestroy("Effects/Basics/Flash", 2, 3, delay: 0.5f, duration: 1));
        Assert.False(_effects.isRunning);
        Step(31);
        Assert.Equal(new(3, 2, 0), Assert.Single(_effects.gridEffectsHolder.Children).LocalPosition);
        Step(61);
        Assert.False(_effects.isRunning);

        var stays = _effects.ShowEffectAndDestroy("Effects/Basics/Flash", 0, 0, duration: 0);
        Step(600);
        Assert.True(stays!.Active);
    }
}
