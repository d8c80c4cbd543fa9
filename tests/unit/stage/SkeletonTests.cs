/*
 * Runs a small hand-built skeleton through playing, queueing, mixing, skins and drawing, and
 * compares what it reports and shows with numbers worked out from its key frames. NewSkeleton
 * gives a skeleton fresh data and hooks its events to _told; Step lets time pass, and Told
 * compares the list and empties it, so each check covers what came since the one before. Lengths
 * in the data are pixels, 100 to a unit, so walk's 600 pixels read as 6 units. The drawing tests
 * go through Draw, which paints into the shared _list. The ease tests at the end need no skeleton.
 */
using static Stage.SkeletonData;

namespace StageTests;

/// <summary>A body that carries a hand, with three animations: "walk" moves the body, "wave" the hand, "pose" only stands.</summary>
public class SkeletonTests : StageTest
{
    /// <summary>
    /// One step of the clock. Sixty make a second, so walk takes 60 steps and wave 30; tests look
    /// at 59 and 61 rather than at 60, where rounding could tip the result.
    /// </summary>
    const float Frame = Clock.Step;

    static readonly Picture Red = new(), Blue = new(), Glove = new();

    /// <summary>
    /// The parts refer to each other by index. A bone names its parent, with -1 for none; a slot
    /// names its bone, a look its slot. A skin lists its pictures in the order of Looks. Rest holds
    /// six numbers for each bone and then four for each slot's colour, so a new bone or slot must
    /// lengthen it in the right place. In RestLooks -1 leaves the hand's slot empty.
    /// </summary>
    internal static SkeletonData NewData()
    {
        // Wave and pose both drive this one value, the turn of the hand, which lets the mixing
        // test pass from one to the other.
        var number = IndexOf(1, BoneValue.Turn);
        return new()
        {
            Bones = [new("body", -1), new("hand", 0)],
            Slots = [new("body", 0, false), new("hand", 1, true)],
            Looks = [new("skin", 0), new("glove", 1)],
            Skins =
            [
                new("red", [new(Red, Matrix3x2.Identity), new(Glove, Matrix3x2.Identity)]),
                new("blue", [new(Blue, Matrix3x2.Identity), new(Glove, Matrix3x2.Identity)]),
            ],
            Rest = [0, 0, 0, 1, 1, 0, /* hand */ 100, 0, 0, 1, 1, 0, /* colours */ 1, 1, 1, 1, 1, 1, 1, 1],
            RestLooks = [0, -1],
            Animations = new()
            {
                ["walk"] = new()
                {
                    Length = 1,
                    Timelines = [new(IndexOf(0, BoneValue.X), [new(0, 0), new(1, 600)])],
                    Cues = [new(0, "left"), new(0.5f, "right"), new(1, "stop")],
                },
                ["wave"] = new() { Length = 0.5f, Timelines = [new(number, [new(0, 90), new(0.5f, 170)])], Looks = [new(0.25f, 1, 1)] },
                ["pose"] = new() { Length = 0, Timelines = [new(number, [new(0, -170)])] },
            },
        };
    }

    readonly List<string> _told = [];

    /// <summary>
    /// The listeners are in place before anything plays, because Play raises Started before it
    /// returns.
    /// </summary>
    Skeleton NewSkeleton()
    {
        var skeleton = new SceneObject("puppet").Add<Skeleton>();
        skeleton.Data = NewData();
        skeleton.Started += e => _told.Add($"{e.Animation} starts");
        skeleton.Completed += e => _told.Add($"{e.Animation} ends");
        skeleton.Signalled += (_, name) => _told.Add(name);
        return skeleton;
    }

    /// <summary>
    /// Called with no names it asserts that nothing was told. Emptying the list keeps older entries
    /// out of the next check.
    /// </summary>
    void Told(params string[] expected)
    {
        Assert.Equal(expected, _told);
        _told.Clear();
    }

    /// <summary>
    /// In units: after 30 steps of walk the body is at 300 pixels, which gives 3.
    /// </summary>
    static float X(Skeleton skeleton) => skeleton.Bone("body")!.Value.Position.X;

    /// <summary>
    /// The cue at time 0 is told by the first step and not by Play, hence no "left" in the first
    /// check.
    /// </summary>
    [Fact]
    public void Tracks_tell_what_happens_in_order()
    {
        var skeleton = NewSkeleton();
        skeleton.Play("walk");
        skeleton.Queue("wave", loop: true);
        skeleton.Queue("pose");
        Told("walk starts");
        Step(59);
        Told("left", "right");
        Step(2);
        Told("stop", "walk ends", "wave starts");
        // 59 + 2 steps pass the end of walk by one, and wave begins with that one step instead of
        // losing it.
        Assert.Equal(Frame, skeleton.Current()!.Time, 4);
        Step(30);
        // Wave loops, yet a queued successor takes over at the end of its round. Pose has no
        // length, so it starts and ends within the same step and stays the current entry.
        Told("wave ends", "pose starts", "pose ends");
        Assert.False(skeleton.Playing);
        Assert.Equal("pose", skeleton.Current()!.Animation);
        Step(100);
        Told();
    }

    /// <summary>
    /// 121 steps are two rounds and one step of the third, hence the last "left".
    /// </summary>
    [Fact]
    public void Loops_tell_each_round()
    {
        var skeleton = NewSkeleton();
        skeleton.Play("walk", loop: true);
        Step(121);
        Told("walk starts", "left", "right", "stop", "walk ends", "left", "right", "stop", "walk ends", "left");
        // A leap over 400 rounds tells one whole round and the beginning of the next, not 400
        // times the same.
        skeleton.Advance(400);
        Told("left", "right", "stop", "walk ends", "left");
        Assert.True(skeleton.Playing);
    }

    /// <summary>
    /// A delay counts from the start of the entry before it, or from now on an empty track: 0.2
    /// seconds are 12 steps, 0.3 are 18, so steps 13 and 19 lie just behind them.
    /// </summary>
    [Fact]
    public void Queue_waits_for_a_moment_or_for_the_end()
    {
        var skeleton = NewSkeleton();
        skeleton.Play("walk");
        skeleton.Queue("wave", delay: 0.2f);
        skeleton.Queue("pose", delay: 0.3f, track: 1);
        Step(13);
        Assert.Equal("wave", skeleton.Current()!.Animation);
        Assert.DoesNotContain("pose starts", _told);
        Step(6);
        Assert.Contains("pose starts", _told);

        // Behind a loop: at the end of the round that runs now. Behind one that ended long ago: at once.
        skeleton.Play("wave", loop: true);
        // 40 steps are one round of 30 and 10 steps of the second, which ends at step 60: 40 + 19
        // still shows wave, two more show walk.
        Step(40);
        skeleton.Queue("walk");
        Step(19);
        Assert.Equal("wave", skeleton.Current()!.Animation);
        Step(2);
        Assert.Equal("walk", skeleton.Current()!.Animation);
        // Walk ended long before these 300 steps are over. Wave still begins with a single step on
        // its clock, so the idle time isn't counted towards it.
        Step(300);
        skeleton.Queue("wave");
        Step();
        Assert.Equal(("wave", Frame), (skeleton.Current()!.Animation, skeleton.Current()!.Time));
    }

    /// <summary>
    /// The entry's own listener runs before the skeleton's, so "walk starts" comes before "walk
    /// ends". It hangs on the first entry only, and the second walk won't start a third.
    /// </summary>
    [Fact]
    public void A_listener_may_play_the_next()
    {
        var skeleton = NewSkeleton();
        skeleton.Play("walk")!.Completed += _ => skeleton.Play("walk");
        skeleton.Queue("wave");
        Step(61);
        Told("walk starts", "left", "right", "stop", "walk starts", "walk ends", "left");
        // The step left over after the end goes to the new walk: 600 / 60 = 10 pixels.
        Assert.Equal(10, X(skeleton) * 100, 2);
        // Playing from the listener throws away the wave that was queued.
        Assert.Null(skeleton.Current()!.Next);
    }

    /// <summary>
    /// With TimeScale 0 only the written time counts: 0.75 * 6 = 4.5 units, visible without a step.
    /// The cues jumped over stay untold; reaching the end is still noticed by the next step, but
    /// without "stop".
    /// </summary>
    [Fact]
    public void Time_written_by_hand_shows_and_tells_nothing()
    {
        var skeleton = NewSkeleton();
        var entry = skeleton.Play("walk")!;
        entry.TimeScale = 0;
        entry.Time = 0.75f;
        Assert.Equal(4.5f, X(skeleton), 4);
        Step(10);
        Assert.Equal(4.5f, X(skeleton), 4);
        Told("walk starts");
        entry.Time = 1;
        Step();
        Told("walk ends");
    }

    /// <summary>
    /// Wave has no timeline for the body, so playing it has to bring the body back from 3 to its
    /// rest at 0.
    /// </summary>
    [Fact]
    public void A_new_animation_shows_at_once_and_leaves_nothing_behind()
    {
        var skeleton = NewSkeleton();
        skeleton.Play("walk");
        Step(30);
        Assert.Equal(3, X(skeleton), 3);
        skeleton.Play("wave");
        Assert.Equal((0, 90), (X(skeleton), skeleton.Bone("hand")!.Value.Angle));
        skeleton.Advance(0.25f);
        // Half of wave's half second: 90 + (170 - 90) / 2 = 130.
        Assert.Equal(130, skeleton.Bone("hand")!.Value.Angle, 2);

        // The track above moves over the one below; cleared, the skeleton stays as it stands.
        skeleton.Play("walk", track: 1);
        Step(30);
        Assert.Equal((3, 170), (MathF.Round(X(skeleton), 3), MathF.Round(skeleton.Bone("hand")!.Value.Angle)));
        skeleton.ClearTracks();
        Step(30);
        Assert.Equal((3, 170), (MathF.Round(X(skeleton), 3), MathF.Round(skeleton.Bone("hand")!.Value.Angle)));
        skeleton.SetToSetupPose();
        Assert.Equal((0, 0), (X(skeleton), skeleton.Bone("hand")!.Value.Angle));
    }

    /// <summary>
    /// From 170 to -170 the short way is 20 degrees through 180, not 340 through 0. Halfway the
    /// angle may read 180 or -180, hence the Abs.
    /// </summary>
    [Fact]
    public void Mixing_passes_smoothly_and_turns_the_short_way()
    {
        var skeleton = NewSkeleton();
        skeleton.Play("wave");
        // Set only after wave began, so that wave shows at full strength from the start.
        skeleton.DefaultMix = 1;
        Step(60);
        skeleton.Play("pose");
        Assert.Equal(170, skeleton.Bone("hand")!.Value.Angle, 2);
        Step(30);
        Assert.Equal(180, MathF.Abs(skeleton.Bone("hand")!.Value.Angle), 2);
        Step(31);
        Assert.Equal(-170, skeleton.Bone("hand")!.Value.Angle, 2);
        skeleton.DefaultMix = 0;
        skeleton.Play("wave");
        Assert.Equal(90, skeleton.Bone("hand")!.Value.Angle, 2);
        // Fades to the rest pose within a second. Halfway the angle is 45, half of 90: the wave
        // that fades out doesn't turn on towards 170 meanwhile.
        skeleton.Rest(1);
        Step(30);
        Assert.Equal(45, skeleton.Bone("hand")!.Value.Angle, 2);
        Step(31);
        Assert.Equal((0, false), (skeleton.Bone("hand")!.Value.Angle, skeleton.Playing));
    }

    /// <summary>
    /// Replacing a running animation reports false and then true. Clearing reports false even when
    /// the animation is already over, so a listener must bear the same value twice. With the
    /// Completed listeners forgotten, no "wave ends" is told.
    /// </summary>
    [Fact]
    public void Whoever_watches_for_idleness_hears_of_every_change()
    {
        var skeleton = NewSkeleton();
        var changes = new List<bool>();
        skeleton.TracksChanged += changes.Add;
        skeleton.ForgetCompletedListeners();
        skeleton.Play("wave");
        skeleton.Play("wave");
        Step(40);
        skeleton.ClearTracks();
        Assert.Equal([true, false, true, false, false], changes);
        Told("wave starts", "wave starts");
    }

    /// <summary>
    /// The picture ends 9.6 units from its middle. The skeleton can reach 6 + 1 = 7 units, so 6.9
    /// beyond the edge still counts as in sight and 8 does not. Out of sight, a new animation gets
    /// 3 steps and then waits.
    /// </summary>
    [Fact]
    public void Out_of_sight_it_stands_still_but_for_the_steps_after_a_beginning()
    {
        new SceneObject("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        var skeleton = NewSkeleton();
        int Frames() => (int)MathF.Round(skeleton.Current()!.Time * 60);

        // The hand is 1 unit away from the body, which walks up to 6 units: it may be seen from there.
        skeleton.Object.LocalPosition = new(9.6f + 6.9f, 0, 0);
        skeleton.Play("walk", loop: true);
        Step(10);
        Assert.Equal(10, Frames());
        skeleton.Object.LocalPosition = new(9.6f + 8, 0, 0);
        Step(10);
        Assert.Equal(10, Frames());
        skeleton.Play("wave");
        Step(10);
        Assert.Equal(3, Frames());

        skeleton.Object.LocalPosition = default;
        Step(40);
        Told("walk starts", "left", "wave starts", "wave ends");

        // After its end, too, it only goes on for a moment, or when something else is to follow.
        Assert.Equal(33, Frames());
        skeleton.Queue("walk");
        Step();
        Assert.Equal(1, Frames());

        skeleton.Object.LocalPosition = new(0, 100, 0);
        // With the check closed time runs on although the object is far outside: 1 + 9 steps.
        skeleton.CloseAutoCheck();
        Step(9);
        Assert.Equal(10, Frames());
    }

    /// <summary>
    /// The hand is 1 unit from the body; doubled and mirrored it lies 2 to the left of x = 10, at
    /// 8. The follower takes over the mirroring as -1 but not the object's scale of 2.
    /// </summary>
    [Fact]
    public void Bones_follow_the_object_and_mirroring()
    {
        var skeleton = NewSkeleton();
        skeleton.Object.LocalPosition = new(10, 5, 0);
        skeleton.Object.LocalScale = new(2);
        skeleton.FlipX = true;
        var follower = new SceneObject("watch").Add<BoneFollower>();
        (follower.Skeleton, follower.Bone, follower.Stretches) = (skeleton, "hand", true);
        Step();
        Assert.Equal((new Vector3(8, 5, 0), new Vector3(-1, 1, 1)), (follower.Object.Position, follower.Object.LocalScale));
        Assert.Equal(-1, skeleton.Bone("hand")!.Value.Scale.X);

        // On a canvas a design pixel is a unit.
        var canvas = new SceneObject("canvas");
        canvas.Add<Canvas>().InWorld = true;
        skeleton.Object.SetParent(canvas, keepWorld: false);
        var (body, hand) = (skeleton.Bone("body")!.Value.Position, skeleton.Bone("hand")!.Value.Position);
        // On the canvas the 100 pixels aren't divided; only the object's scale of 2 applies.
        Assert.Equal(200, Vector3.Distance(body, hand), 2);
        // The follower outlives its skeleton and has to get through a step without it.
        skeleton.DestroyNow();
        Step();
        Assert.Empty(Errors);
    }

    [Fact]
    public void Unknown_names_change_nothing()
    {
        var skeleton = NewSkeleton();
        skeleton.Play("walk");
        _told.Clear();
        Assert.Null(skeleton.Play("fly"));
        Assert.Null(skeleton.Queue("fly"));
        skeleton.Skin = "green";
        skeleton.SetAttachment("foot", "glove");
        skeleton.SetAttachment("hand", "ring");
        Assert.Equal((false, 0, "red", null), (skeleton.Has("fly"), skeleton.Length("fly"), skeleton.Skin, skeleton.Bone("foot")));
        Assert.Equal("walk", skeleton.Current()!.Animation);
        Told();

        // Without data every call must pass quietly, drawing included.
        var empty = new SceneObject("empty").Add<Skeleton>();
        empty.SetToSetupPose();
        empty.ClearTracks();
        Assert.Null(empty.Play("walk"));
        Step();
        Draw();
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The copy starts its animation anew at 0 while the first skeleton stands at 3, so they don't
    /// share their time.
    /// </summary>
    [Fact]
    public void Initial_values_work_in_any_order_and_for_copies()
    {
        var skeleton = new SceneObject("puppet").Add<Skeleton>();
        skeleton.Data = NewData();
        (skeleton.InitialSkin, skeleton.InitialAnimation) = ("blue", "walk");
        Step(30);
        var copy = skeleton.Object.Clone().Get<Skeleton>()!;
        Assert.Equal(("blue", "walk", 0), (copy.Skin, copy.Current()!.Animation, X(copy)));
        Assert.Equal(3, X(skeleton), 3);
        Assert.True(copy.Current()!.Loop);
    }

    readonly DrawList _list = new();

    /// <summary>
    /// Makes a camera if there is none. The vertices are those of _list, so they have to be read
    /// before the next call paints into it.
    /// </summary>
    ReadOnlySpan<Vertex> Draw()
    {
        var camera = Camera.Main ?? new SceneObject("camera").Add<Camera>();
        Painter.Paint(camera, _list);
        return _list.Vertices;
    }

    [Fact]
    public void Draws_what_the_slots_show()
    {
        var skeleton = NewSkeleton();
        skeleton.Color = new(1, 0.5f, 1, 0.5f);
        skeleton.Mask = new(MaskMode.Inside, 2);
        var drawn = Draw();
        Assert.Equal(4, drawn.Length);
        Assert.Equal(new Vector3(-0.5f, -0.5f, 0), drawn[0].Position);
        // Colours are multiplied by their alpha: 0.5 * 0.5 = 0.25 gives 0x40 for green, 1 * 0.5
        // gives 0x80 for the others.
        Assert.Equal(0x80804080, drawn[0].Color);
        Assert.Equal(skeleton.Mask, _list.Batches[0].Mask);

        // The glove adds light: its colour has no alpha. It stays until the setup pose is set.
        skeleton.SetAttachment("hand", "glove");
        skeleton.Play("walk");
        drawn = Draw();
        Assert.Equal((8, 0.5f, 0x00804080u), (drawn.Length, drawn[4].Position.X, drawn[4].Color));
        skeleton.SetToSetupPose();
        Assert.Equal(4, Draw().Length);
        skeleton.Play("wave");
        // Wave puts the glove on at 0.25 seconds, which is step 15.
        Step(16);
        Assert.Equal(8, Draw().Length);

        skeleton.Frozen = true;
        Step(30);
        Assert.Equal((8, 16), (Draw().Length, MathF.Round(skeleton.Current()!.Time * 60)));
        skeleton.Color = Color.Clear;
        Assert.Equal(0, Draw().Length);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        for (var i = 0; i < 20; i++)
        {
            var skeleton = NewSkeleton();
            skeleton.Play(i % 2 == 0 ? "walk" : "pose", loop: true);
        }
        // Longer than walk's round of 60, so that whatever grows during the first round has grown.
        // The 20 measured steps, 81 to 100, meet only the cue at 90; a walk's end, where the
        // listener builds a new string, would allocate and lies at 60 and 120.
        Frames(80);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(20);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frames(int count)
        {
            while (count-- > 0)
            {
                Runner.Step();
                Draw();
            }
        }
    }

    [Theory]
    [InlineData("linear", 0.5f, 0.5f)]
    [InlineData("hold", 0.99f, 0)]
    [InlineData("in", 0.5f, 0.25f)]
    [InlineData("0/0/1/1", 0.3f, 0.3f)]
    [InlineData("0.42/0/0.58/1", 0.25f, 0.129f)]
    public void An_ease_bends_the_way(string name, float time, float way) => Assert.Equal(way, Ease.Find(name)!.At(time), 2);

    /// <summary>
    /// "hold" keeps its start value even at 1. A curve needs four numbers, so three give null, as
    /// an unknown name does.
    /// </summary>
    [Fact]
    public void Every_ease_arrives()
    {
        foreach (var name in Ease.Names) Assert.Equal(name == "hold" ? 0 : 1, Ease.Find(name)!.At(1), 3);
        Assert.Null(Ease.Find("0.4/0/1"));
        Assert.Null(Ease.Find("slowly"));
    }
}
