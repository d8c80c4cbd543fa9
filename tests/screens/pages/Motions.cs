/*
 * Draws motion as still sheets: Cell divides the page into named fields, Thing puts a jelly into
 * one, and Trace leaves copies of it behind as it moves. Eases needs no clock, as it feeds
 * fractions straight into the actions. FlyCurves and CurveTemplates start all their things first
 * and then let Photograph pass the time for them together. StockEffects runs one effect after the
 * other and spreads its moments along a row.
 */
using Brisklume;
using WqKit;

/// <summary>What moves, photographed again and again at equal intervals: far apart is fast.</summary>
static class Motions
{
    static readonly Color Ink = Color.Parse("#4b2e1c"), Sand = Color.Parse("#f3e3c4");

    static Picture Jelly => Assets.Find<Picture>("Pieces/jelly_red")!;

    /// <summary>A cell of the sheet with its name; things in it are placed from its middle, in units of the world.</summary>
    static SceneObject Cell(int index, int columns, int rows, string name)
    {
        // The sheet measures 19.2 by 10.8 units around the origin and fills from left to right,
        // then downwards. With 7 columns and 5 rows, index 8 is the second cell of the second row:
        // x = 1.5 * 2.743 - 9.6 = -5.49 and y = 5.4 - 1.5 * 2.16 = 2.16.
        var size = new Vector2(19.2f / columns, 10.8f / rows);
        var cell = new SceneObject(name) { Position = new((index % columns + 0.5f) * size.X - 9.6f, 5.4f - (index / columns + 0.5f) * size.Y, 0) };
        // Being 0.12 smaller than the cell leaves a line between neighbours. Order -2 keeps it
        // behind the traces, which have -1.
        var back = new SceneObject("back", cell) { LocalScale = new(size.X - 0.12f, size.Y - 0.12f, 1) }.Add<Sprite>();
        (back.Picture, back.Color, back.Order) = (Picture.White, Sand, -2);
        var label = new SceneObject("name", cell) { LocalPosition = new(0.1f - size.X / 2, size.Y / 2 - 0.18f, 0) }.Add<Text>();
        (label.Content, label.Size, label.Align, label.Color) = (name, 16, TextAlign.Left, Ink);
        return cell;
    }

    static SceneObject Thing(SceneObject cell, Vector2 at, float scale)
    {
        var o = new SceneObject("thing", cell) { LocalPosition = new(at, 0), LocalScale = new(scale, scale, 1) };
        o.Add<Sprite>().Picture = Jelly;
        return o;
    }

    /// <summary>Leaves a faint copy where the thing is now, as a picture only.</summary>
    static void Trace(SceneObject thing, float alpha = 0.45f)
    {
        // The copy hangs under the same parent with the same local values, so it lies exactly on
        // the thing, but no action runs on it. Its alpha is multiplied by the thing's own, so
        // fading shows too: 0.45 on a half faded thing gives 0.225.
        var trace = new SceneObject("trace", thing.Parent) { LocalPosition = thing.LocalPosition, LocalScale = thing.LocalScale, LocalRotation = thing.LocalRotation };
        var sprite = trace.Add<Sprite>();
        (sprite.Picture, sprite.Order, sprite.Color) = (Jelly, -1, Color.White.WithAlpha(alpha * thing.Get<Sprite>()!.Color.A));
    }

    [Page(Width = 1920, Height = 1080)]
    static void Eases(Page page)
    {
        // One second from 0 to 1 along x, so the probe's x is the eased progress itself. The same
        // move serves all eases.
        var move = new WqMoveTo(1, Vector3.UnitX);
        // The eases are found by reflection, so a new one gets its cell without a change here, as
        // long as the 35 cells of the sheet suffice. The ordinal order keeps their places the same
        // on every machine.
        var eases = typeof(WqActionEase).Assembly.GetTypes()
            .Where(t => t.IsSubclassOf(typeof(WqActionEase)) && !t.IsAbstract && t != typeof(WqEaseElastic) && t != typeof(WqEaseCustom))
            .OrderBy(t => t.Name, StringComparer.Ordinal).ToList();
        for (var i = 0; i < eases.Count; i++)
        {
            var type = eases[i];
            var (cell, probe) = (Cell(i, 7, 5, type.Name), new SceneObject("probe"));
            // A constructor with one parameter takes just the move. Others get a number as well:
            // 0.3 for the elastic ones and 2 for the rest.
            var ease = (WqActionEase)Activator.CreateInstance(type, type.GetConstructors()[0].GetParameters().Length == 1 ? [move] : [move, type.Name.Contains("Elastic") ? 0.3f : 2f])!;
            var state = ease.StartAction(probe);
            // 61 dots draw the curve, time to the right and progress upwards; t = 30 lies at x =
            // 0.5 * 2 - 1.2 = -0.2. Every fifth step also puts a jelly at the right, 13 in all,
            // whose spacing shows the speed. Progress beyond 0 or 1 is drawn beyond the ends.
            for (var t = 0; t <= 60; t++)
            {
                state.Update(t / 60f);
                var dot = new SceneObject("dot", cell) { LocalPosition = new(t / 60f * 2 - 1.2f, probe.LocalPosition.X * 1.1f - 0.65f, 0), LocalScale = new(0.03f) }.Add<Sprite>();
                (dot.Picture, dot.Color) = (Picture.White, Ink);
                if (t % 5 == 0) Trace(Thing(cell, new(1.1f, probe.LocalPosition.X * 1.1f - 0.65f), 0.18f));
            }
        }
    }

    [Page(Width = 1920, Height = 1080)]
    static void FlyCurves(Page page)
    {
        new SceneObject("pools").Add<GameObjectPoolManager>();
        var curves = new SceneObject("curves").Add<AnimCurveManager>();
        // ToList makes the query run at once, so every flight has begun before Photograph lets
        // time pass.
        var things = AnimCurveManager.Names.Select((name, i) =>
        {
            var thing = Thing(Cell(i, 6, 4, name), new(1.05f, -0.75f), 0.5f);
            // As the game does it: collected things begin small, missiles keep their size, all others have their own.
            var info = name.StartsWith("Collection") ? new AnimCurveInfo(thing, -2.1f, 1.2f, 0.35f, 0.35f, 1) { startScale = new(0.15f) } : new(thing, -2.1f, 1.2f, 0.5f, 0.5f, 1);
            curves.CurveFlyTo(info, name);
            return thing;
        }).ToList();
        Photograph(page, things, 14, 1);
    }

    [Page(Width = 1920, Height = 1080)]
    static void CurveTemplates(Page page)
    {
        new SceneObject("pools").Add<GameObjectPoolManager>();
        // The names come from the content file itself: a line "CurveTemplate/Sidai_flying:" gives
        // Sidai_flying. A line that begins this way must have a colon.
        var names = File.ReadLines(Path.Combine(Page.Folder, "../../content/templates/CurveTemplates.yaml"))
            .Where(l => l.StartsWith("CurveTemplate/")).Select(l => l["CurveTemplate/".Length..l.IndexOf(':')]).ToList();
        var things = names.Select((name, i) =>
        {
            var animal = name.Contains("Bird_G") || name.Contains("Butterfly");
            var thing = Thing(Cell(i, 8, 5, name), animal ? new(-0.5f, -0.4f) : new(0.7f, -0.45f), 0.36f);
            // A name without a template keeps its cell, with a jelly that stands still.
            if (AssetUtility.CreateCurveTemplate(name) is not { } run) return thing;
            // Here the size is set by hand: names ending in Out begin at full size, the others at
            // nothing.
            if (!run.info.moveTo)
            {
                thing.LocalScale = name.EndsWith("Out") ? new(0.36f) : Vector3.Zero;
                (run.info.scaleX, run.info.scaleY) = (0.36f, 0.36f);
            }
            (run.target, run.info.duration) = (thing, 1);
            (run.info.distanceX, run.info.distanceY) = animal ? (1, 0) : name.Contains("Yun") ? (0, 0.9f) : (-1.5f, 0.8f);
            if (animal || name.StartsWith("Savings")) run.info.path = 0;
            if (name == "Sidai_flying") run.info.rotationZ = 90;
            // What only changes its size is drawn apart.
            if (!run.animX.Any && !run.animY.Any && !run.dir.Any) thing.Parent!.Name = "apart";
            // Switched on last, when target, duration and distances are in place. The name "apart"
            // given to the cell is a mark for Photograph; the label has its own text and does not
            // change.
            run.isExecute = true;
            return thing;
        }).ToList();
        Photograph(page, things, 14, 1);
    }

    /// <summary>
    /// Traces come before the time step, so the first shows the start. With 14 in one second the
    /// last is taken at 13 / 14 s, and the thing itself shows the end.
    /// </summary>
    static void Photograph(Page page, List<SceneObject> things, int count, double seconds)
    {
        for (var i = 0; i < count; i++)
        {
            foreach (var thing in things)
            {
                Trace(thing);
                // Without a path of its own the thing would be traced on one spot, so it is moved
                // left by 1.5 units in all, about 0.107 each time.
                if (thing.Parent!.Name == "apart") thing.LocalPosition -= new Vector3(1.5f / count, 0, 0);
            }
            page.Pass(seconds / count);
        }
    }

    /// <summary>A row for each effect, a column for each moment.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void StockEffects(Page page)
    {
        const int moments = 16;
        var effects = new (string Name, float Seconds, Action<SceneObject> Begin)[]
        {
            ("jelly pop", 0.75f, o => o.RunAction(EffectUtil.CreateJellyPopAction(o, 0))),
            ("jelly", 0.75f, o => o.RunAction(EffectUtil.CreateJellyAction(o, 0))),
            ("notice", 2.7f, o => o.RunAction(EffectUtil.CreateNoticeAction(o))),
            ("breathe", 2, o => o.RunAction(EffectUtil.CreateBreatheEffect(o, 1.05f, 0.95f, 1))),
            ("slow pop out", 0.35f, o => o.RunAction(EffectUtil.CreateJellySlowPopOutAction(o, 0))),
            ("press", 0.2f, o => o.Add<UIElementEffectClickDownAction>().StartAction(o, null)),
            ("fade in", 0.15f, o => o.Add<UIElementEffectFadeInAction>().StartAction(o, null)),
            ("sway in", 1.05f, o => o.Add<UIElementEffectPendantSwayShowAction>().StartAction(o, null)),
            ("sway out", 0.8f, o => Sway(o)),
            ("tag", 0.5f, o => o.Add<UIElementEffectTagAction>().StartAction(o, null)),
        };
        for (var row = 0; row < effects.Length; row++)
        {
            var (name, seconds, begin) = effects[row];
            var cell = Cell(row, 1, effects.Length, $"{name}, {seconds} s");
            var thing = Thing(cell, default, 0.9f);
            // Only the traces are to be seen. The sprite still carries the colour from which Trace
            // takes its alpha.
            thing.Get<Sprite>()!.Enabled = false;
            begin(thing);
            for (var i = 0; i < moments; i++)
            {
                // The first moment comes one clock step after the start, the other 15 share the
                // length of the effect: 0.75 s gives 0.05 s each.
                page.Pass(i == 0 ? Clock.Step : seconds / (moments - 1));
                // The effect may be moving the thing, so its place is kept, shifted to the column
                // for the trace, and given back before time goes on. Adding to it leaves the
                // effect's own movement visible in the row.
                var place = thing.LocalPosition;
                thing.LocalPosition += new Vector3(-7.6f + i * 1.08f, 0, 0);
                Trace(thing, 1);
                thing.LocalPosition = place;
            }
            // Time passes for all things alike, so an effect left running would go on during the
            // later rows.
            thing.StopAllActions();
        }

        static void Sway(SceneObject o)
        {
            var sway = o.Add<UIElementEffectPendantSwayHideAction>();
            // Set before StartAction, so that the action begins with this time.
            sway.act1Time = 0.25f;
            sway.StartAction(o, null);
        }
    }
}
