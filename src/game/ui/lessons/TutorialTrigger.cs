namespace Brisklume;

/// <summary>What can begin a lesson of the map, or end it for good.</summary>
public enum TutorialManagerTiggerEventType
{
    None, VuzEnvControllerInitFinish, UIViewShowDone, TutorialFinishd, CutsceneFinished, TutorialStart, VuzEvnControllerUpdated, UIViewShowStart, MapChangeFinished,
    /// <summary>The looks of a thing can be chosen, and how the player came there.</summary>
    SkinChoice,
    /// <summary>The player takes a look home from a visit.</summary>
    SkinFound,
}

/// <summary>Begins a lesson when something happens, if all conditions beside it hold and the player hasn't had it.</summary>
public sealed class TutorialTrigger : Component
{
    public TutorialManagerTiggerEventType eventType;

    /// <summary>Which box, scene, lesson or status of the map it is about.</summary>
    public string stringParam = "";

    public string triggerTutorialName = "";

    /// <summary>What the player does who knows it already: then he has had the lesson, whether it was shown or not.</summary>
    public TutorialManagerTiggerEventType completeEventType;
    public string completeStringParam = "";

    /// <summary>The lesson's number in the save.</summary>
    public int id;

    public bool IsCompletedBy(TutorialManagerTiggerEventType type, string param) => type == completeEventType && param == completeStringParam;

    public bool CanTrigger(UserModel user) => !user.IsCompletedTutorialId(id) && Object.Components.OfType<UserModelCondition>().All(condition => condition.IsSatisfy(user));
}
