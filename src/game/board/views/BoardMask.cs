namespace Brisklume;

/// <summary>Confines what is drawn to the part of the board that is seen. Without a board that says which, all shows.</summary>
static class BoardMask
{
    public static void Set(SceneObject o, bool masked)
    {
        if (LevelController.current.Alive()?.gridMask.Alive() is not { } mask) return;
        if (masked) mask.MaskObject(o);
        else mask.UnmaskObject(o);
    }
}
