/*
 * Fills pages with effects and passes time so that their looks can be judged from pictures. Cell
 * makes a framed place in a grid, and Spawn clones a named template into a parent. Show and
 * EveryEffect fill the grid from the right column to the left and let time pass after each column,
 * so a single picture holds one effect at eight ages. The other pages place their effects by hand,
 * and either film them or move them step by step.
 */
using Brisklume;

/// <summary>Effects, each in a row of its own, at moments that follow each other from left to right.</summary>
static class Effects
{
    const int Columns = 8;

    /// <summary>Where one effect is shown at one moment, on a ground like that of the board.</summary>
    static SceneObject Cell(int column, int row, int rows)
    {
        // The grid covers 19.2 by 10.8 units around the origin. With 6 rows a cell is 2.4 wide and
        // 1.8 high.
        var size = new Vector2(19.2f / Columns, 10.8f / rows);
        // Rows count downwards from the top: column 0, row 0 of 6 has its centre at (-8.4, 4.5).
        var cell = new SceneObject("cell") { Position = new((column + 0.5f) * size.X - 9.6f, 5.4f - (row + 0.5f) * size.Y, 0) };
        // The ground is 0.04 smaller than its cell, which leaves a thin gap between neighbours.
        var ground = new SceneObject("ground", cell) { LocalScale = new(size.X - 0.04f, size.Y - 0.04f, 1) }.Add<Sprite>();
        (ground.Picture, ground.Color, ground.SortingLayer) = (Picture.White, Color.Parse((column + row) % 2 == 0 ? "#d3e0e8" : "#c3d4df"), "Grid");
        return cell;
    }

    static void Show(Page page, double between, params string[] paths)
    {
        var cells = new SceneObject[paths.Length, Columns];
        for (var row = 0; row < paths.Length; row++)
            for (var column = 0; column < Columns; column++) cells[row, column] = Cell(column, row, paths.Length);
        // The right column starts first and so grows oldest. Column c has lived (c + 1) * between
        // at the end: with 0.08 that is 0.08 on the left and 0.64 on the right.
        for (var column = Columns - 1; column >= 0; column--)
        {
            for (var row = 0; row < paths.Length; row++) Spawn(paths[row], cells[row, column]);
            page.Pass(between);
        }
    }

    static SceneObject Spawn(string path, SceneObject parent, Vector2 at = default)
    {
        // An unknown path stops the page with its name, instead of leaving a cell empty.
        var effect = (Assets.Find<SceneObject>("Effects/" + path) ?? throw new InvalidOperationException($"There is no {path}.")).Clone(parent);
        // Replaces the place that the template itself had; without a given place the effect sits
        // at its parent's origin.
        effect.LocalPosition = new(at, 0);
        return effect;
    }

    /// <summary>Every effect of the board, a row for each; those that are made to fly do so.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void EveryEffect(Page page)
    {
        const int rows = 6;
        // Ordinal order doesn't depend on the machine's language, so an effect keeps its sheet and
        // row from run to run.
        var all = Assets.FindAll<SceneObject>("Effects/Particle").Concat(Assets.FindAll<SceneObject>("Effects/Spine")).OrderBy(e => e.Name, StringComparer.Ordinal);
        // Each chunk is one sheet, and the last may be shorter: 14 effects give sheets of 6, 6 and
        // 2.
        foreach (var (i, effects) in all.Chunk(rows).Index())
        {
            // Cells are stored column by column, so column c, row r is at c * rows + r: index 13
            // is column 2, row 1. This is why cells[row] below is the left column.
            var cells = Enumerable.Range(0, rows * Columns).Select(n => Cell(n / rows, n % rows, rows)).ToArray();
            foreach (var (row, effect) in effects.Index()) Write(effect.Name, cells[row]);
            for (var column = Columns - 1; column >= 0; column--)
            {
                foreach (var (row, effect) in effects.Index()) Play(effect, cells[column * rows + row]);
                page.Pass(0.11);
            }
            page.Shoot($"{i + 1:00}");
            // The sheets share the same places, so this one has to vanish before the next is laid
            // out.
            foreach (var cell in cells) cell.SetActive(false);
        }
        // A page without anything on it counts as failed.
        Cell(0, 0, 1);
    }

    static void Write(string name, SceneObject cell)
    {
        // A cell is 0.9 high from its centre to its edge here, so the name stands just above the
        // lower edge.
        var text = new SceneObject("name", cell) { LocalPosition = new(0, -0.75f, -5) }.Add<Text>();
        (text.Content, text.Size, text.Color) = (name, 20, Color.Parse("#4b2e1c"));
    }

    static void Play(SceneObject template, SceneObject cell)
    {
        var effect = template.Clone(cell);
        // Only templates with these names are sent on a way; the others stay as cloned. The match
        // is by exact spelling and case, "fiying" included, so a renamed effect may stop moving.
        if (!template.Name.Contains("lying") && !template.Name.Contains("fiying") && !template.Name.Contains("FlyMob_") && template.Name is not ("Mirror_2" or "fly_number")) return;
        effect.LocalPosition = new(-0.9f, -0.3f, 0);
        var way = effect.Add<PathMotion>();
        (way.To, way.Time) = (new(1.8f, 0.7f, 0), 0.8f);
    }

    [Page(Width = 1920, Height = 1080)]
    static void EffectsInterface(Page page) => Show(page, 0.08, "Interface/Precious", "Particle/target/arrived_target", "Particle/Gold/Gold_arrived", "Basics/Coins");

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
            // From top to bottom the beams turn from -90 to -70 degrees in steps of 4, while their
            // length grows from 6 to 26.
            var beam = Spawn("Basics/Beam", Cell(4, i, 6), new(-8, 0));
            (beam.LocalAngles, beam.Get<Particles>()!.Length) = (new(0, 0, -90 + i * 4), 6 + i * 4);
        }
        page.Pass(0.1);
    }

    /// <summary>Rewards fly to their counters, or into the corner.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void EffectsRewards(Page page)
    {
        Assets.Find<SceneObject>("Pools")!.Clone();
        var canvas = new SceneObject("UI");
        canvas.Add<Canvas>();
        UIManager.Instance!.CreateUIHierarchy();
        Assets.Find<SceneObject>("UserInfo")!.Clone(canvas);
        (SysteItemType Type, string Picture)[] rewards = [(SysteItemType.Energy, "Icons/Heart"), (SysteItemType.Diamond, "Pieces/coin"), (SysteItemType.Star, "Pieces/star"), (SysteItemType.Prop, "Pieces/bomb_square")];
        foreach (var (i, (type, picture)) in rewards.Index())
        {
            // Four icons stand at -390, -130, 130 and 390, which is even around the middle.
            var icon = new SceneObject("icon", canvas) { LocalPosition = new(i * 260 - 390, -120, 0) };
            icon.AddRect().Resize(new(150));
            icon.Add<Image>().Picture = Assets.Find<Picture>(picture);
            var prop = icon.Add<FlyProp>();
            // The item has to be set before Fly is called on the next line.
            prop.item = new(type, null, 10);
            prop.Fly();
        }
        page.Film("moments", 9, 1.2, columns: 3);
    }

    /// <summary>What flies, seen at the end of its way.</summary>
    [Page]
    static void EffectsTrails(Page page)
    {
        string[] paths = ["Particle/Gold/Gold_flying_y", "Particle/Gold/Heart_flying_Particle", "Particle/music/Music_target_flying2", "Particle/jam/jam_flying", "Particle/Bubble/bubble_flying_far", "Particle/progressUI/progress_flying_hua"];
        var flying = paths.Select((path, i) => Spawn(path, Cell(0, i, paths.Length))).ToList();
        for (var step = 0; step < 40; step++)
        {
            // Dividing by 39f makes the last of the 40 steps exactly 1, and keeps the division
            // from being one of whole numbers.
            var part = step / 39f;
            // The way leads 16 units to the right, in an arc that rises from -0.3 to 0.4 at half
            // way and sinks back.
            foreach (var o in flying) o.LocalPosition = new(Ease.InOut(part) * 16, MathF.Sin(part * MathF.PI) * 0.7f - 0.3f, -1);
            page.Pass(1 / 60.0);
            if (step == 25) page.Shoot("on-the-way");
        }
    }
}
