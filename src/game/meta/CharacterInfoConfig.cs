using WqKit;

namespace Brisklume;

[Unbuilt("what the player learns about the characters")]
public sealed class CharacterInfoConfig
{
    public static CharacterInfoConfig Current { get; private set; } = new();

    public WqJSONObject? CharacterInfo { get; private set; }
    public WqJSONObject? FunFacts { get; private set; }

    public static void Init() => Current = new()
    {
        CharacterInfo = ConfigTable.Read("CharacterInfo", "CharacterInfoConfig::Init"),
        FunFacts = ConfigTable.Read("FunFacts", "CharacterInfoConfig::Init"),
    };
}

[Unbuilt("which facts the player has learnt")]
public sealed class CharacterInfoUserModel : CarriedDataModel
{
    /// <summary>Marks that old saves get when they are brought up to date: what they know must be checked once.</summary>
    public const string UPDATE_JSON_TAG = "updateJson", UPDATE_EVENT_JSON_TAG = "update_event_json_tag",
        UPDATE_JSON_CORRECT_DATA = "update_event_correct_tag";

    public override string GetMainKey() => "characterInfos";
}
