using System.Globalization;
using Brisklume;
using WqKit;

/// <summary>The test program started by itself: saves as fast as it can, and says each time which save is complete.</summary>
static class Saver
{
    static void Main()
    {
        GameManager.Instance!.InitUser();
        var user = GameManager.Instance.User!;
        var saves = user.LevelStatus.PlayCount;
        // All parts of the save are of the same moment.
        if ((user.StarInfo.Star, user.GetProp(PropsType.Spoon), user.GetFriendModel("friend")?.MaxLevel ?? 0) != (saves, saves, saves)) Say("torn", saves);
        Say("found", saves);
        if (saves == 0)
        {
            var large = WqJSONObject.CreateDict();
            large.Add("story", new string('x', 200_000));
            user.DeserializeFromJson(large, UserDataDeserializeType.Local);
            user.AddFriendModel("friend");
        }
        while (true)
        {
            user.LevelStatus.PlayCount = user.GetFriendModel("friend")!.MaxLevel = ++saves;
            user.StarInfo.AddStar(1, TrackGotSource.PassLevel);
            user.AddProp(PropsType.Spoon, 1, TrackGotSource.LevelReward);
            GameManager.Instance.SaveData();
            Say("saved", saves);
        }
    }

    static void Say(string what, int count)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what} {count}"));
        Console.Out.Flush();
    }
}
