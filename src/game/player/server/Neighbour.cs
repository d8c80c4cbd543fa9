using WqKit;
using static Brisklume.SaveWriter;

namespace Brisklume;

/// <summary>
/// Somebody who lives nearby, made up by the game. He plays on at his own pace, day by day, and what he has won is to be seen at his house.
/// </summary>
/// <param name="Number">Of his name among the texts.</param>
/// <param name="Avatar">His portrait.</param>
/// <param name="Style">The look that he likes best.</param>
/// <param name="Start">The levels that he had passed when the player moved in.</param>
/// <param name="Pace">Levels that he passes in a day.</param>
sealed record Neighbour(int Number, int Avatar, int Style, int Start, float Pace)
{
    /// <summary>The first five come to say hello; the others are met on visits.</summary>
    public static readonly Neighbour[] All =
    [
        new(2, 1, 3, 117, 0.3f), new(8, 13, 4, 64, 1.5f), new(1, 2, 1, 38, 2), new(4, 8, 2, 19, 2.5f), new(6, 9, 1, 6, 1),
        new(3, 3, 1, 92, 0.5f), new(7, 15, 4, 51, 2), new(0, 6, 2, 27, 1.2f), new(9, 14, 3, 74, 1), new(5, 11, 4, 11, 3),
    ];

    public string Id => $"neighbour{Number}";
    public string NameKey => $"visit.generate.name.{Number}";
    public string Name => LangConfig.Current.GetLangByKey(NameKey);

    public int LevelAfter(double days) => Math.Min(Start + (int)(Math.Max(days, 0) * Pace), LevelSetConfig.MaxOpenedLevel);

    /// <summary>His game as a save: each level gave a star, and these went into the house as everybody's do.</summary>
    public WqJSONObject SaveAt(int level)
    {
        var (tasks, skins, stars) = (WqJSONObject.CreateDict(), WqJSONObject.CreateDict(), level);
        foreach (var task in TaskConfig.Current.items.Values.TakeWhile(task => (stars -= task.starCost) >= 0)) tasks.Add(task.id, Dict(("status", (int)TaskStatus.Finish)));
        foreach (var slot in SkinConfig.Current.GetItemKeys()) skins.Add(slot, Dict(("currSkin", Look(slot))));
        return Dict(("dataVersion", UserModel.dataVersion), ("objNames", Dict(("P0", Name))), ("avatarId", Avatar), ("levelStatus", Dict(("level", level + 1))), ("tasks", tasks), ("skins", skins));
    }

    /// <summary>Three things of four are in the style that he likes; the fourth is something else, and always the same.</summary>
    int Look(string slot)
    {
        var (looks, taste) = (SkinConfig.Current.GetItems(slot), slot.Aggregate(Number, static (sum, letter) => sum * 31 + letter & 0xffffff));
        return (looks.FirstOrDefault(look => taste % 4 > 0 && look.index == Style) ?? looks[taste / 4 % looks.Count]).index;
    }
}
