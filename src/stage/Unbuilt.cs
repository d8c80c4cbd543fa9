namespace Stage;

/// <summary>Marks what stands in for something that is still to be built, and says what that is. Searching for it lists all that is owed.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class UnbuiltAttribute(string missing) : Attribute
{
    public string Missing => missing;
}
