namespace Brisklume;

/// <summary>Targets that a level's bar shows and welcomes in a way of their own.</summary>
public enum TargetType
{
    None, CupCake, Waffle, EndlessWall, Button, Alternater, MusicNote, Clock, Umbrella, Table, Statue, Lamp, Telephone, CuckooClock, Door,
    MarkedJelly, TrainCarriage, Antique, Envelope, Mice, Bear, Tile,
}
