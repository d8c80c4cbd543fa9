using System.Collections;
using WqKit;

namespace Brisklume;

// How the scene opens: what stands around the board comes to life.
public sealed partial class LevelController
{
    const float FairyDelay = 0.1f, FairyTime = 2, TargetsDelay = 0.9f, MovesDelay = 1;

    SceneObject? Decoration(string name) => bgHolder.Alive()?.Find(name);

    /// <summary>A fairy brings the list of what is to be done.</summary>
    IEnumerator FairyEnters()
    {
        yield return Wait.Seconds(FairyDelay);
        if (Decoration("fairyEnter") is not { } fairy) yield break;
        fairy.SetActive(true);
        fairy.ShowSpineAnim("enter1", false);
    }

    /// <summary>At these lessons can point.</summary>
    void OfferToLessons()
    {
        var things = new TutorObj(TUTOR_LEVEL_NAME);
        things.AddObject("moves", topBar.Alive()?.movesPanel.Object);
        things.AddObject("target", topBar.Alive()?.requires[0].Object);
        things.AddObject("propSpoon", bottomBar.Alive()?.GetItem(PropsType.Spoon));
        TutorManager.Instance!.Register(TUTOR_LEVEL_NAME, things);
    }

    /// <summary>The preview makes room for the board.</summary>
    public void OnLevelPreviewMoveOut()
    {
        if (Decoration("fairyEnter") is { } fairy)
        {
            fairy.ShowSpineAnim("enter2", false);
            ObjectPool.PoolDestroy(fairy, FairyTime);
        }
        Decoration("CurtainView")?.ShowSpineAnim("open", false);
        After(TargetsDelay, () => topBar.Alive()?.ShowTargets());
        After(MovesDelay, () => topBar.Alive()?.ShowMoves());
    }
}
