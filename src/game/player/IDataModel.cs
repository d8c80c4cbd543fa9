using WqKit;

namespace Brisklume;

/// <summary>Whether a save is written for the device or for the server.</summary>
public enum UserDataSerializeType { Local, ServerFull }

/// <summary>Whether a save is read from the device, or as the server's copy that replaces the local data.</summary>
public enum UserDataDeserializeType { Local, ServerOverride }

public enum DataModelPriority { High, Middle, Low }

/// <summary>A section of the save that another part of the game keeps under a key of its own.</summary>
public interface IDataModel
{
    string GetMainKey();
    DataModelPriority GetPriority();
    void SetUserModel(UserModel user);

    /// <summary>None leaves the section out of the document.</summary>
    WqJSONObject? SerializeToJson(UserDataSerializeType type);
    void DeserializeFromJson(WqJSONObject json, UserDataDeserializeType type);

    /// <summary>Back to a new player's state.</summary>
    void Reset();

    /// <summary>The player's id has changed.</summary>
    void ChangeUID();
}
