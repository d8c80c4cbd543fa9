using WqKit;

namespace Brisklume;

/// <summary>A part of the save whose rules are still to come: what was read is written back.</summary>
public abstract class CarriedSection
{
    protected WqJSONObject? Json { get; set; }

    public virtual void Reset() => Json = null;
    public WqJSONObject? SerializeToJson() => Json;
    public void DeserializeFromJson(WqJSONObject? json) => Json = json;
}

/// <summary>The same for a section that registers itself.</summary>
public abstract class CarriedDataModel : CarriedSection, IDataModel
{
    public abstract string GetMainKey();
    public virtual DataModelPriority GetPriority() => DataModelPriority.Low;
    public void SetUserModel(UserModel user) { }
    public WqJSONObject? SerializeToJson(UserDataSerializeType type) => Json;
    public void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type) => Json = json;
    public void ChangeUID() { }
}
