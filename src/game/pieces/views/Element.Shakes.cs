using WqKit;

namespace Brisklume;

/// <summary>One step of a shake: how far in cells, and how long.</summary>
public readonly record struct ElementShakeInfo(Vector2 direction, float time);

// What happens beside a piece moves it within its cell, and it comes back to its place.
public partial class Element
{
    const float JumpTime = 1f / 7, JumpHeight = 0.16f, JumpScale = 1.1f;

    bool _isJumping;

    /// <summary>Each hit shakes so many pieces that this needs no actions.</summary>
    ElementShakeInfo[]? _shake;
    float _shakeTime;

    /// <summary>Something happens beside it. It only takes notice while it has nothing else to show.</summary>
    public virtual void PlayAffectedAni()
    {
        if (anim is { Playing: false }) ShowAnim("affected", setUpPose: false);
    }

    /// <summary>Something is rolled out below it.</summary>
    public virtual void ShowJump(float jumpHeightScale = 1)
    {
        if (_isJumping || childNode is not { } body) return;
        Board?.ShakeChain(element!.position);
        // These are too heavy.
        if (element is { isUmbrella: true } or { isTable: true })
        {
            PlayAffectedAni();
            return;
        }
        _isJumping = true;
        var up = new Vector3(0, JumpHeight * jumpHeightScale, 0);
        body.RunActions(
            new WqSpawn(new WqMoveBy(JumpTime, up), new WqScaleBy(JumpTime, JumpScale)),
            new WqSpawn(new WqMoveBy(JumpTime, -up), new WqScaleBy(JumpTime, 1 / JumpScale)),
            new WqCallFunc(() => _isJumping = false));
    }

    public void ShakeSlightly(ElementShakeInfo[] steps)
    {
        if (_shake == null && childNode != null) (_shake, _shakeTime) = (steps, 0);
    }

    protected override void OnUpdate()
    {
        if (_shake == null) return;
        _shakeTime += Clock.Delta;
        var (left, offset) = (_shakeTime, Vector2.Zero);
        foreach (var step in _shake)
        {
            var part = Math.Clamp(left / step.time, 0, 1);
            offset += step.direction * Ease.InOut(part);
            if ((left -= step.time) < 0) break;
        }
        if (left >= 0) EndShake();
        else childNode!.LocalPosition = childNodeInitLocalPos + new Vector3(offset, 0);
    }

    void EndShake()
    {
        if (_shake == null) return;
        _shake = null;
        childNode!.LocalPosition = childNodeInitLocalPos;
    }

    public override void OnRecycled()
    {
        base.OnRecycled();
        _later?.Stop();
        EndShake();
        if (!_isJumping) return;
        _isJumping = false;
        childNode.StopAllActions();
        (childNode!.LocalPosition, childNode.LocalScale) = (childNodeInitLocalPos, childNOdeInitLocalScale);
    }
}
