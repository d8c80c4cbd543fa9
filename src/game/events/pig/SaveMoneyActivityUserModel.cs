namespace Brisklume;

public sealed class SaveMoneyActivityUserModel : ActivityUserModel
{
    /// <summary>The coins in it, also those for which it has no room; and how many there were before the last won level.</summary>
    public int money, lastMoney;

    /// <summary>Its box has told the player about it.</summary>
    public bool hasAutoPopup;

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(money), ref money);
        members.Is(nameof(lastMoney), ref lastMoney);
        members.Is(nameof(hasAutoPopup), ref hasAutoPopup);
    }

    public void AddMoney(int amount, bool updateLastMoney)
    {
        if (updateLastMoney) lastMoney = money;
        money += amount;
    }
}
