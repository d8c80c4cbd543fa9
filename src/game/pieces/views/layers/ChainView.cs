namespace Brisklume;

/// <summary>A chain on a cell, or the link between two of them.</summary>
public sealed class ChainView : Component
{
    /// <summary>The chain, and what of it falls when it breaks.</summary>
    public Skeleton _anim, _breakAnim;

    /// <summary>1 for a link, 2 for a piece on a cell.</summary>
    int _type;

    bool Breaks => _anim.Current()?.Animation.StartsWith("break", StringComparison.Ordinal) == true;

    /// <param name="turn">Leads up and down; it is drawn for that, since light doesn't turn.</param>
    public void Init(ElementColor color, bool turn, bool connected)
    {
        _type = connected ? 1 : 2;
        _anim.Skin = _breakAnim.Skin = $"ColorChain_{(int)color}{(turn ? "_up" : "")}";
        _breakAnim.ForgetCompletedListeners();
        _breakAnim.Completed += _ => Object.SetActive(false);
        _breakAnim.Object.LocalPosition = new(0, 0, -1.1f);
        _breakAnim.Object.SetActive(false);
        PlayStillAnim();
    }

    public void PlayStillAnim() => _anim.Play($"still_{_type}");

    /// <summary>What it lies on moves. If it still shakes, it goes on.</summary>
    public void ShowJump(bool toLeft)
    {
        if (!_anim.Playing) PlayShakeAnim(toLeft);
    }

    /// <param name="toLeft">Left or down, along the chain.</param>
    public void PlayShakeAnim(bool toLeft)
    {
        if (!Breaks) _anim.Play($"shake{_type}_{(toLeft ? 'l' : 'r')}");
    }

    /// <summary>It breaks and is gone.</summary>
    public void PlayBreakAnim(bool toLeft)
    {
        if (Breaks) return;
        _anim.Play($"break{_type}_{(toLeft ? 'l' : 'r')}");
        _breakAnim.Object.SetActive(true);
        _breakAnim.Play($"broken_{_type}");
        if (_type != 2) return;
        SoundManager.BreakPretzel();
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/Chain/chain_break", Object.LocalPosition with { Z = 0 });
    }
}
