namespace Brisklume;

/// <summary>The order in which boxes that are due at the start may show.</summary>
public enum IOrderActionType
{
    Start = -1, UserData, Purchase, FacebookConnectAward, VersionUpdateMail, TaskUpdatePanel, UnlockProp, DeepLinkAward,
    EvaluationBox, BonusLevel, Activity, Promotion, BuildingCutscne, DailyBonus, End,
}

/// <summary>A box that may be due when the player arrives.</summary>
public interface IOrderAction
{
    IOrderActionType CurrOrderActionType { get; }

    /// <summary>Tries to show it; true ends this frame's pass over the queue.</summary>
    bool Execute();
}

/// <summary>Lets at most one of the boxes that are due show in a frame.</summary>
public static class OrderActionManager
{
    static readonly IOrderAction?[] Actions = new IOrderAction?[(int)IOrderActionType.End + 1];

    static OrderActionManager() => Runner.Resetting += ClearActions;

    /// <summary>Most boxes wait until the player has nothing else to do on the map.</summary>
    public static bool IsMapFree => GameManager.Instance is not { isMapScene: true } || VuzEnvController.current.Alive() is { Status: VuzEnvStatus.Normal };

    /// <summary>Takes the place of an earlier entry of its type.</summary>
    public static void RegisterAction(IOrderAction? action)
    {
        if (action != null) Actions[(int)action.CurrOrderActionType + 1] = action;
    }

    public static void UnRegisterAction(IOrderAction? action)
    {
        if (HasRegister(action)) Actions[(int)action!.CurrOrderActionType + 1] = null;
    }

    public static bool HasRegister(IOrderAction? action) => action != null && ReferenceEquals(GetRegisterAction(action.CurrOrderActionType), action);

    public static IOrderAction? GetRegisterAction(IOrderActionType type) => GetRegisterAction((int)type);

    public static IOrderAction? GetRegisterAction(int type) => type >= -1 && type < Actions.Length - 1 ? Actions[type + 1] : null;

    public static void ClearActions() => Array.Clear(Actions);

    public static void ExecuteActions()
    {
        for (var type = (int)IOrderActionType.Start; type < (int)IOrderActionType.End; type++)
            if (GetRegisterAction(type)?.Execute() == true) return;
    }
}
