namespace Brisklume;

// Matches, those of a swap and those that fall into place.
public sealed partial class Engine
{
    const float ShakeMagnitude = 0.1f, ShakeTime = 0.2f;

    public void EliminateMatches(IReadOnlyList<MatchInfo> matches)
    {
        foreach (var match in matches)
        {
            matchCount++;
            _comboMatchCount++;
            PlayMatchSound(match);
            foreach (var cell in match.matchCells)
            {
                _currCheckMatchCells.Add(cell);
                TryAddSideShake(cell.pos, null, ShakeMagnitude, ShakeTime);
            }
            AddCommand(new MatchCmd(match));
            _currCheckMatchCells.Clear();
        }
        StartSideEliminate();
        StartSideShake();
    }

    /// <summary>The first match of a round sounds like what it takes; each later one is higher than the one before.</summary>
    void PlayMatchSound(MatchInfo match)
    {
        if (matchCount > 1) SoundManager.ElimElement(Math.Min(matchCount, 9), 0);
        else if (match.containClock) SoundManager.PlayClockSound(SoundManager.ClockSoundType.Match);
        else
            switch (match.matchCells[0].element?.type)
            {
                case ElementType.CupCake: SoundManager.ElimTeaCup(); break;
                case ElementType.Waffle: SoundManager.ElimBook(); break;
                case ElementType.HoneyJar: SoundManager.BreakHoneyJar(); break;
                case ElementType.MiceBox: SoundManager.ElimMiceBox(1); break;
                default: SoundManager.ElimElement(1, 0); break;
            }
    }

    /// <summary>Eliminates what has fallen into place. Whether there was anything.</summary>
    public bool CheckCollapseable(GridModel grid)
    {
        if (_matcher.GetCollapseMatchInfos(grid, grid.activeRange) is not { } matches) return false;
        round.collapseTimes++;
        EliminateMatches(matches);
        return true;
    }
}
