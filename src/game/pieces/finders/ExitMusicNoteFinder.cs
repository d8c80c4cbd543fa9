namespace Brisklume;

/// <summary>The ways on which music notes come to an exit; first the cell that is in the way of one of them.</summary>
public sealed class ExitMusicNoteFinder() : TargetFinder(CELL_TOWARDS_MUSICNOTE_EXIT)
{
    /// <summary>For each cell that was looked at, whether a note gets from there to an exit.</summary>
    readonly Dictionary<CellModel, bool> _cellsBetweenMusicNotesAndExits = [];

    CellModel? _firstCellUnderMusicNote;

    public override void Setup()
    {
        _cellsBetweenMusicNotesAndExits.Clear();
        _firstCellUnderMusicNote = null;
        var grid = Engine.Instance.grid;
        foreach (var note in Engine.GetActiveCells(grid, ElementType.MusicNote, ElementColor.None, true, int.MaxValue) ?? [])
            LeadsToExit(grid, note, _firstCellUnderMusicNote == null);
    }

    bool LeadsToExit(GridModel grid, CellModel cell, bool findFirst)
    {
        if (_cellsBetweenMusicNotesAndExits.TryGetValue(cell, out var known)) return known;
        // A way that comes back here leads nowhere.
        _cellsBetweenMusicNotesAndExits[cell] = cell.isExit;
        if (cell.isExit) return true;

        foreach (var next in Engine.Instance.GetNextCellsForMusicNote(cell))
        {
            if (grid.IsBorderBlock(cell, next) || !LeadsToExit(grid, next, findFirst)) continue;
            if (findFirst && VerifyFireWorkTarget(next)) _firstCellUnderMusicNote = next;
            return _cellsBetweenMusicNotesAndExits[cell] = true;
        }
        return false;
    }

    public override int GetCellPriority(CellModel cell, CellModel? fishCell) =>
        !_cellsBetweenMusicNotesAndExits.GetValueOrDefault(cell) ? Unwanted : cell == _firstCellUnderMusicNote ? Priority + 1 : Priority;
}
