using static Brisklume.Trait;

namespace Brisklume;

/// <summary>
/// What pieces and blockers of one type can do: a row for each. What depends on more than the type is told where an
/// <see cref="ElementModel"/> is made.
/// </summary>
/// <param name="MaxHp">For a trigger the number of hits that set it off; no hit ever harms what is steady.</param>
/// <param name="Span">Of a large one, the rows and columns that it covers.</param>
/// <param name="ClosedFor">For so many seconds nothing falls into its cells after its death.</param>
public sealed record ElementKind(Trait Traits, int MaxHp = 1, int? Span = null, float ClosedFor = 0)
{
    const Trait
        Loose = Swappable | Movable,
        Piece = Loose | MatchElement | ElimByMatch | ElimByBomb,
        Blocker = SideElimByMatch | ElimByBomb;

    static readonly ElementKind Still = new(0);

    static readonly Dictionary<ElementType, ElementKind> All = new()
    {
        // pieces that match
        [ElementType.Jelly] = new(Piece | SupportMoveToLawnmower),
        [ElementType.MarkedJelly] = new(Piece | SupportMoveToLawnmower),
        [ElementType.Climber] = new(Piece | SupportMoveToLawnmower),
        [ElementType.Key] = new(Piece | SupportMoveToLawnmower),
        [ElementType.WaterPot] = new(Piece),
        [ElementType.Clock] = new(Piece),
        [ElementType.Gift] = new(Piece),
        [ElementType.Fish] = new(Piece),
        [ElementType.Mushroom] = new(Piece | SideElimByMatch),

        // pieces that fall, but match nothing
        [ElementType.Bomb] = new(Loose | ElimByBomb),
        [ElementType.MusicNote] = new(Loose | Exitable | ElimBySpoon),
        [ElementType.CupCake] = new(Loose | Blocker),
        [ElementType.HoneyJar] = new(Loose | Blocker),
        [ElementType.AddStep] = new(Loose | Blocker),
        [ElementType.ColorCopier] = new(Loose | Blocker),
        [ElementType.Alternater] = new(Loose | Blocker | ElimBySpoon),
        [ElementType.RedCarpetRolls] = new(Loose | Blocker, ClosedFor: 0.7f),
        [ElementType.TrainTicket] = new(Loose | Blocker),
        [ElementType.FireWork] = new(Loose | Blocker, 3),
        [ElementType.FlyMob] = new(Swappable | ElimByMatch | Blocker, 2),

        // blockers
        [ElementType.Waffle] = new(Blocker, 6),
        [ElementType.CottonCandy] = new(Blocker),
        [ElementType.Button] = new(Blocker | BlockConveyor, 4),
        [ElementType.Lock] = new(Blocker | BlockConveyor),
        [ElementType.AntiqueBox] = new(Blocker, 5),
        [ElementType.MiceBox] = new(Blocker, 4),
        [ElementType.Lamp] = new(Blocker, 2),
        [ElementType.CuckooClock] = new(Blocker, 2),
        [ElementType.Telephone] = new(Blocker | ElimBySpoon),
        [ElementType.Stone] = new(ElimByBomb, 2),
        [ElementType.Statue] = new(ElimByBomb, 3),
        [ElementType.Treasure] = new(Blocker | SideElimByPoint, 5, Span: 3),
        [ElementType.Table] = new(Blocker | MultiSideElim, 8, Span: 2, ClosedFor: 0.65f),
        [ElementType.Umbrella] = new(SideElimByMatch | ElimByFireWork | ElimBySpoon | MultiSideElim, 7, Span: 2),
        [ElementType.Door] = new(ElimBySpoon, 5, Span: 2, ClosedFor: 1.5f),
        [ElementType.Lawnmower] = new(ElimBySpoon, 999, ClosedFor: 0.634f),

        // blockers for good
        [ElementType.JamJar] = new(Steady | Trigger | SideElimByMatch | SideElimByPoint, 3),
        [ElementType.BubbleNozzle] = new(Steady | Trigger | SideElimByMatch | SideElimByPoint, 3),
        [ElementType.PopcornBucket] = new(Steady | Trigger | Blocker, 3),
        [ElementType.EndlessWell] = new(Steady | Blocker | ElimBySpoon),
        [ElementType.Fairy] = new(Steady | Blocker | SideElimByPoint),
        [ElementType.TrainStation] = new(Steady),
    };

    /// <summary>What has no row stands still, and nothing reaches it.</summary>
    public static ElementKind Of(ElementType type) => All.GetValueOrDefault(type, Still);
}
