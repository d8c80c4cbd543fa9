/*
 * Lets a curve found by name move the view as an effect of a UI element. Starting hands the
 * settings, callbacks and target to the curve before setting it going; its end leads to
 * FinishAction, an interruption to StopAction.
 */
using Brisklume;

namespace WqKit;

/// <summary>Plays a <see cref="CurveTemplate"/>. Without such a curve it is complete at once, or the element would never react again.</summary>
public class UIElementEffectCurveTemplateAction : UIElementEffectBaseAction
{
    public string name = "";
    public CurveTemplateInfo info = new();

    CurveTemplate? _currCurve;
    SceneObject? _target;

    public override bool Moves => true;

    public override float StartAction(SceneObject target, Action? finishCallback)
    {
        base.StartAction(target, finishCallback);
        _target = target;
        if (AssetUtility.CreateCurveTemplate(name) is not { } curve)
        {
            FinishAction();
            return 0;
        }
        _currCurve = curve;
        // The curve keeps its own pathRate, which SetInfo doesn't copy.
        curve.info.SetInfo(info);
        (curve.endCallBack, curve.interruptCallBack, curve.target) = (FinishAction, StopAction, target);
        var length = curve.Length;
        curve.isExecute = true;
        return length;
    }

    public override void StopAction()
    {
        var curve = _currCurve.Alive();
        // Cleared first, so that a StopAction called back from StopMoving finds nothing left to
        // stop.
        _currCurve = null;
        curve?.StopMoving(_target);
    }
}
