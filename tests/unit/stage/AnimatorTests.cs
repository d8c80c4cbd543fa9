/// <summary>
/// Drives a small state machine and checks what it does to the object it moves. NewDrawer builds a
/// template with the states Shut, Opening and Open, clones it and collects the clone's signals in
/// _told. One test plays states directly and compares the moved values with the resting ones, the
/// other lets triggers and values choose the way.
/// </summary>
public sealed class AnimatorTests : StageTest
{
    readonly List<string> _told = [];

    /// <summary>A drawer that slides out when "Pull" is triggered, and stays for as long as "Held" is set.</summary>
    Animator NewDrawer()
    {
        var template = SceneObject.NewTemplate("drawer");
        var front = SceneObject.NewTemplate("front", template);
        // The resting values are neither 0 nor 1, so a motion that replaced them, instead of
        // building on them, would be noticed.
        front.LocalPosition = new(1, 2, 3);
        front.LocalScale = new(2, 2, 1);
        front.Add<Sprite>().Color = new(0.5f, 1, 1, 0.8f);
        template.Add<Animator>().States =
        [
            new() { Name = "Shut", Ways = [new() { To = "Opening", When = ["Pull", "!Locked"], Mix = 0.2f }] },
            new()
            {
                Name = "Opening", Next = "Open", Cues = [new() { At = 0.5f, Name = "half" }],
                Motions = [new() { Of = front, X = Curve.Linear(0, 0, 1, 100), Turn = Curve.Linear(0, 0, 1, 90), Scale = Curve.Linear(0, 1, 1, 0), Alpha = Curve.Linear(0, 1, 1, 0) }],
            },
            new()
            {
                Name = "Open", Loop = true, Length = 0.5f, Cues = [new() { At = 0, Name = "tick" }],
                Motions = [new() { Of = front, X = new(new CurveKey(0, 100)), Looks = [new() { Active = false }] }],
                Ways = [new() { To = "Shut", When = ["Held = 0"] }],
            },
        ];
        // The motions name the template's front, yet the tests look at the clone's, so cloning has
        // to redirect them.
        var animator = template.Clone().Get<Animator>()!;
        animator.Signalled += _told.Add;
        return animator;
    }

    [Fact]
    public void A_state_moves_objects_from_where_they_rest_and_back()
    {
        var animator = NewDrawer();
        var front = animator.Object.Find("front")!;
        animator.Play("Opening");
        Runner.Advance(0.5);
        Assert.Equal(0.5f, animator.Current!.Progress, 0.01f);
        // Offsets are in pixels, 100 to a unit: 1 + 50 / 100. Scale and alpha multiply what rests
        // there: 2 * 0.5 and 0.8 * 0.5.
        Assert.Equal(1.5f, front.LocalPosition.X, 0.01f);
        Assert.Equal(45, front.LocalAngles.Z, 1f);
        Assert.Equal(1, front.LocalScale.X, 0.01f);
        Assert.Equal(0.4f, front.Get<Sprite>()!.Color.A, 0.01f);

        // Whoever places the object meanwhile is not overruled.
        front.LocalPosition += new Vector3(5, 0, 0);
        Runner.Advance(0.2);
        // The place given by hand becomes the new rest: 1 + 5, and 0.7 from the curve.
        Assert.Equal(6.7f, front.LocalPosition.X, 0.01f);

        animator.Play("Open");
        Assert.False(front.Active);
        // Open has no scale curve, so the scale returns to its rest at once.
        Assert.Equal(new(2, 2, 1), front.LocalScale);
        animator.Object.SetActive(false);
        Assert.True(front.ActiveSelf);
        // Switching the animator off takes back its own share alone, so the 5 added by hand
        // remain.
        Assert.Equal(6, front.LocalPosition.X, 0.001f);
        Assert.Equal(new(0.5f, 1, 1, 0.8f), front.Get<Sprite>()!.Color);
        animator.Object.SetActive(true);
        Assert.Equal("Shut", animator.Current!.Name);
    }

    [Fact]
    public void Ways_open_by_triggers_values_and_ends()
    {
        var animator = NewDrawer();
        // During a mix Current is still the state being left, and Entering the one to come.
        string Doing() => (animator.Entering ?? animator.Current)!.Name;
        animator.SetBool("Locked", true);
        animator.SetTrigger("Pull");
        animator.SetInteger("Held", 1);
        Runner.Advance(0.5);
        Assert.Equal("Shut", Doing());

        animator.SetBool("Locked", false);
        // The trigger has waited behind the lock, so no time needs to pass before the way opens.
        animator.Advance(0);
        Assert.Equal(("Opening", "Shut"), (Doing(), animator.Current!.Name));
        Runner.Advance(0.1);
        // Half of the way into the state, which has moved a tenth: half a tenth.
        Assert.Equal(1.05f, animator.Object.Find("front")!.LocalPosition.X, 0.01f);
        // Opening has now run for 1.05 seconds and lasts one, so Next has led on to Open.
        Runner.Advance(0.95);
        Assert.Equal("Open", Doing());
        Runner.Advance(1.2);
        // Open lasts half a second and has run for about 1.25, so its cue at 0 came at 0, 0.5 and
        // 1.
        Assert.Equal(["half", "tick", "tick", "tick"], _told);

        animator.SetInteger("Held", 0);
        Step(2);
        Assert.Equal("Shut", Doing());
        Runner.Advance(0.5);
        // The trigger was used up.
        Assert.Equal("Shut", Doing());
    }
}
