using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>The button of an event in which something small is found. Each flies to it, and is counted there: five bring a gift.</summary>
public abstract class MapFindsEntry : ActivityEntry
{
    public const int Full = 5;

    const float FlightTime = 1, CountTime = 0.7f, GiftTime = 1.1f;

    public Text count;
    public Image filling;

    /// <summary>Shows for a moment when all five are there.</summary>
    public SceneObject gift;

    int _curDisplayCount, _toCount, _inFlight;
    Routine? _counting;

    /// <summary>How many count for the next gift.</summary>
    protected abstract int Found { get; }

    public override void UpdateView()
    {
        base.UpdateView();
        if (!isPlayingAnim) SetDisplayCount(Found);
    }

    protected override void OnDisable()
    {
        (_toCount, _counting) = (0, null);
        gift.SetActive(false);
        base.OnDisable();
    }

    void SetDisplayCount(int found) => (_curDisplayCount, count.Content, filling.Fill) = (found, $"{found}/{Full}", (float)found / Full);

    /// <summary>What was found comes from a place of the screen. Without a way here it has arrived already.</summary>
    public static void Fetch(ActivityType type, string template, string skin, string curve, Vector2 from, Action arrived)
    {
        if (Of(type) is not MapFindsEntry { state: State.Showing, Object.Active: true } entry || UIManager.Instance?.GetHolderByType(UIHolderType.Effect) is not { } layer
            || (layer.GetInParents<Canvas>()?.SeenBy ?? Camera.Main) is not { } eye || AssetUtility.InstantiatePrefab(template) is not { } found)
        {
            arrived();
            return;
        }
        entry._inFlight++;
        entry.isPlayingAnim = true;
        found.SetParent(layer, keepWorld: false);
        found.LocalPosition = new(eye.ToLocal(layer, from), 0);
        var looks = found.Get<Skeleton>()!;
        looks.Skin = skin;
        // The row unfolds first.
        looks.After(CountTime / 2, () => MiscUtils.FlyTo(found, entry.Object.Position, curve, FlightTime, () =>
        {
            found.Destroy();
            if (entry.Alive() == null) return;
            entry._inFlight--;
            arrived();
            entry.Settle();
        }));
    }

    /// <summary>One more, before the player's eyes.</summary>
    public void AddOne()
    {
        if (state != State.Showing || !Object.Active) return;
        _toCount++;
        isPlayingAnim = true;
        _counting ??= StartRoutine(Count());
    }

    IEnumerator Count()
    {
        for (; _toCount > 0; _toCount--)
        {
            yield return Wait.Seconds(CountTime / 2);
            SetDisplayCount(_curDisplayCount % Full + 1);
            Breathe();
            SoundManager.MapLevelButtonOn();
            yield return Wait.Seconds(CountTime);
            if (_curDisplayCount < Full) continue;
            gift.SetActive(true);
            gift.LocalScale = new(0.2f);
            gift.RunAction(new WqEaseBackOut(new WqScaleTo(0.35f, 1)));
            yield return Wait.Seconds(GiftTime);
            gift.SetActive(false);
            SetDisplayCount(0);
        }
        _counting = null;
        Settle();
    }

    void Settle()
    {
        if (_toCount > 0 || _inFlight > 0) return;
        isPlayingAnim = false;
        SetDisplayCount(Found);
    }
}
