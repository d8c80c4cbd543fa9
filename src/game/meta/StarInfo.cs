using WqKit;

namespace Brisklume;

/// <summary>The player's stars, which pay for tasks.</summary>
[Unbuilt("spending stars, and the gifts that it brings")]
public sealed class StarInfo(UserModel user)
{
    int _base;

    public int Star => _base;

    public int Base
    {
        get => _base;
        set
        {
            _base = Math.Max(value, 0);
            user.Tell(nameof(ModelPropKey.UserStar));
        }
    }

    /// <summary>All stars that were ever spent.</summary>
    public int StarSpent { get; private set; }

    /// <summary>The next gift, and the stars spent since the last one.</summary>
    public int GiftIndex { get; private set; }
    public int ReduceCount { get; private set; }

    public void AddStar(int count, TrackGotSource source)
    {
        Base += count;
        user.MarkChanged();
        if (user.CurrUser) ScientificRevenueManager.NotifyIncrease("Stars", count, source);
    }

    public void Reset() => (_base, StarSpent, GiftIndex, ReduceCount) = (0, 0, 0, 0);

    public WqJSONObject SerializeToJson(UserDataSerializeType type)
    {
        var json = WqJSONObject.CreateDict();
        json.Add("base", _base);
        json.Add("starSpent", StarSpent);
        json.Add("giftIndex", GiftIndex);
        json.Add("reduceCount", ReduceCount);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        StarSpent = Math.Max(json.GetInt("starSpent", 0), StarSpent);
        GiftIndex = json.GetInt("giftIndex", GiftIndex);
        ReduceCount = json.GetInt("reduceCount", ReduceCount);
        Base = json.GetInt("base", 0);
    }
}
