namespace Brisklume;

/// <summary>A hit breaks an open safe; a closed one only shows that it holds.</summary>
public sealed class ElimAlternatorCmd(ElementModel element, int targetIndex) : ElimElementCmd(element, targetIndex)
{
    public override void Start()
    {
        if (!_element.isInvincible) base.Start();
        else if (_view.Alive() is { } view)
        {
            view.ShowAnim("safe_nothing");
            view.AddAnim("safe_still", true);
        }
    }
}

/// <summary>After every move open safes close and closed ones open. A chain keeps them as they are.</summary>
public sealed class SwitchAlternaterStateCmd(CellModel[] cells) : PieceCommand
{
    const float Seconds = 1;

    readonly ElementModel[] _safes = [.. cells.Where(static c => !c.HasChain).Select(static c => c.element!)];
    float _time;

    public override void Start()
    {
        foreach (var safe in _safes)
        {
            safe.isInvincible = safe.subType == 1;
            safe.subType = 1 - safe.subType;
            if (ViewOf(safe) is not { } view) continue;
            view.UpdateView();
            view.ShowAnim(safe.isInvincible ? "safe_close" : "safe_open");
            view.AddAnim("safe_still", true);
        }
    }

    public override void Update(float deltaTime)
    {
        if ((_time += deltaTime) > Seconds) Done();
    }
}
