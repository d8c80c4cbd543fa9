namespace Brisklume;

public sealed class EasterDayActivityUserModel : ActivityUserModel
{
    const int MAX_EGG = EasterDayActivityController.MAX_EGG;

    /// <summary>Eggs in the basket, which is emptied with the fifth; and how many there were when the last one came.</summary>
    public int eggsCount, lastEggsCount;

    /// <summary>When they were hidden last, in UTC seconds.</summary>
    public long lastPutEggsTime;

    /// <summary>The patterns of those in the basket, and then of those that were there before.</summary>
    public readonly string[] eggsSkin = new string[MAX_EGG];

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(eggsCount), ref eggsCount);
        members.Is(nameof(lastEggsCount), ref lastEggsCount);
        members.Is("lastPutEggTime", ref lastPutEggsTime);
        var skins = string.Join('|', eggsSkin);
        members.Is(nameof(eggsSkin), ref skins);
        // Whatever was saved, there is room for the next egg.
        eggsCount = Math.Clamp(eggsCount, 0, MAX_EGG - 1);
        var known = skins.Split('|');
        for (var i = 0; i < MAX_EGG; i++) eggsSkin[i] = i < known.Length ? known[i] : "";
    }

    /// <summary>True for the fifth: then the basket is empty again.</summary>
    public bool AddEgg(string skin)
    {
        eggsSkin[eggsCount] = skin;
        lastEggsCount = eggsCount + 1;
        eggsCount = lastEggsCount % MAX_EGG;
        return eggsCount == 0;
    }
}
