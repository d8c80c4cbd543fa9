namespace Brisklume;

/// <summary>One cell of the red carpet, which rolls in from one side. It has a picture of its own only when it leaves.</summary>
public sealed class RedCarpetAddition : Addition
{
    const float EliminateTime = 0.6f;

    enum State { Still, ScrollingPart1, ScrollingPart2 }

    State _state;
    bool _flies;

    static RedCarpetSmoothGrid? Carpet => LevelController.current.Alive()?.CurRedCarpetSmoothGrid;

    protected override void InitView()
    {
        base.InitView();
        (_state, _flies) = (State.Still, false);
        Carpet?.AddView(model.position, this);
    }

    protected override void UpdateAnimSkin(string? animName = null, bool loop = false, float startTime = 0) { }

    // ---- rolled in

    /// <summary>The roll has come to its edge.</summary>
    public void BeginScroll() => Cover(State.ScrollingPart1, left: false, right: false);

    /// <summary>The roll is in the middle of it.</summary>
    public void ScrollPart2(bool leftToRight)
    {
        if (_state == State.ScrollingPart1) Cover(State.ScrollingPart2, left: leftToRight, right: !leftToRight);
    }

    public void ScrollDown()
    {
        if (_state != State.Still) Cover(State.Still, left: true, right: true);
    }

    /// <summary>Its corners are named by where it lies from them, so its left ones have it on their right.</summary>
    void Cover(State state, bool left, bool right)
    {
        _state = state;
        rightUpActive = rightDownActive = left;
        leftUpActive = leftDownActive = right;
        Carpet?.UpdateView(model.position);
    }

    // ---- taken away

    public override bool ShowCollectAnim(int index) => _flies = base.ShowCollectAnim(index);

    public override void OnHPChange()
    {
        Carpet?.RemoveView(model.position);
        if (_flies)
        {
            DestroySelf();
            return;
        }
        childNode?.SetActive(true);
        ShowAnim("eliminate");
        EffectController.current?.ShowEffectAndDestroy("Effects/Particle/carpet/carpet_eliminate", row, col, duration: 2);
        RemoveAfter(EliminateTime);
    }
}
