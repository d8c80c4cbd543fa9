/*
 * Tags its object for the escape traversal and, when asked whether it can escape, goes to the map
 * scene.
 */
namespace Brisklume;

[Unbuilt("the makers' editor for levels")]
public sealed class LevelEditor : Component, IEscape
{
    protected override void OnCreate() => Object.Tag = EscapeTraverse.Tag;
    protected override void OnStart() => UIManager.Instance!.CreateUIHierarchy();

    public bool CanEscape()
    {
        GameManager.Instance?.GotoMapScene();
        return true;
    }
}
