using WqKit;

namespace Brisklume;

// What the player clicks on.
public sealed partial class MapManager
{
    /// <summary>Seconds within which clicks on the same thing count as a row.</summary>
    const float ClickTime = 3;

    string _clickObjectId = "";
    int _clickObjectCount;
    double _clickObjectUntil;

    public void ClickObject(string id)
    {
        if (IsPause || CutsceneManager.Current?.Has(CutsceneStartType.Block) == true) return;
        EventManager.ExecuteEvent(MAP_OBJECT_ON_CLICK, id);
        if (id != _clickObjectId || Clock.Time > _clickObjectUntil) (_clickObjectId, _clickObjectCount, _clickObjectUntil) = (id, 0, Clock.Time + ClickTime);
        _clickObjectCount++;
        if (User is not { } user || user.CurrentMap == MapType.BeachParty) return;
        if (Answer(id, ClickFeedbackConfig.Current.GetItems(id, _clickObjectCount, user)) is { } answer)
            CutsceneManager.Current?.Play(answer.RandomCutsceneId(), CutsceneStartType.Feedback, trackable: false);
    }

    /// <summary>People answer to what they are about: first comes an answer to that, and then one that interrupts them.</summary>
    ClickFeedbackItem? Answer(string id, List<ClickFeedbackItem> items) => GetMapCharactorObject(id) is not { } who ? items.FirstOrDefault()
        : items.Find(item => !item.mutex && who.IsAnim(item.actions)) ?? items.FindLast(item => item.mutex && !who.IsAnim(item.actions));
}
