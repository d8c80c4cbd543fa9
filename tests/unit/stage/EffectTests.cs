/// <summary>
/// Checks effects that live in time: particles, ribbons, lines and motions along drawn paths. Tests
/// let the runner or Step move time on, then look either at the state of the component or at the
/// vertices that Painter puts into _list. Lengths are set in design pixels, and 100 of them are one
/// unit of the world, so many expected values are converted between the two.
/// </summary>
public sealed class EffectTests : StageTest
{
    readonly DrawList _list = new();
    readonly Camera _camera;

    public EffectTests() => _camera = new SceneObject("camera") { Position = new(0, 0, -10) }.Add<Camera>();

    /// <summary>
    /// Without a parent the effect belongs to the world, with a canvas as its parent to the screen.
    /// Playing needs no call, as it starts by itself.
    /// </summary>
    static Particles NewParticles(SceneObject? parent = null)
    {
        var particles = new SceneObject("effect", parent).Add<Particles>();
        particles.Pictures.Add(Picture.White);
        return particles;
    }

    /// <summary>The middles of all quads that are drawn, in pixels of the screen from its middle.</summary>
    List<Vector2> Seen()
    {
        Painter.Paint(_camera, _list);
        var middles = new List<Vector2>();
        // Each quad has four vertices, and the first and third are opposite corners, so half their
        // sum is the middle.
        for (var i = 0; i + 3 < _list.Vertices.Length; i += 4)
            middles.Add(_camera.ToScreen((_list.Vertices[i].Position + _list.Vertices[i + 2].Position) / 2) - new Vector2(960, 540));
        Assert.Empty(Errors);
        return middles;
    }

    [Fact]
    public void Bursts_come_in_their_time()
    {
        var particles = NewParticles();
        (particles.Delay, particles.Duration, particles.Life) = (0.5f, 1, new(0.52f));
        // Times of bursts count from the end of the delay, so these come at 0.5 and 1 second.
        particles.Bursts = [new() { Count = new(5) }, new() { At = 0.5f, Count = new(3) }];

        Runner.Advance(0.48);
        Assert.Equal(0, particles.Count);
        Step(2);
        Assert.Equal(5, particles.Count);
        Runner.Advance(0.5);
        // The first five are nearly 0.5 seconds old and live for 0.52, so both bursts are there
        // together for a moment.
        Assert.Equal(8, particles.Count);
        Runner.Advance(0.1);
        Assert.Equal(3, particles.Count);
        // The three are still alive. Stopped becomes true only when the duration is over and the
        // last particle is gone.
        Assert.False(particles.Stopped);
        Runner.Advance(1);
        Assert.True(particles.Stopped);
        // Playing again begins with the delay, so the five come after another half second.
        particles.Play();
        Runner.Advance(0.52);
        Assert.Equal(5, particles.Count);
    }

    [Fact]
    public void Loops_go_on_until_stopped()
    {
        var particles = NewParticles();
        (particles.Duration, particles.Loop, particles.Prewarmed, particles.Life, particles.Rate) = (0.3f, true, true, new(0.5f), 100);
        particles.Play();
        // Prewarmed fills the effect inside Play, before any step: 100 a second that live half a
        // second make about 50.
        Assert.InRange(particles.Count, 45, 51);
        Runner.Advance(10);
        Assert.InRange(particles.Count, 49, 51);

        particles.Emitting = false;
        Runner.Advance(0.6);
        // Without emission a loop runs dry, but it isn't stopped and can go on.
        Assert.Equal((0, false), (particles.Count, particles.Stopped));
        particles.Emitting = true;
        Step(6);
        particles.Stop();
        // Six steps are a tenth of a second and make 10. Stop lets these live on, so it is not
        // over until Clear removes them.
        Assert.Equal((10, false), (particles.Count, particles.Stopped));
        particles.Clear();
        Assert.True(particles.Stopped);
    }

    /// <summary>The same template serves the world and canvases: lengths are design pixels on both.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Particles_fly_in_design_pixels(bool onCanvas)
    {
        SceneObject? canvas = null;
        // A canvas measures in pixels, the world in units. Both runs must end at the same place on
        // the screen.
        if (onCanvas) (canvas = new("canvas")).Add<Canvas>();
        var particles = NewParticles(canvas);
        (particles.Life, particles.Speed, particles.Direction, particles.Gravity) = (new(9), new(300), new(90), new(0, -200));
        particles.Bursts = [new()];
        // However the source is turned, what falls falls down.
        particles.Object.LocalAngles = new(0, 0, -90);
        Runner.Advance(1);
        // The particle is born within the first step, so on average it is half a step younger than
        // the time that has passed.
        var age = 1 - Clock.Step / 2;

        var at = Assert.Single(Seen());
        // The direction of 90 degrees and the turn of -90 cancel out, so it flies to the right.
        Assert.Equal(300 * age, at.X, 5f);
        // Half of 200 times the square of the age. Gravity ignores the turn of the source.
        Assert.Equal(-100 * age * age, at.Y, 5f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_stays_behind_a_moving_source_leaves_no_gaps(bool onCanvas)
    {
        SceneObject? canvas = null;
        if (onCanvas) (canvas = new("canvas")).Add<Canvas>();
        var particles = NewParticles(canvas);
        (particles.Life, particles.Spacing, particles.StayBehind) = (new(9), 25, true);
        Step();
        for (var i = 1; i <= 3; i++)
        {
            // A hundred pixels for each step, many times the spacing, so each step has to fill in
            // several particles.
            particles.Object.LocalPosition = new Vector3(i * 100, 0, 0) * (onCanvas ? 1 : 0.01f);
            Step();
        }

        // A fast source leaves no gaps, and no two in one place.
        var seen = Seen().Select(at => at.X).Order().ToList();
        // 300 pixels at a spacing of 25 make 12. One less is allowed, for the end of the way.
        Assert.InRange(seen.Count, 11, 12);
        for (var i = 1; i < seen.Count; i++) Assert.Equal(25, seen[i] - seen[i - 1], 0.1f);
    }

    [Fact]
    public void Many_are_one_batch_and_cost_no_memory()
    {
        for (var i = 0; i < 10; i++)
        {
            var particles = NewParticles();
            (particles.Loop, particles.Rate, particles.Glow, particles.StayBehind, particles.Speed) = (true, 100, i / 10f, i % 2 == 0, new(50));
            (particles.Sizes, particles.Colors) = (Curve.Linear(0, 1, 1, 0), [Color.White, Color.Clear]);
            particles.Object.Add<Ribbon>();
            var animator = particles.Object.Add<Animator>();
            animator.States = [new() { Name = "circle", Loop = true, Motions = [new() { X = new(new(0, 0), new(0.5f, 99), new(1, 0)), Turn = Curve.Linear(0, 0, 1, 360) }] }];
            animator.Play("circle");
        }
        // Long enough for the effects to fill up and for the lists to reach their full size,
        // before memory is counted.
        for (var i = 0; i < 200; i++) Frame();
        Assert.Equal(1, _list.Batches.Length);
        Assert.InRange(_list.Vertices.Length, 3500, 5500);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frame()
        {
            Step();
            Painter.Paint(_camera, _list);
        }
    }

    [Fact]
    public void A_ribbon_follows_and_forgets()
    {
        var ribbon = new SceneObject("comet").Add<Ribbon>();
        ribbon.Life = 0.5f;
        for (var i = 0; i < 60; i++)
        {
            Step();
            ribbon.Object.Position += new Vector3(0.1f, 0, 0);
        }
        // The ribbon is as long as the way of its last half second: 30 steps of 0.1.
        Assert.Equal(3, Length(), 0.2f);

        ribbon.Object.Position = new(-5, 0, 0);
        // Without clearing, the jump would be drawn as a long streak.
        ribbon.Clear();
        Step(2);
        Assert.Equal(0, Length());

        float Length()
        {
            Painter.Paint(_camera, _list);
            var (min, max) = (float.MaxValue, float.MinValue);
            foreach (var vertex in _list.Vertices) (min, max) = (MathF.Min(min, vertex.Position.X), MathF.Max(max, vertex.Position.X));
            // With nothing drawn the limits are crossed and their difference is negative, which
            // counts as no length.
            return MathF.Max(max - min, 0);
        }
    }

    [Fact]
    public void A_line_keeps_its_width_in_corners()
    {
        var line = new SceneObject("frame").Add<Line>();
        (line.Points, line.Width, line.Closed) = ([new(0, 0), new(300, 0), new(300, 200), new(0, 200)], 10, true);
        Painter.Paint(_camera, _list);
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var vertex in _list.Vertices) (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
        // Half the width, 5 pixels or 0.05 units, lies outside the points, in the corners as well:
        // 300 becomes 3.05.
        Assert.True(Vector3.Distance(new(-0.05f, -0.05f, 0), min) < 0.001f && Vector3.Distance(new(3.05f, 2.05f, 0), max) < 0.001f, $"{min} {max}");
    }

    /// <summary>
    /// The arc is 20 wide and 5 high. Sent 4 to the right it shrinks to a fifth, so its top is at
    /// 2, 1. Sent 8 up it is turned and its top points left, at -2, 4. Mirroring keeps the top
    /// above when flying left. An unknown path is a straight line.
    /// </summary>
    [Theory]
    [InlineData("arc", 4, 0, false, 2, 1)]
    [InlineData("arc", -4, 0, true, -2, 1)]
    [InlineData("arc", 0, 8, false, -2, 4)]
    [InlineData("unknown", 4, 2, false, 2, 1)]
    public void A_drawn_path_ends_wherever_it_is_sent(string path, float x, float y, bool mirrored, float halfwayX, float halfwayY)
    {
        new SceneObject("paths").Add<DrawnPaths>().Paths.Add(new() { Name = "arc", Points = [new(10, 10), new(20, 15), new(30, 10)] });
        var flying = new SceneObject("flying") { LocalPosition = new(1, 1, 1) };
        var motion = flying.Add<PathMotion>();
        (motion.Path, motion.To, motion.Mirrored, motion.Time) = (path, new(x, y, -10), mirrored, 0.5f);
        Runner.Advance(0.25);
        // The target is counted from the start at 1, 1, 1, and depth runs evenly: 1 - 10 / 2 = -4.
        Assert.True(Vector3.Distance(new(1 + halfwayX, 1 + halfwayY, -4), flying.LocalPosition) < 0.01f, $"{flying.LocalPosition}");
        Runner.Advance(0.26);
        // A little past its time, it must stand exactly on the target, with no tolerance, and have
        // ended.
        Assert.Equal((new Vector3(1 + x, 1 + y, -9), false), (flying.LocalPosition, motion.Playing));
    }
}
