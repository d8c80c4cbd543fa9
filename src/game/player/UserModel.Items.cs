/*
 * Keeps the player's item counts and coins, and turns rewards into changes of them. An item is
 * counted under a text such as "Prop-Spoon", which GetSystemId builds and GetTypeBySystemId takes
 * apart. Gains and uses run through IncPropVariation, AddCash and ReduceCash, which mark the model
 * as changed and, for the current user only, report to revenue and tracking. SetPropBase and
 * CashBase beneath them just store the value and tell listeners. GetAward hands a reward to the
 * method for its kind, while Unwrap only works out what a gift holds and grants nothing.
 */
using WqKit;

namespace Brisklume;

public sealed partial class UserModel
{
    /// <summary>Counts by item id. They may fall below 0, which the player sees as 0.</summary>
    readonly Dictionary<string, int> _props = [];

    // ---- item ids

    /// <summary>The text by which an item is counted: its kind and which of the kind.</summary>
    public static string GetSystemId(SysteItemType type, object? subType) => $"{type}-{type switch
    {
        SysteItemType.StartProp => NameOf<StartPropType>(subType),
        SysteItemType.Prop => NameOf<PropsType>(subType),
        SysteItemType.AutoStartProp => NameOf<AutoStartPropType>(subType),
        SysteItemType.Skin => subType,
        _ => "None",
    }}";

    /// <summary>
    /// A subtype may also come as a number, with null counting as 0. A number that the enum doesn't
    /// name comes out as its digits, and a value that is no integer, such as a string, throws.
    /// </summary>
    static string NameOf<T>(object? subType) where T : struct, Enum =>
        subType is T value ? value.ToString() : ((T)Enum.ToObject(typeof(T), subType ?? 0)).ToString();

    /// <summary>What such a text stands for; nothing at all for any other text.</summary>
    public static void GetTypeBySystemId(string id, out SysteItemType type, out object? subType)
    {
        // Only the first two parts are read, so a skin key must hold no hyphen to come back whole.
        var parts = id.Split('-');
        // When the kind can't be parsed, TryParse leaves type at the enum's zero value, so type
        // alone doesn't tell that the text was unknown.
        subType = Enum.TryParse(parts[0], out type) && parts.Length > 1 ? GetSystemItemSubtype(type, parts[1]) : null;
    }

    /// <summary>
    /// Null means an unknown name of a Prop or StartProp. Kinds without a case of their own,
    /// AutoStartProp among them, give 0 whatever the text says.
    /// </summary>
    public static object? GetSystemItemSubtype(SysteItemType type, string text) => type switch
    {
        SysteItemType.Skin => text,
        SysteItemType.Prop => Enum.TryParse<PropsType>(text, out var prop) ? prop : null,
        SysteItemType.StartProp => Enum.TryParse<StartPropType>(text, out var prop) ? prop : null,
        _ => 0,
    };

    // ---- counts

    public int GetPropBase(string id) => _props.GetValueOrDefault(id);

    /// <summary>With <paramref name="correct"/>, never less than 0.</summary>
    public int GetProp(string id, bool correct = true) => correct ? Math.Max(GetPropBase(id), 0) : GetPropBase(id);
    public int GetProp(PropsType type, bool correct = true) => GetProp(GetSystemId(SysteItemType.Prop, type), correct);
    public int GetStartProp(StartPropType type, bool correct = true) => GetProp(GetSystemId(SysteItemType.StartProp, type), correct);

    /// <summary>All counts by item id.</summary>
    public Dictionary<string, int> PropsValue(bool correct) => _props.ToDictionary(prop => prop.Key, prop => GetProp(prop.Key, correct));

    public void SetPropBase(SysteItemType type, object subType, int num) => SetPropBase(GetSystemId(type, subType), num);

    /// <summary>
    /// Overwrites the count without marking a change or reporting it. Listeners are told by the
    /// kind read back from the id, and only for Prop and StartProp.
    /// </summary>
    public void SetPropBase(string id, int num)
    {
        _props[id] = num;
        GetTypeBySystemId(id, out var type, out _);
        if (type == SysteItemType.Prop) Tell(nameof(ModelPropKey.UserProps));
        if (type == SysteItemType.StartProp) Tell(nameof(ModelPropKey.UserStartProps));
    }

    /// <summary>
    /// The sign of num decides: above 0 is a gain, below 0 a use. Holding 2 and using 3 stores -1,
    /// which GetProp shows as 0.
    /// </summary>
    public void IncPropVariation(SysteItemType type, object subType, int num, TrackGotSource source)
    {
        var id = GetSystemId(type, subType);
        MarkChanged();
        if (CurrUser && num > 0) ScientificRevenueManager.NotifyIncrease(id, num, source);
        // The amount goes out without its sign: a num of -3 is reported as 3.
        if (CurrUser && num < 0) ScientificRevenueManager.NotifyReduce(id, -num, source);
        SetPropBase(id, Amounts.Add(GetPropBase(id), num));
        // Tracking comes after the count is stored, because it sends the new count.
        if (CurrUser && num > 0) Tracker.Track("gotItem", id, num, source, GetProp(id));
        if (CurrUser && num < 0) Tracker.Track("useItem", id, GetProp(id));
    }

    public void AddProp(PropsType type, int num, TrackGotSource source)
    {
        if (num <= 0) WqDebug.LogError("Shouldn't be negtive");
        else IncPropVariation(SysteItemType.Prop, type, num, source);
    }

    /// <summary>
    /// Takes the amount to remove as a positive number. Whether so many are held isn't checked
    /// here.
    /// </summary>
    public void ReduceProp(PropsType type, int num, TrackGotSource source)
    {
        if (num <= 0) WqDebug.LogError("Shouldn't be positive");
        else IncPropVariation(SysteItemType.Prop, type, -num, source);
    }

    public void AddStartProp(StartPropType type, int num, TrackGotSource source)
    {
        if (num <= 0) WqDebug.LogError("Shouldn't be negtive");
        else IncPropVariation(SysteItemType.StartProp, type, num, source);
    }

    public void ReduceStartProp(StartPropType type, int num, TrackGotSource source)
    {
        // Unlike in ReduceProp, 0 or less is passed over without a log entry.
        if (num > 0) IncPropVariation(SysteItemType.StartProp, type, -num, source);
    }

    void ResetProps()
    {
        // Items not set again below then read as 0. The starting numbers go through SetPropBase so
        // that they aren't tracked as gains.
        _props.Clear();
        foreach (var type in (ReadOnlySpan<StartPropType>)[StartPropType.Stripe, StartPropType.Square, StartPropType.ColorBomb])
            SetPropBase(SysteItemType.StartProp, type, PropConfig.Current.GetPropInitNum(type));
        SetPropBase(SysteItemType.Prop, PropsType.Spoon, PropConfig.Current.GetPropInitNum(PropsType.Spoon));
    }

    // ---- coins

    public int Cash => _cash;

    /// <summary>Never below 0.</summary>
    public int CashBase
    {
        get => _cash;
        set
        {
            _cash = Math.Max(value, 0);
            // Listeners are told even when the amount stays the same.
            Tell(nameof(ModelPropKey.UserCash), _cash);
        }
    }

    public void AddCash(int num, TrackGotSource source)
    {
        CashBase = Amounts.Add(_cash, num);
        MarkChanged();
        if (!CurrUser) return;
        ScientificRevenueManager.NotifyIncrease(ScientificRevenueManager.referenceCodeCoins, num, source);
        Tracker.Track("gotCash", num, source, _cash);
    }

    /// <summary>
    /// The caller has to make sure that the coins suffice: with 30 held, spending 50 leaves 0, yet
    /// 50 is what gets counted and reported.
    /// </summary>
    public void ReduceCash(int num, UseCashSourceType source, string note = "")
    {
        CashBase = _cash - num;
        MarkChanged();
        if (CurrUser)
        {
            PromotionDaily.Instance.CostCoins += num;
            ScientificRevenueManager.NotifyReduce(ScientificRevenueManager.referenceCodeCoins, num, source);
            Tracker.Track("useCash", num, source, note, _cash);
        }
        SoundManager.SpendCoins();
    }

    // ---- rewards

    public void GetAward(SystemAwardItem? item, TrackGotSource source)
    {
        // A null item matches no case and gives nothing, as does a subtype of the wrong type, such
        // as a number for a Prop.
        switch (item?.type)
        {
            case SysteItemType.StartProp when item.subType is StartPropType type: AddStartProp(type, item.num, source); break;
            case SysteItemType.Prop when item.subType is PropsType type: AddProp(type, item.num, source); break;
            case SysteItemType.Energy: EnergyStatus.AddEnergy(item.num, source, true); break;
            case SysteItemType.UnlimitEnergy: GetUnlimitedEnergy(item, source); break;
            case SysteItemType.Diamond: AddCash(item.num, source); break;
            case SysteItemType.Star: StarInfo.AddStar(item.num, source); break;
            case SysteItemType.Skin when item.subType is string key: GetSkin(key, source, true); break;
        }
    }

    /// <summary>Each with its own source.</summary>
    public void GetAward(IEnumerable<SystemAwardItem> items)
    {
        foreach (var item in items) GetAward(item, item.trackSource);
    }

    /// <summary>
    /// What a gift holds for this player. A surprise is the first of the looks that only gifts bring that he lacks and whose thing stands already. Who has
    /// them all gets the coins that one would cost.
    /// </summary>
    public List<SystemAwardItem> Unwrap(IEnumerable<SystemAwardItem> gift)
    {
        // Gathers the coins for surprises that find no look left; a num of 0 means there were
        // none.
        var (open, coins) = (new List<SystemAwardItem>(), new SystemAwardItem(SysteItemType.Diamond, 0, 0));
        // Each look leaves the queue once handed out, so two surprises in one gift never bring the
        // same one.
        var looks = new Queue<SkinItem>(SkinConfig.Current.Presents.Where(LacksSkin));
        // With one look lacking and presents costing 300 and 500, the first of two surprises gives
        // the look and the second 300 coins, the price of the cheapest. Presents must not be empty
        // at that point, as Min would throw.
        foreach (var award in gift)
            if (award.subType is not SkinItem.Surprise) open.Add(award);
            else if (looks.TryDequeue(out var look)) open.Add(new(SysteItemType.Skin, look.GetKey(), 1) { trackSource = award.trackSource });
            else (coins.num, coins.trackSource) = (coins.num + SkinConfig.Current.Presents.Min(static look => look.coinCost), award.trackSource);
        // Coins owed join the first Diamond entry if there is one: 100 in the gift and 300 owed
        // become a single entry of 400.
        if (coins.num == 0) return open;
        // One heap of them. What the table holds stays as it is for the next time.
        if (open.FindIndex(static award => award.type == SysteItemType.Diamond) is >= 0 and var heap) open[heap] = new(open[heap]) { num = open[heap].num + coins.num };
        else open.Add(coins);
        return open;
    }

    public void GetUnlimitedEnergy(SystemAwardItem item, TrackGotSource source)
    {
        EnergyStatus.AddUnLimitTime(item.num, source);
        EnergyStatus.UpdateUnlimitedEnergyTime(source);
    }

    /// <summary>
    /// Each kind goes through AddStartProp, so it is stored and reported on its own.
    /// </summary>
    public void GetAwardPreLevelGroup(TrackGotSource source)
    {
        AddStartProp(StartPropType.ColorBomb, 1, source);
        AddStartProp(StartPropType.Square, 1, source);
        AddStartProp(StartPropType.Stripe, 1, source);
    }
}
