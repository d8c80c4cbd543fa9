namespace Brisklume;

/// <summary>Magic mirrors that match turn into special pieces, each of them, and go off together.</summary>
static class MirrorBombs
{
    public static void Convert(MatchInfo info)
    {
        var (kind, cells) = ((BombType)info.complex!.subType, info.matchCells);
        SoundManager.PlayFireworkSound(kind switch
        {
            BombType.Square => SoundManager.FireworkSoundType.Explore1,
            BombType.Horizontal or BombType.Vertical => SoundManager.FireworkSoundType.Explore2,
            _ => SoundManager.FireworkSoundType.Explore3,
        });
        foreach (var cell in cells)
            if (cell.element is { } piece) Turn(piece, Of(kind, cell, info));
    }

    static BombType Of(BombType kind, CellModel cell, MatchInfo info)
    {
        var first = info.matchCells[0];
        var birth = info.complexFixedCell!;
        return kind switch
        {
            BombType.Square => cell.pos.DistanceTo(first.row, first.col) == 1 ? BombType.Horizontal : BombType.Vertical,
            BombType.Color => first.row == info.matchCells[1].row ? BombType.Vertical : BombType.Horizontal,
            BombType.Cross => cell == birth ? BombType.Cross : cell.row == birth.row ? BombType.Vertical : BombType.Horizontal,
            _ => kind,
        };
    }

    /// <summary>In place, since a new bomb would lose the colour by which it is known.</summary>
    static void Turn(ElementModel piece, BombType kind)
    {
        piece.BecomeBomb(kind);
        Engine.Instance.currGridView?.GetElement(piece)?.UpdateView();
    }
}
