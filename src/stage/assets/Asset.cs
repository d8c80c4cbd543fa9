namespace Stage;

/// <summary>What is loaded from content, shared by all who use it and never copied: pictures, skeletons, sounds.</summary>
public abstract class Asset
{
    public string Name { get; init; } = "";
    public override string ToString() => $"{GetType().Name} {Name}";
}
