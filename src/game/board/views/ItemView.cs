namespace Brisklume;

[Unbuilt("the views of what lies on the board")]
public class ItemView : Component
{
    public virtual void UpdateView() { }
    public virtual void OnHPChange() { }
    public virtual bool ShowCollectAnim(int targetIndex) => false;

    public void ShowAnim(string name, bool loop = false) { }
    public void AddAnim(string name, bool loop = false) { }
    public void OnClick() { }

    // Two pieces change places, or can't; and a hint that they could. Directions point to the neighbour.
    public void ShowMoveAnim(bool active, Vector2 direction) { }
    public void ShowMoveBackAnim(bool active, Vector2 direction) { }
    public void ShowBorderBlockAnim(Vector2 direction) { }
    public void ShowHintAnim(Vector2 direction) { }
    public void ShowStillAnim() { }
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
