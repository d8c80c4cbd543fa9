using WqKit;

namespace Brisklume;

public sealed class StarPropertyView : CountPropertyView
{
    const float DecreaseTime = 2;

    /// <summary>The stars that were just spent, as a number that fades.</summary>
    public Text decreaseNumEff;
    public Curve dereaseAlphaCurve = new();

    float _dereaseTime;

    protected override ModelPropKey Key => ModelPropKey.UserStar;
    protected override int MostDigits => 2;
    protected override string ArrivedAnimation => "star_arrived";
    protected override float ParticleTime => 1.5f;

    protected override int Amount(UserModel user) => user.StarInfo.Base;
    protected override void PlayGainSound() => SoundManager.GainStar();

    protected override void OnCreate()
    {
        base.OnCreate();
        decreaseNumEff.Object.SetActive(false);
    }

    public void Decrease(int num)
    {
        if (num <= 0) return;
        _dereaseTime = 0;
        decreaseNumEff.Content = $"-{num}";
        decreaseNumEff.Color = decreaseNumEff.Color.WithAlpha(0);
        decreaseNumEff.Object.SetActive(true);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!decreaseNumEff.Object.Active) return;
        _dereaseTime += Clock.Delta;
        decreaseNumEff.Color = decreaseNumEff.Color.WithAlpha(dereaseAlphaCurve.Evaluate(_dereaseTime / DecreaseTime));
        if (_dereaseTime >= DecreaseTime) decreaseNumEff.Object.SetActive(false);
    }
}
