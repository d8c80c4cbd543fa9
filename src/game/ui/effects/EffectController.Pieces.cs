/*
 * Turns what happens to a piece, an obstacle or a layer on the board into a sound and a
 * short-lived effect. For pieces, the type of the model looks up an entry in a shared table, whose
 * functions read the model's state after the hit to choose sound and path; obstacles and layers
 * use plain switches instead. Effects are started through ShowEffectAndDestroy with a duration, so
 * callers need not clear them away. One running count, raised by bursting jellies and lowered as
 * time passes, decides when further bursts are shown with less in them. Other methods show swaps,
 * births of special pieces and marks for live events.
 */
using WqKit;

namespace Brisklume;

// What is seen when a piece, or what lies over or under it, is hit or made.
public sealed partial class EffectController
{
    /// <summary>Paths that end in a number, such as that of a colour, each put together once.</summary>
    sealed class Numbered(string before, string after = "")
    {
        /// <summary>
        /// Filled on first use, so that a burst of many pieces doesn't build the same strings again
        /// and again.
        /// </summary>
        readonly string?[] _paths = new string?[16];

        /// <summary>
        /// The cast to uint turns a negative number into a huge one, so one comparison guards both
        /// ends of the array. Numbers from 0 to 15 are kept; others still give a correct path, but
        /// a new string at each call.
        /// </summary>
        public string this[int number] => (uint)number < (uint)_paths.Length ? _paths[number] ??= $"{before}{number}{after}" : $"{before}{number}{after}";
        public string this[ElementColor color] => this[(int)color];
    }

    /// <summary>How the hit of a piece is heard and seen. Hit points are those that are left.</summary>
    sealed record Hit(Action<ElementModel>? Sound, Func<ElementModel, string?>? Path = null, float Duration = 1, float Delay = 0);

    /// <summary>
    /// The number is a colour for Bricks, Gifts, FlyMobs and Locks, and hit points for Stones and
    /// MiceBoxes. Stones take the points left as they are, MiceBoxes one more: with 0 left, a stone
    /// asks for stone_eliminate_0 and a box for MiceBox_broken_1.
    /// </summary>
    static readonly Numbered Bricks = new("Effects/Particle/brick_eliminate/brick", "_eliminate"), Gifts = new("Effects/Particle/gift/gift_eliminate_"),
        Stones = new("Effects/Particle/stone/stone_eliminate_"), MiceBoxes = new("Effects/Particle/MiceBox_broken/MiceBox_broken_"),
        FlyMobs = new("Effects/Particle/fly_mob/eliminate_effect_"), Locks = new("Effects/Particle/Lock/lock_break_");

    /// <summary>
    /// Has to stand above Hits, as does Teacup: static fields are set in the order of the text, and
    /// the table copies both values while it is being built. It also serves as the mark by which
    /// crowded bursts are recognised.
    /// </summary>
    static readonly Hit Jelly = new(null, static e => e.color == ElementColor.MagicMirror ? "Effects/Particle/FireworkPillows/FireworkPillows_eliminate" : Bricks[e.color]);
    /// <summary>
    /// Lock is derived from this and replaces just the path, so a change of the sound or of the 1.4
    /// seconds reaches locks too.
    /// </summary>
    static readonly Hit Teacup = new(static _ => SoundManager.ElimTeaCup(), static _ => "Effects/Particle/cake/cake_break", 1.4f);

    /// <summary>
    /// A type without an entry is neither heard nor seen when hit. Without a sound or a path, or
    /// where the path function returns null, that half is left out. The order of cases matters
    /// where they overlap: a Button with 2 points left takes the first case, with 1 or 3 the "not
    /// 0" case, and only at 0 does lastHp choose between the last two. An AntiqueBox with 1 point
    /// left that holds no antique falls through to null, so it makes its sound but shows nothing.
    /// </summary>
    static readonly Dictionary<ElementType, Hit> Hits = new()
    {
        [ElementType.Jelly] = Jelly,
        [ElementType.MarkedJelly] = Jelly,
        [ElementType.Climber] = Jelly,
        [ElementType.Key] = new(static _ => SoundManager.PlaySoundDoorAndKey(SoundManager.DoorAndKeySoundType.ClearKey, 0), static e => Bricks[e.color]),
        [ElementType.CupCake] = Teacup,
        [ElementType.Lock] = Teacup with { Path = static e => Locks[e.color] },
        [ElementType.Waffle] = new(static _ => SoundManager.ElimBook(), static e => e.hp switch
        {
            5 => "Effects/Particle/Waffle/waffle5_break",
            6 => "Effects/Particle/Waffle/waffle6_break",
            2 or 3 or 4 => "Effects/Particle/Waffle/waffle4_2_break",
            _ => "Effects/Particle/Waffle/waffle1_break",
        }),
        [ElementType.HoneyJar] = new(static _ => SoundManager.BreakHoneyJar(), static _ => "Effects/Particle/honeyJar/honey_jar_break"),
        [ElementType.JamJar] = new(static _ => SoundManager.JamJarGrowUp(), static _ => "Effects/Particle/jam/jam_jar_strike"),
        [ElementType.PopcornBucket] = new(static _ => SoundManager.PopcornBucketGrowUp()),
        [ElementType.CottonCandy] = new(static _ => SoundManager.ElimCotton(), static _ => "Effects/Particle/CottonCandy/CottonCandy_eliminate", 1.6f),
        [ElementType.Button] = new(static _ => SoundManager.ElimButton(), static e => e.hp switch
        {
            2 => "Effects/Particle/Button/Button_3_2_0",
            not 0 => "Effects/Particle/Button/Button_4_32_1_0",
            _ when e.lastHp < 3 => "Effects/Particle/Button/Button_1_2_0",
            _ => "Effects/Particle/Button/Button_3_4_0",
        }),
        [ElementType.AntiqueBox] = new(static e => SoundManager.ElimAntiqueBox(e.hp + 1), static e => e.hp switch
        {
            0 => "Effects/Particle/antiquebox/antiquebox_break1",
            1 when HoldsAntique(e) => "Effects/Particle/antiquebox/antiquebox_break2_has",
            2 or 3 => "Effects/Particle/antiquebox/antiquebox_break4_3",
            4 => "Effects/Particle/antiquebox/antiquebox_break5",
            _ => null,
        }, 1.4f),
        [ElementType.AddStep] = new(static _ => SoundManager.ElimAddStep()),
        [ElementType.Stone] = new(static e => SoundManager.StoneElim(e.hp), static e => Stones[e.hp]),
        [ElementType.ColorCopier] = new(null, static _ => "Effects/Particle/Mirror/Mirror_1"),
        [ElementType.MiceBox] = new(static e => SoundManager.ElimMiceBox(e.hp), static e => MiceBoxes[e.hp + 1]),
        [ElementType.Lamp] = new(null, static _ => "Effects/Particle/Lamp/Lamp_eliminate", 1.5f),
        [ElementType.Alternater] = new(null, static _ => "Effects/Particle/safe/safe_eliminate", 1.2f),
        [ElementType.Clock] = new(null, static e => Bricks[e.color]),
        [ElementType.CuckooClock] = new(null, static e => e.hp == 0 ? "Effects/Particle/CuckooClock/CuckooClock_eliminate" : null, 1.5f, 0.18f),
        [ElementType.Statue] = new(null, static e => e.hp is 1 or 2 ? "Effects/Particle/statue/statue_1" : "Effects/Particle/statue/statue_2", 2.1f),
        [ElementType.Telephone] = new(null, static _ => "Effects/Particle/Telephone/Telephone_eliminate", 2.7f),
        [ElementType.FireWork] = new(static e => SoundManager.PlayCandelabraSound(e.hp <= 0
            ? SoundManager.CandelabraSoundType.LitThirdCandle : SoundManager.CandelabraSoundType.LitFirstOrSecondCandle)),
        [ElementType.Gift] = new(null, static e => Gifts[e.color]),
        [ElementType.FlyMob] = new(null, static e => e.hp == 0 ? FlyMobs[e.color] : null),
    };

    /// <summary>
    /// If there is no level, grid, cell or collection, the chain ends in null, which doesn't match
    /// the pattern, so the answer is false.
    /// </summary>
    static bool HoldsAntique(ElementModel box) =>
        LevelController.current?.level?.currGrid?.GetCellAt(box.position)?.collectionModel is { type: CollectionType.Antique };

    /// <summary>
    /// Drops the depth of the view, so that effects start at depth 0 whatever layer the piece lies
    /// in.
    /// </summary>
    static Vector3 PlaceOf(ItemView view) => view.Object.LocalPosition with { Z = 0 };

    /// <summary>A piece was hit.</summary>
    public void PlayElimElementEffect(Element view)
    {
        // The hit must already be taken off the model, since sound and path are both chosen by the
        // points left.
        if (view.element is not { } element || !Hits.TryGetValue(element.type, out var hit)) return;
        // Comes before the path is asked for, because some pieces, such as the PopcornBucket, are
        // heard without showing an effect.
        hit.Sound?.Invoke(element);
        // It falls before everything else.
        if (element is { type: ElementType.FlyMob, hp: 0 }) view.Object.SetParent(gridEffectsHolder, keepWorld: false);
        // Asked once and kept, as the function may return null at some hit points: a CuckooClock
        // shows its effect only at 0.
        if (hit.Path?.Invoke(element) is not { } path) return;
        var effect = ShowEffectAndDestroy(path, PlaceOf(view), hit.Delay, hit.Duration);
        // Records compare by value, and the three types that share this entry match it; Clock has
        // a path function of its own and doesn't count. The count rises only for a match, since &&
        // stops before it otherwise. If twelve burst at once from a count of 0, the first nine
        // stay whole and the last three are thinned.
        if (hit == Jelly && ++_crowd > Crowd) Thin(effect);
    }

    /// <summary>So many jellies may burst at about the same time with all that flies off them. More would hide the board.</summary>
    const float Crowd = 9;

    /// <summary>How many they are, of which fifteen are forgotten in a second.</summary>
    float _crowd;

    /// <summary>
    /// Lowers the count by the time passed and stops at 0, so a quiet spell saves up no extra room.
    /// From 12, it is down to 9 after 0.2 seconds, and the next jelly, being the tenth, is still
    /// thinned.
    /// </summary>
    void Disperse() => _crowd = MathF.Max(0, _crowd - 15 * Clock.Delta);

    /// <summary>Leaves the light and the drops, which come first.</summary>
    static void Thin(SceneObject? effect)
    {
        // Children 0 and 1 are left alone, so the order of children in the effect's template
        // matters. With no effect the comparison with null is false and the loop doesn't run.
        for (var i = 2; i < effect?.Children.Count; i++)
            if (effect.Children[i].Get<Particles>() is { } particles) particles.Emitting = false;
    }

    public void PlayBreakObstacleEffect(Obstacle view)
    {
        // A view without a model, or with another type of obstacle, matches no case and stays
        // silent.
        switch (view.obstacle?.type)
        {
            case ObstacleType.Bubble:
                SoundManager.CollectBubble();
                ShowEffectAndDestroy("Effects/Particle/Bubble/bubble_break", PlaceOf(view));
                break;
            case ObstacleType.Pretzel or ObstacleType.Chain:
                SoundManager.BreakPretzel();
                ShowEffectAndDestroy("Effects/Particle/Pretzel/pretzel_break", PlaceOf(view));
                break;
        }
    }

    /// <summary>A layer under a piece was hit.</summary>
    public void PlayCrushAdditionEffect(Addition view)
    {
        var path = view.addition?.type switch
        {
            AdditionType.IceLayer => "Effects/Particle/ice_layer/ice_layer_break",
            AdditionType.Tiles => "Effects/Particle/Floor/Floor_eliminate",
            AdditionType.Honey => "Effects/Particle/honey/honey_break",
            AdditionType.Cloud => "Effects/Particle/dust/dust_break",
            _ => null,
        };
        // Unlike the hits of pieces and obstacles, this plays no sound.
        if (path != null) ShowEffectAndDestroy(path, PlaceOf(view));
    }

    /// <summary>A layer has come under a piece.</summary>
    public void PlayAddAdditionEffect(Addition view)
    {
        // Honey alone is shown arriving, 0.2 seconds late, and at the view's own depth rather than
        // at 0.
        if (view.addition?.type == AdditionType.Honey) ShowEffectAndDestroy("Effects/Particle/honey/honey_spread", view.Object.LocalPosition, delay: 0.2f);
    }

    public void ShowJamSpreadEffect(int row, int col)
    {
        ShowEffectAndDestroy("Effects/Particle/jam/jam_spread", row, col, duration: 5);
        SoundManager.SprawJam();
    }

    public void ShowJellyElimEffect(ElementColor color, int row, int col) => ShowEffectAndDestroy(Bricks[color], row, col);
    public void ShowGiftElimEffect(ElementColor color, int row, int col) => ShowEffectAndDestroy(Gifts[color], row, col);

    /// <summary>Two halves of a splash out of a honey jar.</summary>
    /// <param name="angle">In degrees from the row.</param>
    public void ShowSplashHoneyEffect(int row, int col, int angle)
    {
        // Runs for -1 and 1, one half each. The width is made positive before it gets its sign, so
        // each half faces its own way whatever sign its scale came with. If one half can't be
        // made, the other is still tried.
        for (var side = -1; side <= 1; side += 2)
        {
            if (ShowEffectAndDestroy("Level/Effect/HoneyExplode", new(col, row, 0), duration: 1.08f, scale: 0.61f, rotation: angle) is not { } half) continue;
            half.ShowSpineAnim("honey_jar_horizontal", false);
            GridMask.MaskObject(half, true);
            half.LocalScale = half.LocalScale with { X = side * MathF.Abs(half.LocalScale.X) };
        }
    }

    /// <summary>Cotton candy is alive.</summary>
    public void ShowCottonGlitter(int row, int col) => ShowEffectAndDestroy("Effects/Particle/CottonCandy/CottonCandy_still", row, col, duration: 1.6f);

    /// <summary>Two pieces change places, and change back if that is of no use.</summary>
    public void ShowSwap(GridPosition from, GridPosition to, bool valid)
    {
        // Halfway between the cells, with columns as X and rows as Y: row 2, columns 3 and 4 give
        // (3.5, 2).
        var place = new Vector3((from.col + to.col) / 2f, (from.row + to.row) / 2f, 0);
        // The effect lies along a row; two cells in one column need it turned upright.
        var rotation = from.col == to.col ? 90 : 0;
        ShowEffectAndDestroy("Effects/Particle/brick_change/brick_move", place, duration: 0.5f, rotation: rotation);
        // The way back starts when the first move is over, hence the delay of SWAP_TIME.
        if (!valid) ShowEffectAndDestroy("Effects/Particle/brick_change/brick_move_0", place, GameConfig.SWAP_TIME, 0.5f, rotation: rotation);
    }

    // ---- what is made

    const string Born = "Effects/Particle/bomb/bomb", ColorBombBorn = "Effects/Particle/bomb/bomb_color";

    /// <summary>A special piece has just been formed.</summary>
    public void PlayComplexBornEffect(Element view)
    {
        // A fish is not a Bomb by type, so BirthOf never sees it and its sound has to be played
        // here.
        if (view.element is { type: ElementType.Fish }) SoundManager.CreateQuadBomb();
        // BirthOf also plays the sound, so it must be asked just once for each birth. The effect
        // hangs on the view, so its place is counted from the piece, a touch off its plane.
        if (view.element is { type: ElementType.Bomb } bomb && BirthOf((BombType)bomb.subType) is { } birth)
            ShowEffectAndDestroy(birth, new Vector3(0, 0, -0.001f), duration: 1.3f, parent: view.Object);
        // Runs for any piece, also where no birth effect was shown; Square and Cross rely on it.
        view.ShowBombAnim();
    }

    /// <summary>What is seen of it, unless its own animation tells enough.</summary>
    static string? BirthOf(BombType type)
    {
        // A null result means no effect, not no sound: Square and Cross are heard all the same.
        // Types not named here get the common effect in silence.
        switch (type)
        {
            case BombType.Horizontal or BombType.Vertical: SoundManager.CreateStripedBomb(); return Born;
            case BombType.Square: SoundManager.CreateSquareBomb(); return null;
            case BombType.Color: SoundManager.CreateColorBomb(); return ColorBombBorn;
            case BombType.Cross: SoundManager.CreateCrossBomb(); return null;
            default: return Born;
        }
    }

    public void ShowBombFormEffect(int row, int col, SceneObject? parent = null) => ShowEffectAndDestroy(Born, row, col, parent: parent);

    // ---- what counts for live events

    public void ShowCollectBombEffetForActivity(Element view)
    {
        // Comparing with true also covers a missing manager: null is not true, so nothing is
        // shown.
        if (ActivityManager.Instance?.GetIsShowAwardsInLevel(ActivityType.DailyEvent_Balloon_A) == true)
            ShowEffectAndDestroy("Effects/Particle/activity/activity_bomb", new Vector3(0, 0, -0.1f), duration: 1.5f, parent: view.Object);
    }

    /// <param name="delayTime">Not above 0: a short one at random.</param>
    public void ShowCollectJellyEffectForToyCarActivity(Element view, float delayTime)
    {
        // With no delay given, each starts somewhere within the first 0.2 seconds, so that several
        // collected together don't all flash at once.
        if (ActivityManager.Instance?.GetIsShowAwardsInLevel(ActivityType.ToyCarEvent) == true)
            ShowEffectAndDestroy("Effects/Particle/activity/activity_car", view.Object.LocalPosition - new Vector3(0, 0, 0.1f), delayTime > 0 ? delayTime : Rng.OfLooks.NextSingle() * 0.2f, 1.35f);
    }

    /// <summary>A thing that nobody needs any more ends in a puff.</summary>
    public void RequireFlyDisposeElim(Vector3 world, float scaleTo) =>
        ShowEffectAndDestroy("Effects/Particle/cloud/cloud", gridEffectsHolder.ToLocal(world) with { Z = 0 }, duration: 5, scale: scaleTo);

    /// <summary>A clover in this colour, ready to fly over the board.</summary>
    public Element CreateCloverAsMissile(int row, int col, ElementColor color)
    {
        // The model is made for show, with no bomb to carry, and isn't put into the grid here. It
        // gets its position before the view is created from it. No time to end is set, so the
        // caller has to move the view and give it back.
        var clover = ElementModel.CreateFish(color, BombType.None);
        clover.position = new(row, col);
        var view = AssetUtility.CreateElement(clover);
        view.Object.SetParent(gridEffectsHolder, keepWorld: false);
        return view;
    }
}
