namespace Brisklume;

// Views of what lies on the board.
public static partial class AssetUtility
{
    /// <param name="masked">Hidden where the board ends.</param>
    [Unbuilt("the views of pieces")]
    public static Element CreateElement(ElementModel model, bool masked = false) => new SceneObject(model.name).Add<Element>();
}
