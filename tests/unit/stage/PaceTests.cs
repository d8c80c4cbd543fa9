/// <summary>
/// Checks how the time between pictures becomes steps of a sixtieth of a second, evenly despite
/// jitter, and how many pictures a step spans.
/// </summary>
public class PaceTests
{
    /// <summary>Displays show a picture now a little early and now late, and no clock agrees with another.</summary>
    [Theory]
    [InlineData(59.94, 1, 1)]
    [InlineData(60.05, 1, 1)]
    [InlineData(120, 0, 1)]
    [InlineData(30, 2, 2)]
    public void A_display_shows_even_steps(double rate, int fewest, int most)
    {
        var (pace, random) = (new Pace(), new Random(1));
        var due = new List<int>();
        var late = 0.0;
        for (var i = 0; i < rate * 10; i++)
        {
            var next = random.NextDouble() * 0.004;
            due.Add(pace.Due(1 / rate + next - late));
            // Each delay is taken back in the next picture, so the jitter never adds up and ten
            // seconds stay 600 steps.
            late = next;
        }
        Assert.Equal(600, due.Sum(), tolerance: 1);
        Assert.True(due.Skip(1).Count(d => d < fewest || d > most) <= 1, string.Join(' ', due));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(60, 1)]
    [InlineData(75, 1)]
    [InlineData(119, 2)]
    [InlineData(144, 1)]
    [InlineData(240, 4)]
    public void On_a_quick_display_each_step_stands_for_a_whole_number_of_pictures(int rate, int pictures) =>
        Assert.Equal(pictures, Pace.PicturesForStep(rate));

    [Fact]
    public void A_hitch_is_not_caught_up()
    {
        var pace = new Pace();
        // Thirty seconds would be 1800 steps; at most six are made, and the next picture owes
        // none.
        Assert.InRange(pace.Due(30), 1, 6);
        Assert.Equal(1, pace.Due(Clock.Step));
    }
}
