namespace Brisklume;

public enum ResourceType { Text, Json, Bin, Texture, Prefab }

/// <summary>Something to be fetched: the name under which it is kept, and where it comes from.</summary>
public sealed record ResourceItem(string name, ResourceType type, string url, bool isEncrypted);
