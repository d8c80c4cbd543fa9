/*
 * Shows a cell's obstacle and plays its reactions to hits, clicks and hints, mostly branching on
 * the model's type. A hit enters at OnHPChange, which plays the effect and then lets the base
 * class destroy or refresh the view; a pretzel waits for its break animation first. A refresh sets
 * the skin by type, for some also by hit points, and then starts the still animation.
 */
using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>Shows what lies over a piece.</summary>
public sealed class Obstacle : ItemView
{
    const float JumpTime = 1f / 7, JumpHeight = 0.05f, JumpScale = 1.08f;

    bool _isJumping;

    /// <summary>
    /// Null when the model is no ObstacleModel; Is then answers false for every type, and no skin
    /// is set.
    /// </summary>
    public ObstacleModel? obstacle => model as ObstacleModel;

    bool Is(ObstacleType type) => obstacle?.type == type;

    public override void UpdateHolder(Grid grid) => HangInto(grid, GridHolderType.Obstacles);

    public override void UpdateView()
    {
        base.UpdateView();
        ShowStillAnim();
    }

    /// <summary>It stays until it is taken off the board, also without hit points.</summary>
    protected override void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0) => SetAnimSkin(obstacle?.type switch
    {
        ObstacleType.Bubble => "Bubble",
        ObstacleType.Pretzel or ObstacleType.Container or ObstacleType.IceBlock => $"{obstacle.type}_{obstacle.hp}",
        _ => null,
    }, animName, loop, startTime);

    /// <summary>A pretzel first breaks, layer by layer.</summary>
    public override void OnHPChange()
    {
        EffectController.current?.PlayBreakObstacleEffect(this);
        if (Is(ObstacleType.Pretzel))
        {
            // The hit points are already lowered here, so the breaking layer is one above them:
            // going from 3 to 2 plays Pretzel3_break.
            ShowAnim($"Pretzel{model.hp + 1}_break");
            OnHPChangeAfterSeconds(1);
        }
        else base.OnHPChange();
    }

    public void OnHPChangeAfterSeconds(float seconds) => StartRoutine(Later(seconds));

    IEnumerator Later(float seconds)
    {
        yield return Wait.Seconds(seconds);
        // Hit points are read after the wait: at 0 or below the view is destroyed, otherwise it
        // takes the skin of what remains.
        base.OnHPChange();
    }

    public override void ShowStillAnim()
    {
        if (!Is(ObstacleType.Chain)) ShowAnim(Is(ObstacleType.Pretzel) ? "Pretzel1_still" : "still");
    }

    public void ShowFallingAnim(Vector2 direction) => ShowAnim("falling" + GetDirectionalName(direction, false));
    public void ShowDroppedAnim(Vector2 direction) => ShowAnim("dropped" + GetDirectionalName(direction, false));

    public override void ShowHintAnim(Vector2 direction)
    {
        if (Is(ObstacleType.Bubble)) ShowAnim("hint" + GetDirectionalName(direction, false), true);
    }

    public override void OnClick()
    {
        if (Is(ObstacleType.Pretzel)) ShowAnim($"Pretzel{model.hp}_click");
    }

    public void ShowDisappearAnim()
    {
        if (Is(ObstacleType.Bubble)) OnHPChange();
    }

    /// <summary>
    /// Up and down take 1/7 second each, and the second half undoes the first: 0.05 up and down,
    /// scale times 1.08 and divided by it. Until the last action clears _isJumping, further calls
    /// are ignored.
    /// </summary>
    public void ShowJump()
    {
        if (_isJumping || childNode is not { } body) return;
        _isJumping = true;
        OnClick();
        body.RunActions(
            new WqSpawn(new WqMoveBy(JumpTime, new(0, JumpHeight, 0)), new WqScaleBy(JumpTime, JumpScale)),
            new WqSpawn(new WqMoveBy(JumpTime, new(0, -JumpHeight, 0)), new WqScaleBy(JumpTime, 1 / JumpScale)),
            new WqCallFunc(() => _isJumping = false));
    }

    /// <summary>A bubble flies to its target as it is, a pretzel as the target shows it.</summary>
    public override bool ShowCollectAnim(int index)
    {
        if (index < 0) return false;
        var flying = obstacle?.type switch
        {
            ObstacleType.Bubble => AssetUtility.CreateBubble(false),
            ObstacleType.Pretzel when LevelController.current?.level?.targets[index] is { } target => AssetUtility.CreateFlyingTargetByTargetModel(target, null),
            _ => null,
        };
        // Nothing flies for other types, or for a pretzel whose level or target is missing, and
        // the caller hears false.
        if (flying == null) return false;
        flying.Position = Object.Position;
        if (Is(ObstacleType.Bubble) && EffectController.current is { } effects) effects.ItemFlyToTarget(flying, index, effects.uiEffectsHolder, 0.4f);
        else
        {
            flying.LocalScale = new(0.9f, 0.9f, 1);
            EffectController.current?.ItemFlyToTargetByAnimCurve(flying, index, false, 0, EffectController.CURVE_ITEM_FLY, null, true, true);
        }
        return true;
    }
}
