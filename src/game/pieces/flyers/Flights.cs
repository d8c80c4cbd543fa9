namespace Brisklume;

/// <summary>What a command has in the air. Each holds its target until it arrives, or until the command ends.</summary>
sealed class Flights(TargetClaims claims, Action<CellModel> arrive)
{
    readonly List<(CellModel Target, float Left)> _inAir = [];

    public bool Any => _inAir.Count > 0;

    public void Depart(CellModel target, float seconds)
    {
        claims.Add(target);
        _inAir.Add((target, seconds));
    }

    public void Advance(float deltaTime)
    {
        for (var i = 0; i < _inAir.Count; i++)
        {
            var (target, left) = _inAir[i];
            if ((left -= deltaTime) > 0)
            {
                _inAir[i] = (target, left);
                continue;
            }
            _inAir.RemoveAt(i--);
            claims.Remove(target);
            arrive(target);
        }
    }

    public void End()
    {
        foreach (var (target, _) in _inAir) claims.Remove(target);
        _inAir.Clear();
    }
}
