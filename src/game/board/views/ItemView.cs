namespace Brisklume;

[Unbuilt("the views of what lies on the board")]
public class ItemView : Component
{
    public virtual void UpdateView() { }
    public virtual void OnHPChange() { }
    public virtual bool ShowCollectAnim(int targetIndex) => false;

    /// <summary>Columns and rows, also between cells.</summary>
    public void PlaceAt(Vector2 cell) { }
}

[Unbuilt("obstacles")]
public sealed class Obstacle : ItemView;
