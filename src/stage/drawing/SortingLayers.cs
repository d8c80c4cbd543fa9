namespace Stage;

/// <summary>The named layers of drawing, lowest first. Layer decides before order, order before distance from the camera.</summary>
public static class SortingLayers
{
    static readonly List<string> Names = ["Grid", "Default", "AboveGrid", "UI", "Tutor", "UILoading"];

    public static readonly int Default = Index("Default");

    /// <summary>The layer's place; an unknown name is logged and answers the default layer.</summary>
    public static int Index(string name)
    {
        var index = Names.IndexOf(name);
        if (index >= 0) return index;
        Log.Warn($"No sorting layer is called '{name}'.");
        return Names.IndexOf("Default");
    }

    public static string Name(int index) => Names[index];
}
