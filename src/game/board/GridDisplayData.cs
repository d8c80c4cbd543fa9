namespace Brisklume;

/// <summary>Where on a board that is drawn which flies over it.</summary>
public static class GridDisplayData
{
    public const string AboveGrid_SortingLayer = "AboveGrid";

    public const int SortingOrder_Flying_Key_For_Door = -40, SortingOrder_Flying_Element_For_Purple_Box = -60;
}
