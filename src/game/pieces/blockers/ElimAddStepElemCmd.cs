/*
 * The first Update starts the flight and ends the command, and Done adds the moves to the level.
 * The flight runs on through the effects controller and only refreshes the counter when it lands.
 */
using WqKit;

namespace Brisklume;

/// <summary>Gives more moves. They count at once; a copy of the piece brings them to the counter.</summary>
public sealed class ElimAddStepElemCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex)
{
    const float ShowTime = 0.84f;

    public override void Update(float deltaTime)
    {
        if (_view.Alive() is { } view && Effects is { } effects) StartFly(effects, view.Object.Position);
        Done();
    }

    public override void Done()
    {
        // During JammingTime or without a level no moves are added, but the command still
        // finishes.
        if (LevelController.current.Alive() is { PlayStep: not LevelPlayStep.JammingTime, level: { } level } controller)
        {
            // The subtype is the number of moves: with 5, a level at 10 goes to 15.
            level.moves += _element.subType;
            controller.TellOfMoves(_element.subType, TrackAddFiveDetailActionType.ElimAddStepElement);
        }
        base.Done();
    }

    void StartFly(EffectController effects, Vector3 from)
    {
        var copy = AssetUtility.CreateElement(_element).Object;
        copy.Position = from;
        copy.SetSortingLayer(GridDisplayData.AboveGrid_SortingLayer);
        copy.GetInChildren<Skeleton>()?.Play("AddStep_show");
        effects.ShowEffectAndDestroy("Effects/Particle/target/target_flying", _element.row, _element.col, duration: 2);
        // Timed by the effects controller, because this command is already done when the 0.84 s
        // are over.
        effects.After(ShowTime, () =>
        {
            var trail = AssetUtility.InstantiatePrefab("Effects/Particle/target/target_flying2");
            if (trail != null) trail.Position = copy.Position;
            EffectController.TrailRendererBugFix(trail);
            // Only the copy carries the arrival callback, so the trail does not refresh the
            // counter a second time.
            Fly(copy, 0, UpdateMoveDisplay, false);
            if (trail != null) Fly(trail, 1, null, true);
        });

        void Fly(SceneObject item, float stays, Action? arrived, bool pooled) =>
            effects.ItemFlyToTargetByAnimCurve(item, -1, true, stays, EffectController.CURVE_COLLECTION, arrived, false, pooled);
    }

    /// <summary>
    /// Reads the total on landing, so moves spent during the flight are already taken off.
    /// </summary>
    static void UpdateMoveDisplay() => EventManager.ExecuteEvent(LevelTopBar.MOVES_START_UPDATE, LevelController.current.Alive()?.level?.moves ?? 0);
}
