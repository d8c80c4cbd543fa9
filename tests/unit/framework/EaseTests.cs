/*
 * Checks the ease actions against tables of values and against each other. At is the probe: it
 * wraps a move of length 1 in an ease and sets the progress directly, without running frames, so
 * the object's x is the eased progress itself. One test goes through the table in Eases, one
 * compares reversed eases with their partners, and one nests two eases.
 */
using WqKit;

namespace FrameworkTests;

public class EaseTests : StageTest
{
    /// <summary>Shows what an ease makes of the progress, by moving an object from 0 to 1.</summary>
    static float At(Func<WqFiniteTimeAction, WqFiniteTimeAction> ease, float time)
    {
        var o = new SceneObject("o");
        // The move goes from 0 to 1 along x, so x can be read as the ease's output. It may leave
        // that range, as the back eases do.
        ease(new WqMoveTo(1, Vector3.UnitX)).StartAction(o).Update(time);
        return o.LocalPosition.X;
    }

    /// <summary>
    /// Each row builds its ease anew around the action it is handed. The ends needn't be 0 and 1:
    /// "expo in" stops at 1 - 0.001, "expo in out" starts at 2^-11, and "custom" runs up to 3, so
    /// the output isn't clamped. For "out, rate 2" the value is the root of the progress, 0.5 at
    /// 0.25.
    /// </summary>
    public static TheoryData<string, Func<WqFiniteTimeAction, WqActionEase>, float[]> Eases => new()
    {
        // at 0, 0.25, 0.5, 0.75 and 1
        { "quad in", a => new WqEaseQuadIn(a), [0, 0.0625f, 0.25f, 0.5625f, 1] },
        { "quad in out", a => new WqEaseQuadInOut(a), [0, 0.125f, 0.5f, 0.875f, 1] },
        { "cubic in", a => new WqEaseCubicIn(a), [0, 0.015625f, 0.125f, 0.421875f, 1] },
        { "cubic in out", a => new WqEaseCubicInOut(a), [0, 0.0625f, 0.5f, 0.9375f, 1] },
        { "quart in", a => new WqEaseQuartIn(a), [0, 0.00390625f, 0.0625f, 0.31640625f, 1] },
        { "quart in out", a => new WqEaseQuartInOut(a), [0, 0.03125f, 0.5f, 0.96875f, 1] },
        { "quint in", a => new WqEaseQuintIn(a), [0, 0.0009765625f, 0.03125f, 0.23730469f, 1] },
        { "quint in out", a => new WqEaseQuintInOut(a), [0, 0.015625f, 0.5f, 0.984375f, 1] },
        { "sine in", a => new WqEaseSineIn(a), [0, 0.07612047f, 0.29289323f, 0.61731654f, 1] },
        { "sine in out", a => new WqEaseSineInOut(a), [0, 0.14644662f, 0.5f, 0.8535534f, 1] },
        { "expo in", a => new WqEaseExponentialIn(a), [0, 0.0045242717f, 0.03025f, 0.1757767f, 0.999f] },
        { "expo out", a => new WqEaseExponentialOut(a), [0, 0.8232233f, 0.96875f, 0.9944757f, 1] },
        { "expo in out", a => new WqEaseExponentialInOut(a), [0.00048828125f, 0.015625f, 0.5f, 0.984375f, 0.99951171875f] },
        { "circ in", a => new WqEaseCircIn(a), [0, 0.031754162f, 0.1339746f, 0.3385622f, 1] },
        { "circ in out", a => new WqEaseCircInOut(a), [0, 0.0669873f, 0.5f, 0.9330127f, 1] },
        { "back in", a => new WqEaseBackIn(a), [0, -0.06413656f, -0.0876975f, 0.18259059f, 1] },
        { "back in out", a => new WqEaseBackInOut(a), [0, -0.09968184f, 0.5f, 1.0996819f, 1] },
        { "bounce in", a => new WqEaseBounceIn(a), [0, 0.02734375f, 0.234375f, 0.52734375f, 1] },
        { "bounce in out", a => new WqEaseBounceInOut(a), [0, 0.1171875f, 0.5f, 0.8828125f, 1] },
        { "elastic out", a => new WqEaseElasticOut(a), [0, 0.9116117f, 1.015625f, 1.0055243f, 1] },
        { "elastic in out, no period", a => new WqEaseElasticInOut(a, 0), [0, 0.0119694f, 0.5f, 0.9880306f, 1] },
        { "in, rate 2", a => new WqEaseIn(a, 2), [0, 0.0625f, 0.25f, 0.5625f, 1] },
        { "out, rate 2", a => new WqEaseOut(a, 2), [0, 0.5f, 0.70710677f, 0.8660254f, 1] },
        { "in out, rate 3", a => new WqEaseInOut(a, 3), [0, 0.0625f, 0.5f, 0.9375f, 1] },
        { "custom", a => new WqEaseCustom(a, t => t * 3), [0, 0.75f, 1.5f, 2.25f, 3] },
    };

    [Theory, MemberData(nameof(Eases))]
    public void An_ease_bends_the_progress(string name, Func<WqFiniteTimeAction, WqActionEase> ease, float[] expected)
    {
        // The index gives the progress: entry 3 of "quad in" is checked at 0.75, where 0.75 * 0.75
        // = 0.5625.
        for (var i = 0; i < expected.Length; i++)
            Assert.True(MathF.Abs(expected[i] - At(ease, i / 4f)) < 2e-6f, $"{name} at {i / 4f}: {At(ease, i / 4f)}");
    }

    [Fact]
    public void Reversed_an_ease_changes_sides()
    {
        // A relative move can be turned round, and reversing an ease reverses the move inside it
        // as well. That is why the results below are compared with a minus sign.
        var move = new WqMoveBy(1, Vector3.UnitX);
        foreach (var (ease, reverse) in new (WqActionEase, WqActionEase)[]
        {
            (new WqEaseQuadIn(move), new WqEaseQuadOut(move)), (new WqEaseExponentialOut(move), new WqEaseExponentialIn(move)),
            (new WqEaseBackInOut(move), new WqEaseBackInOut(move)), (new WqEaseElasticIn(move, 0.4f), new WqEaseElasticOut(move, 0.4f)),
            (new WqEaseIn(move, 2), new WqEaseIn(move, 0.5f)), (new WqEaseInOut(move, 2), new WqEaseInOut(move, 2)),
        })
        {
            var reversed = (WqActionEase)ease.Reverse()!;
            Assert.Equal(reverse.GetType(), reversed.GetType());
            // These lambdas ignore the move that At offers and hand over a finished ease. Values
            // are needed besides the types: WqEaseIn reverses to its own type with the rate
            // inverted, 2 to 0.5, which the type check can't see.
            foreach (var time in new[] { 0.2f, 0.7f }) Assert.Equal(At(_ => reverse, time), -At(_ => reversed, time));
        }
        // A custom ease has no partner class; its reversal runs the function backwards in time. At
        // 0.25 it gives what t * t has at 0.75, which is 0.5625, and the sign stays positive, so
        // the inner move isn't turned round here.
        Assert.Equal(At(a => new WqEaseQuadIn(a), 0.75f), At(a => new WqEaseCustom(a, t => t * t).Reverse(), 0.25f));
    }

    /// <summary>
    /// At 0.5 the back ease overshoots to about 1.0877 and passes that on. The circular ease takes
    /// the root of 1 - t * t, which is negative there and would give NaN, so past 1 it has to let
    /// the progress through unchanged.
    /// </summary>
    [Fact]
    public void An_overshooting_curve_around_a_root_leads_nowhere_else() =>
        Assert.Equal(1.0877f, At(a => new WqEaseBackOut(new WqEaseCircIn(a)), 0.5f), 0.001f);
}
