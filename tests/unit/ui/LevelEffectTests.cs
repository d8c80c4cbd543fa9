/*
 * Runs the effects of a level on the game's own templates, without a level being played. The
 * content is mounted first, then the pools are cloned and after them the EffectController which
 * the tests call. Step and Runner.Advance let the effects run out, so that delays, flight times
 * and the return to the pools can be checked. Blast starts forty effects at once, and serves both
 * the search for missing templates and the measuring of memory.
 */
using Brisklume;
using WqKit;

namespace UiTests;

/// <summary>Effects of a level, with the game's own templates.</summary>
public class LevelEffectTests : StageTest
{
    /// <summary>
    /// An initializer runs before the body of the constructor, which already looks for templates in
    /// this content.
    /// </summary>
    readonly IAssetSource[] _content = Assets.MountContent();
    readonly EffectController _effects;

    public LevelEffectTests()
    {
        Assets.Find<SceneObject>("Pools")!.Clone();
        _effects = Assets.Find<SceneObject>("Level/Effects")!.Clone().Get<EffectController>()!;
    }

    public override void Dispose()
    {
        // The stage goes first, while the content that it uses is still mounted.
        base.Dispose();
        foreach (var source in _content) Assets.Unmount(source);
    }

    [Fact]
    public void An_effect_comes_after_its_delay_and_goes_in_its_time()
    {
        // With a delay there is nothing to hand out yet, so the result is null.
        Assert.Null(_effects.ShowEffectAndDestroy("Effects/Basics/Flash", 2, 3, delay: 0.5f, duration: 1));
        Assert.False(_effects.isRunning);
        // One step more than the half second of the delay.
        Step(31);
        // Row 2 and column 3 end up as x = 3 and y = 2.
        Assert.Equal(new(3, 2, 0), Assert.Single(_effects.gridEffectsHolder.Children).LocalPosition);
        Step(61);
        Assert.False(_effects.isRunning);

        // A duration of 0 means that it stays: it is still active after 600 steps.
        var stays = _effects.ShowEffectAndDestroy("Effects/Basics/Flash", 0, 0, duration: 0);
        Step(600);
        Assert.True(stays!.Active);
    }

    [Fact]
    public void What_was_shown_larger_comes_out_of_its_pool_as_it_was()
    {
        // The second round gets the instance that was shown at three times its size, so both its
        // scale and the start size of its particles must have been put back.
        for (var round = 0; round < 2; round++)
        {
            var plain = _effects.ShowEffectAndDestroy("Effects/Particle/bomb/bomb", 0, 0)!;
            Assert.Equal((1, 1), (plain.LocalScale.X, plain.Children[0].Get<Particles>()!.StartSize), (a, b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.001f);
            Step(61);
            var large = _effects.ShowEffectAndDestroy("Effects/Particle/bomb/bomb", 0, 0, scale: 3)!;
            // The same object proves that it came out of the pool and wasn't made anew.
            Assert.Same(plain, large);
            Assert.Equal((3, 3), (large.LocalScale.X, large.Children[0].Get<Particles>()!.StartSize));
            Step(61);
        }
    }

    [Theory]
    [InlineData("ItemFlyCurve1", 5, 1)]
    [InlineData("ItemFlyCurve1", 16, 1.5f)]
    [InlineData("MusicBalloonFlyCurve", 0, 1.5f)]
    [InlineData("UmbrellaFlyCurve", 3, 1.75f)]
    [InlineData("UmbrellaFlyCurve", 20, 2.25f)]
    public void Things_that_fly_farther_take_longer(string curve, float way, float seconds)
    {
        new SceneObject("curves").Add<AnimCurveManager>();
        var (item, arrived) = (new SceneObject("item") { Position = new(1, 2, 3) }, false);
        // The goal has the same height, so the way is the distance along x. For UmbrellaFlyCurve,
        // 3 takes 1.75 seconds and 20 takes 2.25.
        Assert.Equal(seconds, _effects.ItemFlyByAnimCurve(item, 1 + way, 2, curve, 0, () => arrived = true, false), 0.0001f);
        Runner.Advance(seconds - 0.05);
        Assert.False(arrived);
        Runner.Advance(0.1);
        // The variable still refers to the item. Comparing it with null tells that the object was
        // destroyed.
        Assert.True(arrived && item == null);
    }

    [Fact]
    public void What_is_thrown_takes_its_time_whether_anybody_sees_it_or_not()
    {
        var jar = new ElementModel(ElementType.JamJar);
        var seen = (EffectController.PlayTriggerFlyAnim(jar, new(2, 3)), EffectController.PopcornFlyCurve(default, new(12, 0)));
        _effects.Object.DestroyNow();
        // The controller is gone by now, and the times have to be the same without it.
        Assert.Equal(seen, (EffectController.PlayTriggerFlyAnim(jar, new(2, 3)), EffectController.PopcornFlyCurve(default, new(12, 0))));
        Assert.Equal((0.7f, 1f), seen);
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
                // Goes from 8 down to 0, so each layer of each type and colour is taken off once.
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
            // The eighth round starts again with red, since 7 % 7 is 0.
            var color = ElementColor.Red + i % 7;
            _effects.ShowJellyElimEffect(color, i, 1);
            _effects.ShowHBombEffect(color, i, 2, 1, i % 2 == 0);
            _effects.ShowVBombEffect(color, i, 3, 1, i % 2 == 0);
            _effects.ShowSBombEffect(color, i, 4);
            _effects.ShowCommonCombination(new(5, i, 0));
        }
    }

    [Fact]
    public void Forty_effects_at_once_allocate_next_to_nothing_once_their_pools_are_warm()
    {
        long before = 0;
        for (var round = 0; round < 4; round++)
        {
            // Three rounds fill the pools, and only the fourth is measured.
            if (round == 3) before = GC.GetAllocatedBytesForCurrentThread();
            Blast();
            // Time for all effects to end and return to their pools, or the next round would need
            // new ones.
            Step(200);
        }
        // New ones take two million bytes.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 16_000);
    }
}
