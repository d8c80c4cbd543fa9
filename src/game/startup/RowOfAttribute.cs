namespace Brisklume;

/// <summary>On a name, or several, by which the code knows rows of a table. The build looks for them there: a misspelled one would only keep something from ever happening.</summary>
/// <param name="table">Whose rows are named like this, or have it as their "id".</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RowOfAttribute(string table) : Attribute
{
    public string Table { get; } = table;
}
