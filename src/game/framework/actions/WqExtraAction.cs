namespace WqKit;

/// <summary>Does nothing: the partner that makes a pair of a single action. Run by itself it would never end.</summary>
public class WqExtraAction : WqFiniteTimeAction
{
    public override WqFiniteTimeActionState StartAction(SceneObject? target) => new WqExtraActionState(this, target);
    public override WqFiniteTimeAction Reverse() => new WqExtraAction();

    class WqExtraActionState(WqExtraAction action, SceneObject? target) : WqFiniteTimeActionState(action, target)
    {
        public override void Step(float dt) { }
    }
}
