/*
 * Each loss of hit points plays the strike named after the old and new count, so going from 2 to 1
 * plays "strike_2_1".
 */
namespace Brisklume;

/// <summary>A hare below vines, which only blasts tear off.</summary>
public sealed class ElementStatue : Element
{
    const float EndTime = 0.33f, TakeOver = 0.1f;

    bool _flies;

    protected override void InitView()
    {
        base.InitView();
        _flies = false;
    }

    public override void OnHPChange()
    {
        if (model.hp >= model.lastHp) return;
        EffectController.current?.PlayElimElementEffect(this);
        SoundManager.PlaySoundStatue(model.hp > 0 ? SoundManager.StatueSoundType.Decrease : SoundManager.StatueSoundType.Clear);
        ShowAnim($"strike_{model.lastHp}_{model.hp}");
        // A collected statue leaves after 0.1 s instead of 0.33 s, which needs ShowCollectAnim to
        // have run before this.
        if (model.hp <= 0) RemoveAfter(_flies ? TakeOver : EndTime);
    }

    public override bool ShowCollectAnim(int index) => _flies = base.ShowCollectAnim(index);

    protected override void OnAnimCompleteDelegate(TrackEntry entry)
    {
        // Only a survivor goes back to rest; at zero the strike must not be replaced.
        if (model.hp > 0 && entry.Animation.StartsWith("strike")) ShowStillAnim();
        else base.OnAnimCompleteDelegate(entry);
    }
}
