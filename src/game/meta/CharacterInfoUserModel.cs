using WqKit;

namespace Brisklume;

/// <summary>The people whom the player has met, and what was learnt about them.</summary>
public sealed class CharacterInfoUserModel : IDataModel
{
    /// <summary>Marks that old saves get when they are brought up to date: what they know must be checked once.</summary>
    public const string UPDATE_JSON_TAG = "updateJson", UPDATE_EVENT_JSON_TAG = "update_event_json_tag",
        UPDATE_JSON_CORRECT_DATA = "update_event_correct_tag";

    const string SERIALIZE_KEY_FUN_FACTS = "UFF", SERIALIZE_KEY_NEW_INFO = "infoChecked";

    readonly OrderedDictionary<string, CharacterItemModel> _unlockedCharacters = [];
    UserModel _userModel;

    public IReadOnlyDictionary<string, CharacterItemModel> unlockedCharacters => _unlockedCharacters;

    public CharacterItemModel? GetCharacterById(string id) => _unlockedCharacters.GetValueOrDefault(id);

    public void UnlockCharactors(IEnumerable<string> ids) => UnlockCharactorsWithCheck(true, ids);
    public void UnlockFunFacts(IEnumerable<string> ids) => UnlockFunFactsWithCheck(true, ids);

    void UnlockCharactorsWithCheck(bool markNew, IEnumerable<string> ids)
    {
        foreach (var id in ids)
            if (id != "") _unlockedCharacters.TryAdd(id, new(id) { NewInfoToCheck = markNew });
    }

    /// <summary>Whoever learns something about a stranger has met somebody new.</summary>
    void UnlockFunFactsWithCheck(bool markNew, IEnumerable<string> ids)
    {
        foreach (var id in ids)
        {
            if (CharacterInfoConfig.Current.funfacts.GetValueOrDefault(id) is not { } fact) continue;
            UnlockCharactorsWithCheck(true, [fact.characterId]);
            _unlockedCharacters[fact.characterId].UnlockFunFact(id, markNew);
        }
    }

    // ---- as a section of the save

    public string GetMainKey() => "characterInfos";
    public DataModelPriority GetPriority() => DataModelPriority.Low;
    public void SetUserModel(UserModel user) => _userModel = user;
    public void Reset() => _unlockedCharacters.Clear();
    public void ChangeUID() { }

    /// <summary>Nobody is told whom a neighbour has met.</summary>
    public WqJSONObject? SerializeToJson(UserDataSerializeType type)
    {
        if (!_userModel.CurrUser) return null;
        var json = WqJSONObject.CreateDict();
        foreach (var (id, character) in _unlockedCharacters)
        {
            var member = WqJSONObject.CreateDict();
            member.Add(SERIALIZE_KEY_FUN_FACTS, SaveWriter.List(character.unlockedFunFacts));
            member.Add(SERIALIZE_KEY_NEW_INFO, character.NewInfoToCheck);
            json.Add(id, member);
        }
        return json;
    }

    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type)
    {
        if (!_userModel.CurrUser) return;
        var (ofTasks, ofEvents, misplaced) = (Take(UPDATE_JSON_TAG), Take(UPDATE_EVENT_JSON_TAG), Take(UPDATE_JSON_CORRECT_DATA));
        if (type == UserDataDeserializeType.ServerOverride) Reset();
        foreach (var (id, member) in json.dict ?? [])
        {
            if (member is not { isDict: true }) continue;
            var character = _unlockedCharacters[id] = new(id) { NewInfoToCheck = member.GetBool(SERIALIZE_KEY_NEW_INFO, false) };
            foreach (var fact in member.Texts(SERIALIZE_KEY_FUN_FACTS)) character.UnlockFunFact(fact, false);
        }
        if (ofTasks) UnlockFromTasks();
        if (ofEvents) UnlockFromEvents();
        if (misplaced && RemoveMisplacedFacts()) UnlockFromTasks();

        bool Take(string mark) => json.dict?.Remove(mark) == true;
    }

    /// <summary>Meets everybody whom finished tasks have brought, without any stir.</summary>
    internal void UnlockFromTasks()
    {
        foreach (var id in _userModel.GetTasks(TaskStatus.Finish))
        {
            var task = TaskConfig.Current.GetItem(id)!;
            UnlockCharactorsWithCheck(false, task.UnLockCharactors);
            UnlockFunFactsWithCheck(false, task.UnlockFunFacts);
        }
    }

    void UnlockFromEvents()
    {
        foreach (var story in EventConfig.Current.Items)
        {
            if (!_userModel.IsAllActive(story.conditions, [])) continue;
            UnlockCharactors(story.unlockCharactors);
            UnlockFunFacts(story.unlockFacts);
        }
    }

    /// <summary>An old version told some facts about the wrong people.</summary>
    bool RemoveMisplacedFacts()
    {
        var removed = 0;
        foreach (var character in _unlockedCharacters.Values)
            removed += character.unlockedFunFacts.RemoveAll(id => CharacterInfoConfig.Current.funfacts.GetValueOrDefault(id) is { } fact && fact.characterId != character.charactorId);
        return removed > 0;
    }

    /// <summary>Somebody whom the player has met.</summary>
    public sealed class CharacterItemModel(string id)
    {
        public string charactorId => id;

        /// <summary>There is something that the player hasn't looked at.</summary>
        public bool NewInfoToCheck { get; set; }

        /// <summary>In the order in which they were learnt.</summary>
        public List<string> unlockedFunFacts { get; } = [];

        public void UnlockFunFact(string fact, bool markNew)
        {
            if (unlockedFunFacts.Contains(fact)) return;
            NewInfoToCheck |= markNew;
            unlockedFunFacts.Add(fact);
        }
    }
}
