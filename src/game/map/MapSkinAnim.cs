/*
 * Plays short motions on a map thing, either by moving and scaling the whole object or by handing
 * the name to the skeletons beneath it. PlayAnim first goes back to the rest pose taken at
 * creation, then picks the motion. Recover stops a running one and restores that pose.
 */
using WqKit;

namespace Brisklume;

/// <summary>Squeezes and stretches a thing, as if it were alive.</summary>
public sealed class MapSkinAnim : Component
{
    /// <summary>
    /// Each step gives seconds, an offset from the rest position and factors on the rest scale. The
    /// last one has to lead back to rest, since nothing here restores the pose when the sequence
    /// ends.
    /// </summary>
    static readonly (float Time, Vector2 Move, Vector2 Scale)[] Shake = [(0.13333334f, default, new(1.041f, 0.935f)), (0.18333334f, default, Vector2.One)];

    static readonly (float Time, Vector2 Move, Vector2 Scale)[] Change =
    [
        (0.13333334f, new(0.021f, 0.219f), new(0.983f, 0.972f)), (0.05f, new(0.0065f, 0.219f), new(0.995f, 0.955f)),
        (0.033333335f, new(0.005f, 0.0365f), new(0.996f, 0.929f)), (0.05f, default, Vector2.One),
        (0.1f, new(-0.0045f, -0.158f), new(1.037f, 0.923f)), (0.1f, default, Vector2.One),
    ];

    Vector3 _pos, _scale;
    WqActionState? _running;

    public string CurrAnimName { get; private set; } = "";

    protected override void OnCreate() => (_pos, _scale) = (Object.LocalPosition, Object.LocalScale);

    public void PlayAnim(string name, bool loop, float startTime)
    {
        Recover();
        CurrAnimName = name;
        if (name == "shake") Play(Shake);
        else if (name == "change") Play(Change);
        else if (name != "")
        {
            var moving = Object.GetAllInChildren<Skeleton>();
            foreach (var skeleton in moving) skeleton.Object.ShowSpineAnim(name, loop, startTime);
            // How it was before has no motions of its own.
            if (moving.Count == 0) Play(Shake);
        }
    }

    void Play((float Time, Vector2 Move, Vector2 Scale)[] steps) => _running = Object.RunAction(new WqSequence(steps.Select(Part).ToArray()));

    WqFiniteTimeAction Part((float Time, Vector2 Move, Vector2 Scale) step)
    {
        // A rest scale of 2 goes to 2.082 by 1.87 in the first step of Shake; z stays.
        var scale = _scale * new Vector3(step.Scale, 1);
        return new WqSpawn(new WqMoveTo(step.Time, _pos + new Vector3(step.Move, 0)), new WqScaleTo(step.Time, scale.X, scale.Y, scale.Z));
    }

    public void Recover()
    {
        Object.StopAction(_running);
        _running = null;
        CurrAnimName = "";
        (Object.LocalPosition, Object.LocalScale) = (_pos, _scale);
    }
}
