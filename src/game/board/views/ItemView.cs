namespace Brisklume;

[Unbuilt("the views of what lies on the board")]
public class ItemView : Component
{
    public virtual void UpdateView() { }
    public virtual void OnHPChange() { }
    public virtual bool ShowCollectAnim(int targetIndex) => false;

    public void ShowAnim(string name, bool loop = false) { }
    public void AddAnim(string name, bool loop = false) { }
    public void FadeOut(float seconds) { }

    /// <summary>What it showed is gone from the board already.</summary>
    public void RemoveAfter(float seconds) { }

    /// <summary>Columns and rows, also between cells.</summary>
    public void PlaceAt(Vector2 cell) { }
}

[Unbuilt("obstacles")]
public sealed class Obstacle : ItemView
{
    public void ShowDisappearAnim() { }
}
