using System.Collections;

namespace Brisklume;

// No moves are left, or a clock has run out: the player is offered more.
public sealed partial class LevelController
{
    const float OfferDelay = 0.5f, ClockOverTime = 1;

    void OnLevelFail()
    {
        PlayStep = LevelPlayStep.Ended;
        levelLog.failedCount++;
        TellLevelEnd(won: false);
        if (gridsHolder == null) LevelEndWithFailure();
        else After(OfferDelay, static () => PopupPanelManager.Current!.ShowAdd5Box(true));
    }

    /// <summary>The player has taken the offer.</summary>
    public void OnConfirmAddFive(AddMovesData offer)
    {
        levelLog.addFiveStep++;
        level!.moves += offer.AddMove;
        TellOfMoves(offer.AddMove, TrackAddFiveDetailActionType.Buy);
        LevelFailState = LevelFailReason.None;
    }

    /// <summary>What becomes of moves that were bought: their number has just changed by so many.</summary>
    internal void TellOfMoves(int change, TrackAddFiveDetailActionType how)
    {
        if (levelLog.addFiveStep > 0) Tracker.Track("TrackAddFiveDetail", how, level!.moves - change, level.moves);
    }

    /// <summary>The offer is closed: play goes on if it was taken.</summary>
    public void OnAddFiveLevelHide(AddMovesData? offer)
    {
        if (level!.moves <= 0 || offer == null || LevelFailState != LevelFailReason.None)
        {
            LevelEndWithFailure();
            StartRoutine(LeaveFailedLevel(LevelFailState == LevelFailReason.ClockTimeUp ? ClockOverTime : 0));
            return;
        }
        PlayOn(offer.AddMove);
        GiveAddFiveAwards(offer.AddBoosters);
        AddElementFromBufferToBoard();
        if (Engine.isStable) StartGuideActions();
    }

    /// <summary>So many moves have been added.</summary>
    internal void PlayOn(int moves)
    {
        (PlayStep, LevelFailState) = (LevelPlayStep.Playing, LevelFailReason.None);
        GamePlayTracker.Instance.TrackMoves(moves);
        Engine.TryTriggerClockCountUp(moves);
    }

    void GiveAddFiveAwards(IEnumerable<SystemAwardItem> items)
    {
        foreach (var item in items)
        {
            if (item is { type: SysteItemType.Prop, subType: PropsType.Spoon }) GameManager.Instance?.User?.GetAward(item, TrackGotSource.AddMoves);
            if (item is not { type: SysteItemType.StartProp, subType: StartPropType type }) continue;
            for (var i = 0; i < item.num; i++)
                foreach (var bomb in BombsOf(type)) AddElementToBuffer(bomb);
        }
    }

    /// <summary>The level is lost.</summary>
    void LevelEndWithFailure()
    {
        if (GameManager.Instance is { } game) game.GameResult = GameResult.Fail;
        GamePlayTracker.Instance.UploadGamePlayTrack(GameResult.Fail);
        LevelSuccOrFail(LevelLogResult.Failed);
        Ended.Tell(false);
    }

    /// <summary>Every fourth time the player is offered a booster before the next try.</summary>
    IEnumerator LeaveFailedLevel(float delay)
    {
        if (delay > 0)
            foreach (var cell in new ActiveCellWalk(level!.currGrid))
                if (cell.element is { type: ElementType.Clock, subType: <= 0 } clock) currGridView?.GetElement(clock)?.ShowAnim("Over_over");
        yield return Wait.Seconds(delay);
        if (Status is { IsMainOrBonusLevel: true, PlayCount: var plays } && plays % 4 == 0 && GameManager.Instance?.User is { EnergyStatus.Energy: >= 1, CurrMaxLevel: var won } && RandomOffer(won) is { } offer)
            PopupPanelManager.Current!.ShowMorePropBuyBox(offer, PopupPanelWayType.Normal);
        else EndLevelThenShowStartBox();
    }

    /// <summary>A booster to begin the next try with, or the mallet. Nobody pays for one that he can't use yet.</summary>
    static PropBuyInfo? RandomOffer(int won)
    {
        StartPropType[] open = [.. LevelStart.StartPropTypeList.Where(type => PropConfig.Current.IsPropUnlock(type, won))];
        if (open.Length > 0 && Rng.Value < 0.5f) return new((int)open[Rng.Range(0, open.Length)], (int)SysteItemType.StartProp);
        return PropConfig.Current.IsPropUnlock(PropsType.Spoon, won) ? new((int)PropsType.Spoon, (int)SysteItemType.Prop) : null;
    }

    public void OnMorePropBuyBoxHide() => EndLevelThenShowStartBox();

    /// <summary>The player may try again at once.</summary>
    void EndLevelThenShowStartBox()
    {
        if (gridsHolder == null) return;
        SoundManager.PlayLevelFailBGM();
        // At the beach not without a shovel.
        if (Status is { IsBeachActivityLevel: true } && BeachActivityController.Current is not { CanPlay: true }) GameManager.Instance!.GotoMapScene();
        else PopupPanelManager.Current!.ShowStartBox(levelId, PopupPanelWayType.Normal, ShowStartBoxReason.fromCurrentFailedLevel);
    }
}
