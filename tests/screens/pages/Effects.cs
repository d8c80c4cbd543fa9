using System.Numerics;
using Stage;

/// <summary>Effects, each in a row of its own, at moments that follow each other from left to right.</summary>
static class Effects
{
    const int Columns = 8;

    /// <summary>Where one effect is shown at one moment, on a ground like that of the board.</summary>
    static SceneObject Cell(int column, int row, int rows)
    {
        var size = new Vector2(19.2f / Columns, 10.8f / rows);
        var cell = new SceneObject("cell") { Position = new((column + 0.5f) * size.X - 9.6f, 5.4f - (row + 0.5f) * size.Y, 0) };
        var ground = new SceneObject("ground", cell) { LocalScale = new(size.X - 0.04f, size.Y - 0.04f, 1) }.Add<Sprite>();
        (ground.Picture, ground.Color, ground.SortingLayer) = (Picture.White, Color.Parse((column + row) % 2 == 0 ? "#d3e0e8" : "#c3d4df"), "Grid");
        return cell;
    }

    static void Show(Page page, double between, params string[] paths)
    {
        var cells = new SceneObject[paths.Length, Columns];
        for (var row = 0; row < paths.Length; row++)
            for (var column = 0; column < Columns; column++) cells[row, column] = Cell(column, row, paths.Length);
        for (var column = Columns - 1; column >= 0; column--)
        {
            for (var row = 0; row < paths.Length; row++) Spawn(paths[row], cells[row, column]);
            page.Pass(between);
        }
    }

    static SceneObject Spawn(string path, SceneObject parent, Vector2 at = default)
    {
        var effect = (Assets.Find<SceneObject>("Effects/" + path) ?? throw new InvalidOperationException($"There is no {path}.")).Clone(parent);
        effect.LocalPosition = new(at, 0);
        return effect;
    }

    /// <summary>A board of pieces, of which some are hit, as it looks at several moments.</summary>
    static void OnBoard(Page page, double between, Action<SceneObject> hit)
    {
        string[] colours = ["red", "blue", "green", "yellow", "purple", "pink"];
        var board = new SceneObject("board");
        for (var i = 0; i < 81; i++)
        {
            var cell = new SceneObject("cell", board) { LocalPosition = new(i % 9 - 4, i / 9 - 4, 0) };
            var ground = cell.Add<Sprite>();
            (ground.Picture, ground.SortingLayer) = (Assets.Find<Picture>(i % 2 == 0 ? "Board/cell_light" : "Board/cell_dark"), "Grid");
            new SceneObject("piece", cell).Add<Sprite>().Picture = Assets.Find<Picture>("Pieces/jelly_" + colours[(i * 7 + i / 9 * 4) % 6]);
        }
        hit(new("effects", board) { LocalPosition = new(0, 0, -1) });
        page.Pass(between / 2);
        page.Film("moments", 4, between * 3, columns: 2);
    }

    static bool Flies(string name) => name.Contains("lying") || name.Contains("fiying") || name.Contains("FlyMob_") || name is "Mirror_2" or "fly_number";

    /// <summary>Every effect of the board, a row for each; those that are made to fly do so.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void EveryEffect(Page page)
    {
        const int rows = 6;
        var all = Assets.FindAll<SceneObject>("Effects/Particle").Concat(Assets.FindAll<SceneObject>("Effects/Spine")).OrderBy(e => e.Name, StringComparer.Ordinal).ToList();
        for (var first = 0; first < all.Count; first += rows)
        {
            var shown = new List<SceneObject>();
            var names = all.Skip(first).Take(rows).ToList();
            for (var column = 0; column < Columns; column++)
                for (var row = 0; row < names.Count; row++)
                {
                    var cell = Cell(column, row, rows);
                    shown.Add(cell);
                    if (column > 0) continue;
                    var name = new SceneObject("name", cell) { LocalPosition = new(0, -0.75f, -5) }.Add<Text>();
                    (name.Content, name.Size, name.Color) = (names[row].Name[(names[row].Name.LastIndexOf('/') + 1)..], 20, Color.Parse("#4b2e1c"));
                }
            for (var column = Columns - 1; column >= 0; column--)
            {
                for (var row = 0; row < names.Count; row++)
                {
                    var effect = names[row].Clone(shown[column * names.Count + row]);
                    if (!Flies(names[row].Name)) continue;
                    effect.LocalPosition = new(-0.9f, -0.3f, 0);
                    var way = effect.Add<PathMotion>();
                    (way.To, way.Time) = (new(1.8f, 0.7f, 0), 0.8f);
                }
                page.Pass(0.11);
            }
            if (first + rows >= all.Count) break;
            page.Shoot($"{first / rows + 1:00}");
            foreach (var cell in shown) cell.DestroyNow();
        }
    }

    [Page(Width = 1920, Height = 1080)]
    static void EffectsMatches(Page page) => Show(page, 0.067, [.. Enumerable.Range(1, 4).Select(i => $"Particle/brick_eliminate/brick{i}_eliminate")]);

    /// <summary>As the game shows an effect larger or smaller: all of it, and what flies below it once more.</summary>
    static void Scale(SceneObject effect, float by)
    {
        effect.LocalScale *= by;
        foreach (var child in effect.Children)
            foreach (var particles in child.GetAllInChildren<Particles>()) particles.StartSize *= by;
    }

    [Page(Width = 1920, Height = 1080)]
    static void EffectsShuffle(Page page) => OnBoard(page, 0.5, board => Scale(Spawn("Particle/shuffle_bottom/shuffle_bottom", board), 0.6f));

    [Page(Width = 1920, Height = 1080)]
    static void EffectsWholeBoard(Page page) => OnBoard(page, 0.15, board => Spawn("Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_2", board));

    [Page(Width = 1920, Height = 1080)]
    static void EffectsCharge(Page page) => OnBoard(page, 0.4, board =>
    {
        Spawn("Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_1_a", board);
        Spawn("Particle/Color_ColorBomb_vuz/ColorBomb_ColorBomb_1_b", board);
        Spawn("Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_2", board, new(-3, 3));
        Spawn("Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_2", board, new(3, -2));
    });

    [Page(Width = 1920, Height = 1080)]
    static void EffectsMoves(Page page) => Show(page, 0.08, "Particle/brick_change/brick_move", "Particle/bomb/bomb",
        "Particle/brick_eliminate/brick11_eliminate", "Particle/brick_eliminate/PillowTags_eliminate", "Particle/FireworkPillows/FireworkPillows_eliminate");

    [Page(Width = 1920, Height = 1080)]
    static void EffectsBlasts(Page page) => OnBoard(page, 0.12, board =>
    {
        Spawn("Basics/Bang", board, new(-2, 2));
        Scale(Spawn("Particle/explode_square/brick2_square", board, new(2, 2)), 1.67f);
        Spawn("Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_4", board, new(0, -2));
    });

    [Page(Width = 1920, Height = 1080)]
    static void EffectsColourBomb(Page page) => Show(page, 0.15, "Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_1_a", "Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_1_b",
        "Particle/Color_ColorBomb_vuz/ColorBomb_zhadan_1_b", "Particle/Color_ColorBomb_vuz/ColorBomb_yuansu_2");

    [Page(Width = 1920, Height = 1080)]
    static void EffectsFlyers(Page page) => Show(page, 0.08, "Particle/cloverB/cloverB_split", "Particle/cloverB/cloverB_lock", "Particle/cloverB/cloverB_break",
        "Particle/Candlelabra/candlelabra_break", "Particle/Candlelabra/candlelabra_arrived");

    [Page(Width = 1920, Height = 1080)]
    static void EffectsLines(Page page) => OnBoard(page, 0.1, board =>
    {
        Spawn("Particle/explode_striped_vuz/zha_heng", board, new(-1, 2));
        Spawn("Particle/explode_striped_vuz/zha_shu", board, new(2, -1));
        for (var i = 0; i < 3; i++)
        {
            board.Parent!.Children[3 * 9 + i + 2].Find("piece")!.SetActive(false);
            Spawn($"Particle/brick_eliminate/brick{i + 1}_eliminate", board, new(i - 2, -1));
        }
    });

    [Page(Width = 1920, Height = 1080)]
    static void EffectsSweets(Page page) => Show(page, 0.08, "Particle/cake/cake_break", "Particle/Waffle/waffle5_break", "Particle/honeyJar/honey_jar_break",
        "Particle/jam/jam_launch", "Particle/CottonCandy/CottonCandy_eliminate");

    [Page(Width = 1920, Height = 1080)]
    static void EffectsMaterials(Page page) => Show(page, 0.08, "Particle/ice_layer/ice_layer_break", "Particle/MiceBox_broken/MiceBox_broken_1", "Particle/stone/stone_eliminate_0",
        "Particle/Bubble/bubble_break", "Particle/carpet/carpet_eliminate");

    [Page(Width = 1920, Height = 1080)]
    static void EffectsColours(Page page) => Show(page, 0.08, "Particle/gift/gift_eliminate_1", "Particle/fly_mob/eliminate_effect_2", "Particle/dye_rug/dye_rug_5",
        "Particle/Telephone/Telephone_eliminate", "Particle/Lamp/Lamp_eliminate");

    [Page(Width = 1920, Height = 1080)]
    static void EffectsInterface(Page page) => Show(page, 0.08, "Interface/Tap", "Interface/Precious", "Particle/target/arrived_target", "Particle/Gold/Gold_arrived", "Basics/Coins");

    [Page]
    static void EffectsConfetti(Page page)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        Spawn("Interface/Confetti", canvas);
        page.Pass(0.4);
        page.Film("moments", 4, 2.4, columns: 2);
    }

    [Page]
    static void EffectsBeams(Page page)
    {
        for (var i = 0; i < 6; i++)
        {
            var beam = Spawn("Basics/Beam", Cell(4, i, 6), new(-8, 0));
            (beam.LocalAngles, beam.Get<Particles>()!.Length) = (new(0, 0, -90 + i * 4), 6 + i * 4);
        }
        page.Pass(0.1);
    }

    /// <summary>What flies, seen at the end of its way.</summary>
    [Page]
    static void EffectsTrails(Page page)
    {
        string[] paths = ["Particle/Gold/Gold_flying_y", "Particle/Gold/Heart_flying_Particle", "Particle/music/Music_target_flying2", "Particle/jam/jam_flying", "Particle/Bubble/bubble_flying_far", "Particle/progressUI/progress_flying_hua"];
        var flying = paths.Select((path, i) => Spawn(path, Cell(0, i, paths.Length))).ToList();
        for (var step = 0; step < 40; step++)
        {
            var part = step / 39f;
            foreach (var o in flying) o.LocalPosition = new(part * part * (3 - 2 * part) * 16, MathF.Sin(part * MathF.PI) * 0.7f - 0.3f, -1);
            page.Pass(1 / 60.0);
            if (step == 25) page.Shoot("on-the-way");
        }
    }
}
