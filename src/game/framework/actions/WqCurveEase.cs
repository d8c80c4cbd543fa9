/*
 * Pairs each easing curve with the class that plays it backwards. WqCurveEase passes its curve to
 * the base through Curve, and Reverse hands the base's Reversed action to a factory that builds
 * the partner. An In class names its Out class and the other way round, while an InOut class names
 * itself. A new family needs both directions to agree, or reversing twice would not lead back to
 * the same class.
 */
namespace WqKit;

/// <summary>An ease with one of the curves of <see cref="WqEaseMath"/>, and the ease that it turns into when reversed.</summary>
public abstract class WqCurveEase(WqFiniteTimeAction action, Func<float, float> curve, Func<WqFiniteTimeAction, WqActionEase> reverse) : WqActionEase(action)
{
    protected override Func<float, float> Curve => curve;
    /// <summary>
    /// The factory is needed because this base can't know which class to build; the static lambdas
    /// capture nothing and get the action as an argument.
    /// </summary>
    public override WqFiniteTimeAction Reverse() => reverse(Reversed);
}

/// <summary>
/// In and Out are partners because one is the other turned about the middle, 1 - In(1 - t): QuadIn
/// gives 0.0625 at 0.25 and QuadOut 0.9375 at 0.75.
/// </summary>
public class WqEaseQuadIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuadIn, static a => new WqEaseQuadOut(a));
public class WqEaseQuadOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuadOut, static a => new WqEaseQuadIn(a));
/// <summary>
/// Its own partner, as the curve is symmetric about its middle: 0.25 gives 0.125 and 0.75 gives
/// 0.875.
/// </summary>
public class WqEaseQuadInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuadInOut, static a => new WqEaseQuadInOut(a));

public class WqEaseCubicIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.CubicIn, static a => new WqEaseCubicOut(a));
public class WqEaseCubicOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.CubicOut, static a => new WqEaseCubicIn(a));
public class WqEaseCubicInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.CubicInOut, static a => new WqEaseCubicInOut(a));

public class WqEaseQuartIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuartIn, static a => new WqEaseQuartOut(a));
public class WqEaseQuartOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuartOut, static a => new WqEaseQuartIn(a));
public class WqEaseQuartInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuartInOut, static a => new WqEaseQuartInOut(a));

public class WqEaseQuintIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuintIn, static a => new WqEaseQuintOut(a));
public class WqEaseQuintOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuintOut, static a => new WqEaseQuintIn(a));
public class WqEaseQuintInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.QuintInOut, static a => new WqEaseQuintInOut(a));

public class WqEaseSineIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.SineIn, static a => new WqEaseSineOut(a));
public class WqEaseSineOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.SineOut, static a => new WqEaseSineIn(a));
public class WqEaseSineInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.SineInOut, static a => new WqEaseSineInOut(a));

/// <summary>
/// Here the mirror is only near: at 0.5 ExpoIn gives 0.03025 and ExpoOut 0.96875, which add up to
/// 0.999 and not to 1.
/// </summary>
public class WqEaseExponentialIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.ExpoIn, static a => new WqEaseExponentialOut(a));
public class WqEaseExponentialOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.ExpoOut, static a => new WqEaseExponentialIn(a));
public class WqEaseExponentialInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.ExpoInOut, static a => new WqEaseExponentialInOut(a));

/// <summary>
/// The curve takes a square root, so a progress above 1 gives NaN here.
/// </summary>
public class WqEaseCircIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.CircIn, static a => new WqEaseCircOut(a));
public class WqEaseCircOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.CircOut, static a => new WqEaseCircIn(a));
public class WqEaseCircInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.CircInOut, static a => new WqEaseCircInOut(a));

/// <summary>
/// Goes below 0 before it rises, about -0.088 at 0.5, and its partner goes as far above 1, so the
/// eased action must bear a progress outside 0 to 1.
/// </summary>
public class WqEaseBackIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.BackIn, static a => new WqEaseBackOut(a));
public class WqEaseBackOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.BackOut, static a => new WqEaseBackIn(a));
public class WqEaseBackInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.BackInOut, static a => new WqEaseBackInOut(a));

public class WqEaseBounceIn(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.BounceIn, static a => new WqEaseBounceOut(a));
public class WqEaseBounceOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.BounceOut, static a => new WqEaseBounceIn(a));
public class WqEaseBounceInOut(WqFiniteTimeAction action) : WqCurveEase(action, WqEaseMath.BounceInOut, static a => new WqEaseBounceInOut(a));
