using WqKit;

namespace Brisklume;

/// <summary>The picture of something that is hidden under the board.</summary>
public sealed class Collection : Component
{
    [Runtime] public CollectionModel model;

    /// <summary>How a toy jumps out, step by step: turned by how many degrees, in what time, how large, and how much higher than before.</summary>
    static readonly (float Turn, float Time, float Scale, float Up)[] Jump =
    [
        (5, 0.2f, 1.8f, 0.24f), (15, 0.1f, 1.57f, -0.07f), (4, 0.13f, 1.4f, -0.03f), (-10, 0.13f, 1.49f, 0.015f), (-2, 0.17f, 1.6f, 0.005f),
        (3, 0.1f, 1.56f, -0.01f), (0, 0.17f, 1.5f, -0.02f),
    ];

    /// <summary>So large is what arrives at the bar, in cells.</summary>
    const float SizeInBar = 0.9f;

    bool IsToy => model.type is not (CollectionType.Antique or CollectionType.Mice);

    /// <summary>It has come to light: shows itself over the board, and flies to its target.</summary>
    /// <param name="targetIndex">-1 when the level doesn't ask for it. Then it is gone after its show.</param>
    public void ShowCollected(int targetIndex)
    {
        if (EffectController.current is not { } effects)
        {
            Object.Destroy();
            return;
        }
        var target = targetIndex >= 0 ? LevelController.current!.level!.targets[targetIndex] : null;
        var carried = target?.Carry() == true;
        ComeOut();
        // Mice and antiques may have come a long way since they were hidden.
        if (!IsToy) TransformUtil.SetPositionXY(Object, model.col, model.row);
        GridMask.MaskObject(Object, false);
        effects.Lift(Object);
        effects.ShowOverBars(IsToy ? "Effects/Particle/target/target_flying_xin" : "Effects/Particle/target/target_flying", Object.Position, 2);
        Object.RunActions(IsToy ? JumpOut() : StepForward(), new WqCallFunc(() =>
        {
            if (carried) target!.PutDown();
            if (target != null) Fly(effects, targetIndex);
            else Object.RunActions(new WqScaleTo(0.2f, 0), new WqDestroy(0));
        }));
    }

    /// <summary>Mice and antiques have a way of their own.</summary>
    WqFiniteTimeAction StepForward()
    {
        var isMouse = model.type == CollectionType.Mice;
        Object.ShowSpineAnim(isMouse ? "mice_show" : "antiquebox_show", false);
        return new WqDelayTime(isMouse ? 0.633f : 0.833f);
    }

    WqFiniteTimeAction JumpOut()
    {
        SoundManager.CollectToy();
        var size = Object.LocalScale.X * OfLarge;
        return new WqSequence([new WqDelayTime(0.1f), .. Jump.Select(step => new WqSpawn(
            new WqRotateTo(step.Time, 0, 0, step.Turn), new WqScaleTo(step.Time, size * step.Scale), new WqMoveBy(step.Time, new(0, step.Up, 0))))]);
    }

    int Span => Math.Max(model.rowSpan, model.colSpan);

    /// <summary>Large toys don't grow as much.</summary>
    float OfLarge => Span switch { < 3 => 1, 3 => 0.9f, 4 => 0.8f, _ => 0.7f };

    void Fly(EffectController effects, int targetIndex)
    {
        var tail = AssetUtility.InstantiatePrefab(IsToy ? "Effects/Particle/target/target_flying2_xin" : "Effects/Particle/target/target_flying2");
        if (tail != null)
        {
            tail.Position = Object.Position;
            EffectController.TrailRendererBugFix(tail);
            effects.CollectionFlyToTargetByAnimCurve(tail, targetIndex, false, true, 1, model.type, true);
        }
        var time = effects.CollectionFlyToTargetByAnimCurve(Object, targetIndex, true, true, 0, model.type, false);
        if (IsToy && Object.Children is [var toy, ..]) toy.RunActions(new WqEaseInOut(new WqScaleTo(time, toy.LocalScale.X * SizeInBar / (Span * OfLarge * Jump[^1].Scale)), 2));
    }

    // ---- mice

    /// <summary>Kept while it is in a house.</summary>
    Vector3? _sizeOutside;

    /// <summary>It runs over the board.</summary>
    public void ShowRun(Grid board, GridPosition from, Vector2 way, float seconds)
    {
        ComeOut();
        Object.SetParent(board.GetHolder(GridHolderType.Guides), keepWorld: false);
        Object.LocalPosition = new(from.col, from.row, 0);
        Object.ShowSpineAnim("move" + ItemView.GetDirectionalName(way, false), true);
        Object.RunAction(new WqMoveBy(seconds, new(way, 0)));
    }

    /// <summary>It slips into a house.</summary>
    public void ShowHide(float seconds)
    {
        _sizeOutside = Object.LocalScale;
        Object.RunActions(new WqScaleBy(seconds, 0.5f), new WqCallFunc(() => Object.SetActive(false)));
    }

    /// <summary>Also when it was just slipping in.</summary>
    void ComeOut()
    {
        Object.StopAllActions();
        Object.LocalScale = _sizeOutside ?? Object.LocalScale;
        Object.SetActive(true);
    }
}
