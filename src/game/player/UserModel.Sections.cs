/*
 * Makes, keeps and drives the parts of the save that implement IDataModel. Init fills one list per
 * player model, and resetting, saving, loading and a change of id walk that list in its order.
 * Create resets a new model before loading it, so the list is filled by the time sections are
 * read.
 */
using WqKit;

namespace Brisklume;

/// <summary>The sections that other parts of the game keep in the save by themselves.</summary>
public sealed partial class UserModel
{
    readonly List<IDataModel> _dataModels = [];

    static UserModel() => ReflectionType.Register<IDataModel>(
        typeof(ActivityUserDataModel), typeof(CharacterInfoUserModel), typeof(DailyPassLevelCountUserModel), typeof(WishingTreeModel));

    /// <summary>Makes them once, those with the highest priority first.</summary>
    public void Init()
    {
        if (_dataModels.Count > 0) return;
        var sections = ReflectionUtils.GetTypesByInterface(typeof(IDataModel)).Select(type => (IDataModel)Activator.CreateInstance(type)!);
        // The sort is ascending, so the lowest number comes first. The list is complete before a
        // section gets its model, so a section may already look up another from there.
        _dataModels.AddRange(sections.OrderBy(section => section.GetPriority()));
        foreach (var section in _dataModels) section.SetUserModel(this);
    }

    public T? GetDataModel<T>() where T : class, IDataModel => (T?)GetDataModel(typeof(T));

    public IDataModel? GetDataModel(Type type)
    {
        Init();
        // The exact type must match: asking for a base class or an interface gives null.
        return _dataModels.Find(section => section.GetType() == type);
    }

    public void ResetDataModels()
    {
        Init();
        foreach (var section in _dataModels) section.Reset();
    }

    public void ChangeDataModelsUID()
    {
        foreach (var section in _dataModels) section.ChangeUID();
    }

    /// <summary>One whose key is taken already is left out.</summary>
    void SerializeDataModels(SaveWriter save, UserDataSerializeType type)
    {
        foreach (var section in _dataModels)
        {
            var key = section.GetMainKey();
            if (save.Json.dict!.ContainsKey(key)) WqDebug.LogError($"jxt [UserModel] The {key} key already exist.");
            else save.Section(key, () => section.SerializeToJson(type));
        }
    }

    void DeserializeDataModels(SaveReader save, UserDataDeserializeType type)
    {
        foreach (var section in _dataModels) save.Section(section.GetMainKey(), json => section.DeserializeFromJson(json, type));
    }
}
