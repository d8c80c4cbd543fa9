using WqKit;

namespace Brisklume;

/// <summary>Which looks of a thing a player has, and which one it wears.</summary>
public sealed class SkinStatus(UserModel user, string id)
{
    readonly HashSet<int> _newUnlockSkins = [];
    int _currSkin = -1;

    public string Id => id;
    public HashSet<int> OwnSkins { get; } = [];

    /// <summary>Those that may be chosen beside what the group offers.</summary>
    public HashSet<int> UnlockSkins { get; } = [];

    /// <summary>Until one is chosen, the first that the thing's group offers; -1 without a group.</summary>
    public int CurrSkin
    {
        get => _currSkin != -1 ? _currSkin
            : SkinConfig.Current.GetGroupIdBySkinId(Id) is { } group && user.GetSkinGroupStatus(group) is { } status
                ? status.UnlockSkins.DefaultIfEmpty(FirstOfTable).Min()
                : -1;
        set
        {
            if (value < 0) return;
            _currSkin = value;
            _newUnlockSkins.Remove(value);
            user.MarkChanged();
        }
    }

    /// <summary>Worn when a group offers nothing at all.</summary>
    int FirstOfTable => SkinConfig.Current.GetItems(Id) is [var first, ..] ? first.index : -1;

    /// <summary>Some were not looked at yet.</summary>
    public bool HasNewSkins => _newUnlockSkins.Count > 0;
    public bool IsNewUnlockSkin(int index) => _newUnlockSkins.Contains(index);
    public bool RemoveNewUnlockSkin(int index) => _newUnlockSkins.Remove(index);

    /// <summary>None of the looks that the group offers was taken yet, so that the first one may cost nothing.</summary>
    public bool IsInitFree => user.GetSkinGroupStatus(SkinConfig.Current.GetGroupIdBySkinId(Id))?.UnlockSkins.Overlaps(OwnSkins) != true;

    public bool IsOwnSkin(int index) => OwnSkins.Contains(index);

    public bool UnlockSkin(int index, TrackGotSource source, bool markNew)
    {
        var added = UnlockSkins.Add(index);
        if (added && markNew) _newUnlockSkins.Add(index);
        if (added) user.MarkChanged();
        if (added && user.CurrUser) Tracker.Track("unlockFurniture", source, Id, index);
        return added;
    }

    /// <summary>What has only one look at a time wears every new one. False when the player had it.</summary>
    public bool GotSkin(int index, TrackGotSource source, bool newSkin)
    {
        UnlockSkin(index, source, newSkin);
        if (!SkinConfig.Current.CanEdit(Id)) CurrSkin = index;
        user.MarkChanged();
        return OwnSkins.Add(index);
    }

    public void Reset()
    {
        _currSkin = -1;
        OwnSkins.Clear();
        UnlockSkins.Clear();
        _newUnlockSkins.Clear();
    }

    public WqJSONObject SerializeToJson(UserDataSerializeType type)
    {
        var json = WqJSONObject.CreateDict();
        json.Add("ownSkins", SaveWriter.List(OwnSkins));
        json.Add("unlockedSkins", SaveWriter.List(UnlockSkins));
        json.Add("currSkin", _currSkin);
        if (type != UserDataSerializeType.ServerFull) json.Add("newUnlockSkins", SaveWriter.List(_newUnlockSkins));
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type)
    {
        Reset();
        UnlockSkins.UnionWith(SaveReader.Integers(json, "unlockedSkins"));
        OwnSkins.UnionWith(SaveReader.Integers(json, "ownSkins"));
        UnlockSkins.UnionWith(OwnSkins);
        _currSkin = json.GetInt("currSkin", -1);
        if (_currSkin != -1) UnlockSkins.Add(_currSkin);
        if (type != UserDataDeserializeType.ServerOverride) _newUnlockSkins.UnionWith(SaveReader.Integers(json, "newUnlockSkins"));
    }
}

/// <summary>The looks that are offered to a player for all things of a group: drawn once, and kept.</summary>
public sealed class SkinGroupStatus
{
    public SkinGroupStatus(string id)
    {
        Id = id;
        CheckUnlockSkins();
    }

    public string Id { get; }
    public HashSet<int> UnlockSkins { get; private set; } = [];

    void CheckUnlockSkins()
    {
        if (UnlockSkins.Count != GameConfig.SKINGROUP_INIT_COUNT && SkinConfig.Current.GetGroupItems(Id) is { } group) UnlockSkins = [.. group.RandomIndexGroups()];
    }

    public WqJSONObject SerializeToJson()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("unlockedSkins", SaveWriter.List(UnlockSkins));
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json)
    {
        UnlockSkins = [.. SaveReader.Integers(json, "unlockedSkins").Take(GameConfig.SKINGROUP_INIT_COUNT)];
        CheckUnlockSkins();
    }
}
