using Brisklume;
using WqKit;

namespace UiTests;

/// <summary>Effects of a level, with the game's own templates.</summary>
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

    /// <summary>All that the rules can ask for: a template that is missing would be told as an error.</summary>
    [Fact]
    public void Everything_that_happens_on_a_board_has_its_effect()
    {
        foreach (var type in Enum.GetValues<ElementType>())
            for (var color = ElementColor.Red; color <= ElementColor.Pink; color++)
            {
                var view = new SceneObject("piece").Add<Element>();
                var element = new ElementModel(type, color: color, hp: 9);
                view.model = element;
                for (var hp = element.hp - 1; hp >= 0; hp--)
                {
                    element.hp = hp;
                    _effects.PlayElimElementEffect(view);
                }
            }
        for (var power = 1; power <= 3; power++) _effects.ShowSquareWithSquare(default, ElementColor.None, power);
        Blast();
        _effects.ShowEightDirectionBombEffect(ElementColor.Red, 0, 0, 1);
        Assert.Empty(Errors);
    }

    /// <summary>Giving one back also gives back what is pooled below it, and it would come out of its pool without that.</summary>
    [Fact]
    public void No_pooled_effect_has_another_one_as_a_part() => Assert.Empty(
        from effect in Assets.FindAll<SceneObject>("Effects")
        where effect.Get<PooledObj>() != null && effect.GetAllInChildren<PooledObj>(inactive: true).Count > 1
        select effect.Name);

    void Blast()
    {
        for (var i = 0; i < 8; i++)
        {
            var color = ElementColor.Red + i % 7;
            _effects.ShowJellyElimEffect(color, i, 1);
            _effects.ShowHBombEffect(color, i, 2, 1, i % 2 == 0);
            _effects.ShowVBombEffect(color, i, 3, 1, i % 2 == 0);
            _effects.ShowSBombEffect(color, i, 4);
            _effects.ShowCommonCombination(new(5, i, 0));
        }
    }

    [Fact]
    public void Forty_effects_at_once_allocate_nothing_once_their_pools_are_warm()
    {
        long before = 0;
        for (var round = 0; round < 4; round++)
        {
            if (round == 3) before = GC.GetAllocatedBytesForCurrentThread();
            Blast();
            Step(200);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
