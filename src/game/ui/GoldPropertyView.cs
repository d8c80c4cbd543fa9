/*
 * Supplies the counter's base class with the user's cash, through overrides alone; Key and Amount
 * must go on meaning the same property.
 */
using WqKit;

namespace Brisklume;

public sealed class GoldPropertyView : CountPropertyView
{
    protected override ModelPropKey Key => ModelPropKey.UserCash;
    protected override int MostDigits => 6;
    protected override string ArrivedAnimation => "gold_arrived";
    protected override float ParticleTime => 1;

    protected override int Amount(UserModel user) => user.Cash;
    protected override void PlayGainSound() => SoundManager.GainCoins();
}
