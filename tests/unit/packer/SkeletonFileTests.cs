/*
 * Turns skeleton files in YAML into packed data and reads that data back the way the game does.
 * Make writes one file and runs the skeleton step on it alone, Read turns an asset of the
 * resulting job into SkeletonData, and the two Near methods compare bones and painted corners.
 * YAML places are in design pixels, a hundred to one unit of the scene.
 */
using Packer;

namespace PackerTests;

public sealed class SkeletonFileTests : StageTest
{
    readonly string _folder = Directory.CreateTempSubdirectory("skeletons").FullName;

    public override void Dispose()
    {
        Directory.Delete(_folder, recursive: true);
        base.Dispose();
    }

    /// <summary>
    /// Mistakes reach the job in two ways, reported or thrown as a ContentException. Both end up in
    /// its Errors, so tests need to look only there.
    /// </summary>
    Job Make(string yaml)
    {
        Directory.CreateDirectory(Path.Combine(_folder, "skeletons"));
        File.WriteAllText(Path.Combine(_folder, "skeletons/test.yaml"), yaml);
        var job = new Job(_folder, [new Source(_folder, "skeletons/test.yaml")]);
        try { new Skeletons().Make(job); }
        catch (ContentException e) { job.Report(e); }
        return job;
    }

    static SkeletonData Read(Job job, string name) => SkeletonReader.Read(new(name, job.Assets.Single(a => a.Path == name).Data));

    /// <summary>
    /// The toy is a base for the others. Its body is turned by 90 degrees and hangs on a foot at
    /// -40, so places taken relative to a parent would differ from those in the drawing.
    /// </summary>
    const string Doll = """
        toy:
          bones:
            foot: [0, -40]
            body: { in: foot, at: [0, 0], turn: 90 }
          slots:
            body:
            shine: { bone: body, light: true, alpha: 0 }
          animations:
            still: {}
            hop:
              foot: { y: { 0.5: 10 linear, 1: 0 linear }, squash: { 0: 0.25, 1: 0 } }
              shine: { alpha: { 1: 1 linear } }
            jump: hop

        Pieces/heart: toy

        Pieces/bee:
          use: toy
          picture: Pieces/bee
          bones:
            wing: { in: body, at: [30, 20], turn: 10 }
          slots:
            wing: { picture: Pieces/wing, at: [5, 0], under: body }
          skins:
            red: Pieces/red
            blue: { body: Pieces/blue }
          animations:
            hop:
              use: hop
              length: 2
              wing: { turn: { 1: 90 linear } }
              events: { 0.5: buzz }
              order: { 1: [wing] }
        """;

    [Fact]
    public void A_skeleton_uses_another_and_changes_parts_of_it()
    {
        foreach (var name in (string[])["heart", "bee", "wing", "red", "blue"]) Assets.Add($"Pieces/{name}", new Picture { Name = name });
        var job = Make(Doll);
        Assert.Empty(job.Errors);
        // The toy is used by both but yields no asset itself.
        Assert.Equal(["Pieces/bee", "Pieces/heart"], job.Assets.Select(a => a.Path).Order());

        var heart = Read(job, "Pieces/heart");
        Assert.Equal(["still", "hop", "jump"], heart.Animations.Keys);
        // "jump: hop" only names another animation, and reading gives one shared object for both.
        Assert.Same(heart.Animations["hop"], heart.Animations["jump"]);

        var bee = new SceneObject("bee").Add<Skeleton>();
        bee.Data = Read(job, "Pieces/bee");
        // The wing was added last but is drawn first, because it says "under: body".
        Assert.Equal(["wing", "body", "shine"], bee.Data.Slots.Select(s => s.Name));
        Assert.Equal(["red", "blue"], bee.Skins);
        // A skin given as one picture replaces the skeleton's own picture wherever a slot uses it,
        // here body and shine; the wing has its own and keeps it. Blue names only the body, so
        // shine stays with bee.
        Assert.Equal(["wing", "red", "red"], bee.Data.Skins[0].Attachments.Select(a => a!.Picture.Name));
        Assert.Equal(["wing", "blue", "bee"], bee.Data.Skins[1].Attachments.Select(a => a!.Picture.Name));

        // Authors place bones and pictures in the drawing, whatever hangs on what and however it is turned.
        Near(new(0.3f, 0.2f), 100, bee.Bone("wing")!.Value);
        // The wing's picture is centred at 5 in x and is 100 wide: 0.05 - 0.5 = -0.45. The turn
        // and place of its bone don't move it.
        Near(new(-0.45f, -0.5f), bee, vertex: 0);
        // Vertex 4 is the first corner of the second quad, the body's.
        Near(new(-0.5f, -0.5f), bee, vertex: 4);

        var hop = bee.Play("hop")!;
        // The last key is at 1, so the length of 2 comes from the file.
        Assert.Equal(2, hop.Length);
        hop.Time = 0.5f;
        // The foot rests at -40 and the key lifts it by 10, which makes -30, or -0.3.
        Near(new(0, -0.3f), 0, bee.Bone("foot")!.Value);
        hop.Time = 1;
        // At 1 the foot is down again, so the wing is at its old place; its angle is 90 of the
        // body, 10 of its own and 90 of the key.
        Near(new(0.3f, 0.2f), 190, bee.Bone("wing")!.Value);
        hop.Time = 0;
        // A squash of 0.25 widens the bone to 1 + 0.25.
        Assert.Equal(1.25f, bee.Bone("foot")!.Value.Scale.X);
    }

    /// <summary>A forearm that is drawn bent hangs down while its hand is needed, and a tool lies in that hand as in any other.</summary>
    [Fact]
    public void Who_puts_down_what_he_carries_has_arms_like_all_others()
    {
        Assets.Add("Pieces/heart", new Picture { Name = "heart" });
        var job = Make("""
            person:
              bones: { hand: [0, 0], palm: { in: hand, at: [10, 0] } }
              slots: { hand: Pieces/heart, carried: { bone: hand, picture: Pieces/heart } }
              animations: { Walk: { hand: { turn: { 0: 5 } } }, Work: { carried: { alpha: { 0: 0 } }, hand: { turn: { 0: 20 } } }, Jump: { carried: { alpha: { 0: 0 } } } }
            Pieces/heart: { use: person, bent: { hand: -90 } }
            """);
        Assert.Empty(job.Errors);
        var figure = new SceneObject("figure").Add<Skeleton>();
        figure.Data = Read(job, "Pieces/heart");
        // The palm stands 90 degrees from the bent hand throughout. Walk shows what is carried and
        // gives the hand its 5 as written. Work and Jump hide it, and there the bend of -90 is
        // added: 20 - 90 = -70 for the hand, and 20 for the palm.
        foreach (var (motion, hand, palm) in new[] { ("Walk", 5f, 95f), ("Work", -70, 20), ("Jump", -90, 0) })
        {
            figure.Play(motion);
            Near(default, hand, figure.Bone("hand")!.Value);
            Assert.Equal(palm, figure.Bone("palm")!.Value.Angle, 2);
        }
    }

    static void Near(Vector2 at, float angle, BonePlace bone)
    {
        Assert.True(Vector2.Distance(at, new(bone.Position.X, bone.Position.Y)) < 0.001f, $"{at} expected, but {bone.Position}");
        // Angles are compared modulo a full turn, so 190 and -170 count as equal.
        Assert.Equal(0, MathF.IEEERemainder(angle - bone.Angle, 360), 2);
    }

    /// <summary>
    /// The skeleton only serves the message. All that is in the scene is painted into one list, so
    /// the vertex index holds only while the skeleton is alone there.
    /// </summary>
    static void Near(Vector2 at, Skeleton skeleton, int vertex)
    {
        var list = new DrawList();
        Painter.Paint(Camera.Main ?? new SceneObject("camera").Add<Camera>(), list);
        var drawn = list.Vertices[vertex].Position;
        Assert.True(Vector2.Distance(at, new(drawn.X, drawn.Y)) < 0.001f, $"{at} expected for {skeleton}, but {drawn}");
    }

    /// <summary>
    /// Each row is a file with one mistake, its line counted from 1, and a piece of the message.
    /// Single also makes sure that one mistake isn't told twice, as with two skeletons that use
    /// each other. A slot without a bone is taken to hang on the bone of its own name, hence "no
    /// bone 'y'".
    /// </summary>
    [Theory]
    [InlineData("a: { use: b }", 1, "no skeleton 'b'")]
    [InlineData("a: b\nb: a", 2, "uses this one")]
    [InlineData("a: { bones: { x: [0, 0] }, slots: { y: p } }", 1, "no bone 'y'")]
    [InlineData("a:\n  bones:\n    x: { in: y, at: [0, 0] }", 3, "no bone 'y'")]
    [InlineData("a:\n  bones: { x: [0, 0] }\n  animations:\n    go:\n      x: { spin: { 1: 5 } }", 5, "'spin'")]
    [InlineData("a:\n  bones: { x: [0, 0] }\n  animations:\n    go:\n      x: { turn: { 1: 5 slowly } }", 5, "'slowly'")]
    [InlineData("a:\n  bones: { x: [0, 0] }\n  animations:\n    go:\n      x: { turn: { 1: 5, 0.5: 0 } }", 5, "must grow")]
    [InlineData("a:\n  bones: { x: [0, 0] }\n  animations:\n    go: come", 4, "no animation 'come'")]
    [InlineData("a:\n  bone: {}", 2, "'bone' is unknown")]
    public void Mistakes_are_told_with_their_line(string yaml, int line, string message)
    {
        var error = Assert.Single(Make(yaml).Errors);
        Assert.Contains($"test.yaml({line})", error);
        Assert.Contains(message, error);
    }

    [Fact]
    public void Damaged_data_is_refused_or_harmless()
    {
        var good = Make(Doll).Assets.Single(a => a.Path == "Pieces/bee").Data;
        var skeleton = new SceneObject("bee").Add<Skeleton>();
        var (camera, list) = (new SceneObject("camera").Add<Camera>(), new DrawList());
        var refused = 0;
        for (var i = 0; i < good.Length; i++)
        {
            var bad = good.ToArray();
            bad[i] ^= 0xa5;
            // Even rounds change one byte and odd rounds cut the data to its first i bytes, so
            // both kinds of damage reach all parts of the data.
            try { skeleton.Data = SkeletonReader.Read(new("bee", i % 2 == 0 ? bad : good[..i])); }
            catch (Exception e) when (e is not AccessViolationException) { refused++; continue; }
            // Data that was accepted despite the damage has to play, step and paint without
            // throwing or logging an error.
            foreach (var animation in skeleton.Animations)
            {
                skeleton.Play(animation);
                Step(3);
                Painter.Paint(camera, list);
            }
        }
        // The cuts alone are half of all rounds, 200 of 400, so some of the changed bytes have to
        // be refused as well.
        Assert.True(refused > good.Length / 2);
        Assert.Empty(Errors);
    }
}
