using WqKit;

namespace Brisklume;

public enum UseStarSourceType { Cheat = -1, Task, Dailybonus }

/// <summary>The player's stars, which pay for tasks. Those that are spent fill up the next gift.</summary>
public sealed class StarInfo(UserModel user)
{
    int _base, _giftIndex, _reduceCount;

    public int Star => _base;

    public int Base
    {
        get => _base;
        set => Set(ref _base, Math.Max(value, 0));
    }

    /// <summary>All stars that were ever spent.</summary>
    public int StarSpent { get; private set; }

    /// <summary>The next gift.</summary>
    public int GiftIndex { get => _giftIndex; set => Set(ref _giftIndex, value); }

    /// <summary>The stars spent since the last one.</summary>
    public int ReduceCount { get => _reduceCount; set => Set(ref _reduceCount, value); }

    void Set(ref int member, int value)
    {
        member = value;
        user.Tell(nameof(ModelPropKey.UserStar));
    }

    public void AddStar(int count, TrackGotSource source)
    {
        Base = Amounts.Add(_base, count);
        user.MarkChanged();
        if (!user.CurrUser) return;
        ScientificRevenueManager.NotifyIncrease(ScientificRevenueManager.referenceCodeStar, count, source);
        Tracker.Track("gotStar", count, source, _base);
    }

    public void ReduceStar(int count, UseStarSourceType source)
    {
        _reduceCount += count;
        StarSpent += count;
        Base -= count;
        user.MarkChanged();
        if (user.CurrUser)
        {
            ScientificRevenueManager.NotifyReduce(ScientificRevenueManager.referenceCodeStar, count, TrackGotSource.TaskUpdate);
            Tracker.Track("useStar", count, source, _base);
        }
        SoundManager.SpendStar();
    }

    /// <summary>A gift was taken that cost this many stars; the rest counts for the next one.</summary>
    public void GetGift(int threshold)
    {
        _giftIndex++;
        ReduceCount -= threshold;
        user.MarkChanged();
    }

    public void Reset() => (_base, StarSpent, _giftIndex, _reduceCount) = (0, 0, 0, 0);

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("base", _base);
        json.Add("starSpent", StarSpent);
        json.Add("giftIndex", _giftIndex);
        json.Add("reduceCount", _reduceCount);
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        StarSpent = Math.Max(json.GetInt("starSpent", 0), StarSpent);
        _giftIndex = json.GetInt("giftIndex", _giftIndex);
        _reduceCount = json.GetInt("reduceCount", _reduceCount);
        Base = json.GetInt("base", 0);
    }
}
