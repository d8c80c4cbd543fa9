namespace Brisklume;

/// <summary>The first hit opens it, the second one breaks it. Left alone for a round, it closes again.</summary>
public sealed class ElementCuckooClock : Element
{
    public override void OnHPChange()
    {
        var (anim, seconds, sound) = element!.hp switch
        {
            0 => ("eliminate", 0.5f, SoundManager.CuckooSoundType.Clear),
            1 => ("open", 1.333f, SoundManager.CuckooSoundType.Open),
            _ => ("close", 0.767f, SoundManager.CuckooSoundType.Close),
        };
        SoundManager.PlaySoundCuckoo(sound, 0);
        EffectController.current?.PlayElimElementEffect(this);
        UpdateAnimSkin();
        ShowAnim(anim);
        RefreshAfter(seconds);
    }

    public override void OnClick()
    {
        if (anim?.Current()?.Animation != "open") base.OnClick();
    }
}

/// <summary>Cuckoo clocks that nobody has hit a second time close.</summary>
public sealed class ResetCuckooClockCmd(List<CellModel> cells) : PieceCommand
{
    public override void Start()
    {
        foreach (var cell in cells)
        {
            var clock = cell.element!;
            clock.hp = clock.maxHp;
            ViewOf(clock)?.OnHPChange();
        }
    }

    public override void Update(float deltaTime) => Done();
}
