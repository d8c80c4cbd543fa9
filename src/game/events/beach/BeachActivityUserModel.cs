namespace Brisklume;

/// <summary>What is saved of the beach party.</summary>
public sealed class BeachActivityUserModel : ActivityUserModel
{
    /// <summary>The castle that is being dug free, from 0, and the levels won for it.</summary>
    public int period, winCount;

    /// <summary>The shovels that are left, and when the last one was spent, in UTC seconds.</summary>
    public int energyLeft = BeachActivityController.MAX_ENERGY_COUNT;
    public long energyRecoverStartTime;

    public bool isBeachSceneOpenCutsceneFinished;

    /// <summary>The castles after whose treasure everybody has talked about it.</summary>
    public int completeCutscenesFinished;

    /// <summary>When the player was last asked to the beach, or there.</summary>
    public long lastAutoShowMainUITime;

    protected override void Members(SavedMembers members)
    {
        base.Members(members);
        members.Is(nameof(period), ref period);
        members.Is(nameof(winCount), ref winCount);
        members.Is(nameof(energyLeft), ref energyLeft, BeachActivityController.MAX_ENERGY_COUNT);
        members.Is(nameof(energyRecoverStartTime), ref energyRecoverStartTime);
        members.Is(nameof(isBeachSceneOpenCutsceneFinished), ref isBeachSceneOpenCutsceneFinished);
        members.Is(nameof(completeCutscenesFinished), ref completeCutscenesFinished);
        members.Is(nameof(lastAutoShowMainUITime), ref lastAutoShowMainUITime);
        (period, winCount, energyLeft) = (Math.Clamp(period, 0, BeachActivityController.PERIOD_AMOUNT - 1), Math.Max(winCount, 0), Math.Clamp(energyLeft, 0, BeachActivityController.MAX_ENERGY_COUNT));
    }
}
