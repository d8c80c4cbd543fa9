/*
 * Switches a thing between two still animations by way of two transitions, with CurrAnimName as
 * its state. A click, darkness or the countdown in Step starts a transition, and its completion
 * leads on to the still animation. SetSkin picks the skeleton that all of this plays on.
 */
namespace Brisklume;

/// <summary>A lamp that shines, a piano that plays: a click switches it on and off. Some go off by themselves.</summary>
public sealed class MapSwitchObject : MapEnviromentObject
{
    /// <summary>Seconds after which it goes off; less than 0 for never.</summary>
    public float autoOffTimeLength = -1;

    public string offAnimName = "OffStill", onAnimName = "OnStill", offToOnAnimName = "OffToOn", onToOffAnimName = "OnToOff";
    public bool isDefaultOff = true;

    readonly HashSet<Skeleton> _known = [];
    Skeleton? _currSkeletonAnimation;
    float _autoOffTimeLeft = -1;

    /// <summary>It is on because it is dark.</summary>
    bool _isOnForDark;

    public string CurrAnimName { get; private set; } = "";

    public override void SetSkin(int skin)
    {
        base.SetSkin(skin);
        var switched = skin >= 0 && CurrSkin is { ActiveSelf: true } look ? look.GetInChildren<Skeleton>(true) : null;
        // The same skeleton keeps its state, so putting on the same look again doesn't switch a
        // lamp off.
        if (ReferenceEquals(switched, _currSkeletonAnimation)) return;
        _currSkeletonAnimation = switched;
        if (switched == null) return;
        // A look may come back, and a second subscription would handle each completion twice.
        if (_known.Add(switched)) switched.Completed += entry => OnAnimComplete(entry.Animation);
        PlaySwitchAnim(isDefaultOff ? offAnimName : onAnimName);
    }

    void PlaySwitchAnim(string name)
    {
        CurrAnimName = name;
        // Only the on state counts down; other animations set -1, which keeps Step from switching
        // off again.
        _autoOffTimeLeft = name == onAnimName ? autoOffTimeLength : -1;
        _currSkeletonAnimation?.Play(name, loop: name == onAnimName);
    }

    protected override void OnClick()
    {
        if (_currSkeletonAnimation != null)
        {
            // During a transition neither name matches, so the click doesn't switch anything.
            if (CurrAnimName == offAnimName) PlaySwitchAnim(offToOnAnimName);
            else if (CurrAnimName == onAnimName) PlaySwitchAnim(onToOffAnimName);
        }
        base.OnClick();
    }

    /// <summary>Lamps, which stay on, go on by themselves when it gets dark.</summary>
    public override void Shine(Color color)
    {
        base.Shine(color);
        if (autoOffTimeLength >= 0 || _currSkeletonAnimation == null) return;
        _currSkeletonAnimation.Color = color.WithAlpha(1);
        var isDark = color.A > 0.1f;
        // Only what darkness lit goes off with the light: a lamp the player had on before stays
        // on.
        if (isDark && CurrAnimName == offAnimName) PlaySwitchAnim(offToOnAnimName);
        else if (!isDark && _isOnForDark) PlaySwitchAnim(onToOffAnimName);
        else return;
        _isOnForDark = isDark;
    }

    void OnAnimComplete(string animation)
    {
        if (animation == offToOnAnimName) PlaySwitchAnim(onAnimName);
        else if (animation == onToOffAnimName) PlaySwitchAnim(offAnimName);
    }

    public override void Step()
    {
        base.Step();
        if (_autoOffTimeLeft <= 0) return;
        _autoOffTimeLeft -= Clock.Delta;
        if (_autoOffTimeLeft <= 0) PlaySwitchAnim(onToOffAnimName);
    }
}
