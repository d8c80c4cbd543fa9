/*
 * Checks when the player is asked for a rating, by raising the game's events by hand at a set time
 * after his start and reading NeedPopUpBox.
 */
using Brisklume;
using PlayerTests;
using WqKit;

namespace MetaTests;

public sealed class RatingTests : PlayerTest
{
    /// <summary>Hours since the player came, what happened then, and whether he is asked.</summary>
    [Theory]
    [InlineData(21, "task T_BedroomTakeanap", true)]
    [InlineData(20, "task T_BedroomTakeanap", false)]
    [InlineData(21, "task T_Sweep", false)]
    [InlineData(21, "level 47, task T_Sweep", true)]
    [InlineData(21, "level 48, task T_Sweep", false)]
    [InlineData(21, "room Name.Entrance", false)]
    [InlineData(21, "room Name.Kitchen", true)]
    [InlineData(21, "liked, room Name.Kitchen", false)]
    public void The_question_comes_in_a_good_moment(int hours, string events, bool asked)
    {
        var user = NewPlayer();
        // The row with 20 hours is moved back by a second and so tests 19:59:59, just too early.
        Now = Noon.AddHours(hours).AddSeconds(hours > 20 ? 0 : -1);
        // Reading Current brings the checker into being before the events are raised.
        _ = EvaluationBoxAutoShowChecker.Current;
        foreach (var (what, about) in events.Split(", ").Select(static e => (e.Split(' ')[0], e.Split(' ')[^1])))
            switch (what)
            {
                case "task": EventManager.ExecuteEvent(TaskInfo.FinishTaskEvent, about); break;
                case "room": EventManager.ExecuteEvent(EvaluationBoxAutoShowChecker.RoomCompletedEvent, about); break;
                case "liked": user.RateStatus.Times++; break;
                case "level":
                    // Finishing level 47 puts the player on 48, hence the 1.
                    user.LevelStatus.Reset(int.Parse(about) + 1);
                    ModelBinder.OnPropChanged(nameof(ModelPropKey.UserLevel), null);
                    break;
            }
        Assert.Equal(asked, user.RateStatus.NeedPopUpBox);
        // The answer must also survive saving and loading.
        Assert.Equal(asked, NewPlayer(Text(user)).RateStatus.NeedPopUpBox);
    }
}
