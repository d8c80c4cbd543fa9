using WqKit;

namespace Brisklume;

static class DataModels
{
    /// <summary>The sections of the save, in the order in which they are made.</summary>
    public static void Register() => ReflectionType.Register<IDataModel>(
        typeof(ActivityUserDataModel), typeof(CharacterInfoUserModel), typeof(DailyPassLevelCountUserModel), typeof(WishingTreeModel));
}
