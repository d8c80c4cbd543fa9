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
    public override string GetMainKey() => "characterInfos";
}
