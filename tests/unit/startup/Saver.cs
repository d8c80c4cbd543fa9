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
        Say("found", user.loadingTipsStatus.SkinChangedTimes);
        if (user.loadingTipsStatus.SkinChangedTimes == 0)
        {
            var large = WqJSONObject.CreateDict();
            large.Add("story", new string('x', 200_000));
            user.DeserializeFromJson(large, UserDataDeserializeType.Local);
        }
        while (true)
        {
            user.loadingTipsStatus.SkinChangedTimes++;
            GameManager.Instance.SaveData();
            Say("saved", user.loadingTipsStatus.SkinChangedTimes);
        }
    }

    static void Say(string what, int count)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what} {count}"));
        Console.Out.Flush();
    }
}
