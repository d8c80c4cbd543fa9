namespace Brisklume;

/// <summary>It counts the ducklings that are back.</summary>
public sealed class FindDucksActivityEntry : MapFindsEntry
{
    protected override int Found => Events.GetUserModel<FindDucksActivityUserModel>(type)?.DucksInNest ?? 0;
}
