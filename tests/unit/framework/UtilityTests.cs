/*
 * Checks the small helpers of WqKit: numbers and times as text, clock and time zone,
 * interpolation, chance, enumerations used as sets, and the notices of ModelBinder. Most tests
 * compare a call with a known result. Those about delayed notices depend on frames: they post a
 * notice, move on with Step and look at what the handler See has put into _seen by then.
 */
using WqKit;

namespace FrameworkTests;

public class UtilityTests : StageTest
{
    /// <summary>
    /// The limit counts digits, not commas. 1000 has four digits, so with a limit of 3 it becomes
    /// the largest number that fits, 999, with a plus; 100000 fits into 6 and stays whole.
    /// </summary>
    [Theory]
    [InlineData(1234, 5, "1,234"), InlineData(1234567, 9, "1,234,567"), InlineData(999, 3, "999"), InlineData(1000, 3, "999+")]
    [InlineData(1000000, 6, "999,999+"), InlineData(100000, 6, "100,000"), InlineData(0, 3, "0"), InlineData(-5, 3, "-5"), InlineData(120, 2, "99+")]
    public void Numbers_have_commas_up_to_a_limit(int number, int limit, string text) => Assert.Equal(text, StringUtil.FormatNum(number, limit));

    [Theory]
    [InlineData("en", "12,500"), InlineData("de", "12.500"), InlineData("ru", "12\u00a0500"), InlineData("ja", "12,500")]
    public void Thousands_have_the_mark_of_the_language(string language, string text)
    {
        Text.Language = language;
        Assert.Equal(text, StringUtil.FormatNum(12500));
    }

    /// <summary>
    /// Hours appear from 3600 seconds on and may grow beyond two digits: 360000 / 3600 = 100.
    /// </summary>
    [Theory]
    [InlineData(59, "00:59"), InlineData(61, "01:01"), InlineData(3599, "59:59"), InlineData(3600, "01:00:00"), InlineData(360000, "100:00:00")]
    public void Times_have_hours_when_they_need_them(int seconds, string text) => Assert.Equal(text, StringUtil.FormatTime(seconds));

    [Fact]
    public void Times_round_and_days_end()
    {
        // 5:30 in a zone 5.5 hours ahead is midnight in UTC. The extra 500 milliseconds show only
        // in the finer timestamp.
        Clock.Wall = () => new DateTimeOffset(2024, 3, 10, 5, 30, 0, 500, TimeSpan.FromHours(5.5));
        Assert.Equal(1710028800, TimeUtil.GetUTCTimestamp(true));
        Assert.Equal(1710028800500, TimeUtil.GetUTCTimestamp(false));
        // The zone is given in whole hours: 5.5 becomes 5, and the seconds are 5 * 3600 = 18000.
        Assert.Equal((5, 18000), (TimeUtil.GetLocalTimeZone(), TimeUtil.GetLocalTimeZoneSeconds()));
        var end = TimeUtil.GetDayEnd(new DateTime(2024, 3, 10, 8, 0, 0, DateTimeKind.Local));
        Assert.True(TimeUtil.IsDayEnd(end) && !TimeUtil.IsDayEnd(end.AddSeconds(1)) && end.Kind == DateTimeKind.Local);
    }

    [Fact]
    public void Interpolation_goes_on_beyond_its_ends_and_folds_back()
    {
        var (a, b) = (new Vector3(1, 0, 0), new Vector3(3, 0, 0));
        // From 1 to 3 the line is 1 + 2t, and it goes on below 0 and up to t = 2, which gives 5.
        // Beyond that it folds: 2.5 gives the same as 0.5, and 4 gives the end, 3.
        foreach (var (t, x) in new[] { (0.5f, 2f), (-0.5f, 0), (1.5f, 4), (2, 5), (2.5f, 2), (4, 3) }) Assert.Equal(x, MathUtil.Lerp(a, b, t).X, 5);
    }

    [Fact]
    public void Chance_keeps_to_weights_and_ranges()
    {
        // Indices come back, not weights, and those of weight 0 are never drawn. 300 draws make it
        // all but certain that the lighter index 3 turns up too.
        var drawn = Enumerable.Range(0, 300).Select(_ => MathUtil.RandomByWeight([0, 3, 0, 1])).ToHashSet();
        Assert.Equal([1, 3], drawn.Order());
        // When all weights are zero the last index is returned, and for an empty list -1.
        Assert.Equal((2, -1), (MathUtil.RandomByWeight([0, 0, 0]), MathUtil.RandomByWeight([])));
        // Both ends of the range can be drawn.
        Assert.Equal([1, 2, 3], Enumerable.Range(0, 200).Select(_ => WqRandom.GetRandomInt(1, 3)).ToHashSet().Order());
        int[] source = [1, 2, 3, 4, 5], picked = new int[3];
        // The length of the target array decides how many are picked, and no element is picked
        // twice.
        MathUtil.RandomGetMFromN(source, picked);
        Assert.Equal(3, picked.Distinct().Count());
        var list = Enumerable.Range(0, 9).ToList();
        // The last argument is an end, not a count: from 3 to 3 nothing moves, and 99 stops at the
        // end of the list. The first three stay in place, and the sum 36 shows that nothing was
        // lost.
        DataUtil.ShuffleList(list, 3, 3);
        Assert.Equal(Enumerable.Range(0, 9), list);
        DataUtil.ShuffleList(list, 3, 99);
        Assert.Equal((0, 1, 2, 36), (list[0], list[1], list[2], list.Sum()));
    }

    [Fact]
    public void The_disk_has_room() => Assert.True(NativeUtil.GetFreeDiskSpace() > 0);

    /// <summary>
    /// C needs its explicit 4, as counting on would give 3, which is A and B together.
    /// </summary>
    [Flags]
    enum Bits { None, A, B, C = 4 }

    [Fact]
    public void Enumerations_serve_as_sets_and_names()
    {
        // Asking for a value of another type is answered with false, while adding one throws.
        Assert.True((Bits.A | Bits.B).Has(Bits.A) && Bits.A.Has(0) && !Bits.A.Has(Bits.B) && !Bits.A.Has("x"));
        Assert.Equal((Bits.A | Bits.C, Bits.B), (Bits.A.Add(Bits.C), (Bits.A | Bits.B).Remove(Bits.A)));
        Assert.Equal("Could not append value from enumerated type 'String'.", Assert.Throws<ArgumentException>(() => Bits.A.Add("x")).Message);
        Assert.Equal(DeviceIDType.VexaID, DataUtil.GetEnum(typeof(DeviceIDType), "vexaid", true));
        Assert.Null(DataUtil.GetEnum(typeof(DeviceIDType), "vexaid", false));
        Assert.Throws<ArgumentException>(() => DataUtil.ParseEnum<Bits>("D"));
    }

    /// <summary>
    /// Handlers append here in the order they are called; slices such as [3..] skip what earlier
    /// steps left.
    /// </summary>
    readonly List<object?> _seen = [];
    void See(object? value) => _seen.Add(value);

    [Fact]
    public void A_property_is_told_now_or_when_its_delay_has_passed()
    {
        ModelBinder.BindProp("coins", See);
        // Binding the same handler twice makes it run twice, and one Unbind takes away only one of
        // them. Hence 1 is seen twice and 2 once. A negative delay tells at once, as does leaving
        // it out.
        ModelBinder.BindProp("coins", See);
        ModelBinder.OnPropChanged("coins", 1, -1);
        ModelBinder.UnbindProp("coins", See);
        ModelBinder.OnPropChanged("coins", 2);
        Assert.Equal([1, 1, 2], _seen);

        // The delay ends between the second and the third frame. Notices that fall due in the same
        // frame arrive with the latest posted first.
        ModelBinder.OnPropChanged("coins", 3, 0.045f);
        ModelBinder.OnPropChanged("coins", 4, 0.045f);
        Step(2);
        Assert.Equal(3, _seen.Count);
        Step();
        Assert.Equal([4, 3], _seen[3..]);

        ModelBinder.BindProp("chain", Chain);
        ModelBinder.OnPropChanged("chain", 0, 0.01f);
        Step();
        Assert.Equal([0], _seen[5..]);
        Step();
        Assert.Equal([0, 0], _seen[5..]);

        void Chain(object? value)
        {
            See(value);
            // A notice posted by a handler waits for a later frame even if its delay is short, or
            // this chain would never let the frame end.
            ModelBinder.OnPropChanged("chain", value, 0.01f);
        }
    }

    [Fact]
    public void Waiting_notices_cost_no_memory()
    {
        for (var i = 0; i < 100; i++) ModelBinder.OnPropChanged("coins", i, 1000);
        // Some frames run before measuring, so that what is allocated only once isn't counted.
        Step(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(50);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void Binders_with_keys_of_any_type_warn_of_enumerations()
    {
        var calls = 0;
        void Count() => calls++;
        ModelBinder<string>.Bind("HIDE_NEW_TASK_POPUP", Count);
        ModelBinder<string>.Invoke("HIDE_NEW_TASK_POPUP");
        ModelBinder<string>.Unbind("HIDE_NEW_TASK_POPUP", Count);
        ModelBinder<string>.Invoke("HIDE_NEW_TASK_POPUP");
        Assert.Equal(1, calls);
        // Enumeration keys work, 1 + 5 = 6 calls, but the Bind and the Invoke leave two errors
        // between them.
        ModelBinder<Bits, int>.Bind(Bits.A, n => calls += n);
        ModelBinder<Bits, int>.Invoke(Bits.A, 5);
        Assert.Equal((6, 2), (calls, Errors.Count));
    }
}
