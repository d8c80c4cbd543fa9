namespace Brisklume;

/// <summary>A basket with room for five eggs. Those that are still missing can be guessed.</summary>
public sealed class EggBasket : Component
{
    public Skeleton[] eggs = [];
    public Text count;

    /// <summary>The first ones of these patterns are in it.</summary>
    public void Show(string[] skins, int found)
    {
        for (var i = 0; i < eggs.Length; i++) Put(i, i < found ? skins[i] : "", i < found ? "Lie" : "Missing");
        Count(found);
    }

    /// <summary>One more falls in.</summary>
    public void Add(string[] skins, int found)
    {
        Put(found - 1, skins[found - 1], "Land");
        Count(found);
    }

    void Put(int place, string skin, string motion)
    {
        eggs[place].Skin = skin != "" ? skin : $"{place + 1}";
        eggs[place].Play(motion);
    }

    void Count(int found) => count.Content = $"{found}/{eggs.Length}";
}
