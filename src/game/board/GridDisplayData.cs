namespace Brisklume;

/// <summary>Depths, layers and orders in which a board and what flies over it are drawn.</summary>
public static class GridDisplayData
{
    public const float GRID_MASK_Z = 0, CAMERA_DISTANCE = -50, UI_DISTANCE = -45, MOUSE_MOVE_Z_OFFSET = -0.01f;

    public const string AboveGrid_SortingLayer = "AboveGrid", Default_SortingLayer = "Default", Grid_SortingLayer = "Grid";

    public const int sortingOrder_BrickEliminate = 1, sortingOrder_OverBricks = 2, SortingOrder_Element_Default = 0,
        SortingOrder_Flying_Element_For_Train_Ticket = -20, SortingOrder_Flying_Element_For_Lawnmower = -30,
        SortingOrder_Flying_Key_For_Door = -40, SortingOrder_Flying_Element_For_Purple_Box = -60, SortingOrder_Shuffle = 20;
}

/// <summary>Depths of things that lie on a board, apart from those of their holders.</summary>
public static class ITEM_Z
{
    /// <summary>Of a mouse that a conveyor belt has carried on.</summary>
    public const float mice_z = -0.1f;
}
