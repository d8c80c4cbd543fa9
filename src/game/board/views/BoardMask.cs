namespace Brisklume;

/// <summary>Confines what is drawn to the part of the board that is seen. Without a board that says which, all shows.</summary>
[Unbuilt("the mask of the board")]
static class BoardMask
{
    public static void Set(SceneObject o, bool masked) { }
}
