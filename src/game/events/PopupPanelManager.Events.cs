namespace Brisklume;

public sealed partial class PopupPanelManager
{
    public void ShowEasterDayMapEnegyUI() => Show("EasterDayActivityMapEnegyUI");
    public void HideEasterDayMapEnegyUI(PopupPanel box) => Hide(box, "EasterDayActivityMapEnegyUI");
    public void ShowBalloomPromptAddFive() => Show("BalloonCollectPromptAddFive");
    public void HideBalloomPromptAddFive(PopupPanel box) => Hide(box, "BalloonCollectPromptAddFive");
    public void ShowLuckyStreakPomptAddFive() => Show("LuckyStreakPomptAddFive");
    public void HideLuckyStreakPomptAddFive(PopupPanel box) => Hide(box, "LuckyStreakPomptAddFive");
    public void ShowBeachActivityBuyEnergyUI() => Show("BeachActivityBuyEnergyUI");
    public void HideBeachActivityBuyEnergyUI(PopupPanel box) => Hide(box, "BeachActivityBuyEnergyUI");
    public void ShowBeachActivityIntroUI() => Show("BeachActivityIntroUI");
    public void HideBeachActivityIntroUI(PopupPanel box) => Hide(box, "BeachActivityIntroUI");
    public void ShowBeachActivityMainUI() => Show("BeachActivityMainUI");
    public void HideBeachActivityMainUI(PopupPanel box) => Hide(box, "BeachActivityMainUI");
    public void ShowBeachActivityStatusUI() => Show("BeachActivityStatusUI");
    public void HideBeachActivityStatusUI(PopupPanel box) => Hide(box, "BeachActivityStatusUI");
    public void ShowFindDucksActivityMapEnegyUI() => Show("FindDucksActivityMapEnergyUI");
    public void HideFindDucksActivityMapEnegyUI(PopupPanel box) => Hide(box, "FindDucksActivityMapEnergyUI");
    public void ShowToyCarRacingActivityMainUI() => Show("ToyCarRacingActivityMainUI");
    public void HideToyCarRacingActivityMainUI(PopupPanel box) => Hide(box, "ToyCarRacingActivityMainUI");
    public void ShowToyCarRacingActivitySelectTeamUI() => Show("ToyCarRacingActivitySelectTeamUI");
    public void HideToyCarRacingActivitySelectTeamUI(PopupPanel box) => Hide(box, "ToyCarRacingActivitySelectTeamUI");
    public void ShowToyCarRacingActivityStartRaceUI() => Show("ToyCarRacingActivityStartRaceUI");
    public void HideToyCarRacingActivityStartRaceUI(PopupPanel box) => Hide(box, "ToyCarRacingActivityStartRaceUI");
    public void ShowToyCarRacingLevelQuitConfirm() => Show("ToyCarRacingLevelQuitConfirm");
    public void HideToyCarRacingLevelQuitConfirm(PopupPanel box) => Hide(box, "ToyCarRacingLevelQuitConfirm");
    public void ShowEasterDayActivityMainUI(bool automatic) => Show("EasterDayActivityMainUI", automatic);
    public void HideEasterDayActivityMainUI(PopupPanel box) => Hide(box, "EasterDayActivityMainUI");
    public void ShowFoodTruckActivityMainUI(bool automatic) => Show("FoodTruckActivityMainUI", automatic);
    public void HideFoodTruckActivityMainUI(PopupPanel box) => Hide(box, "FoodTruckActivityMainUI");
    public void ShowSaveMoneyActivityBox(bool automatic) => Show("SaveMoneyActivityBox", automatic);
    public void HideSaveMoneyActivityBox(PopupPanel box) => Hide(box, "SaveMoneyActivityBox");
    public void ShowBalloonActivityMainUI(bool automatic) => Show("BalloonActivityMainUI", automatic);
    public void HideBalloonActivityMainUI(PopupPanel box) => Hide(box, "BalloonActivityMainUI");
    public void ShowFindDucksActivityMainUI(bool automatic) => Show("FindDucksActivityMainUI", automatic);
    public void HideFindDucksActivityMainUI(PopupPanel box) => Hide(box, "FindDucksActivityMainUI");
    public void ShowToyCarRacingActivityIntroUI(bool automatic) => Show("ToyCarRacingActivityIntroUI", automatic);
    public void HideToyCarRacingActivityIntroUI(PopupPanel box) => Hide(box, "ToyCarRacingActivityIntroUI");
    public void ShowLuckyStreakActivityMainUI(string source) => Show("LuckyStreakActivityMainUI", source);
    public void HideLuckyStreakActivityMainUI(PopupPanel box) => Hide(box, "LuckyStreakActivityMainUI");
    public void HideSummerPromptQuitLevel(PopupPanel box) => Hide(box, "SummerPromptQuitLevel");

    /// <summary>Asks before a level of the beach party is left; leaving may count as losing it.</summary>
    public void ShowSummerPromptQuitLevel(bool quitLevelFail)
    {
        SummerPromptQuitLevel.quitLevelFail = quitLevelFail;
        Show("SummerPromptQuitLevel");
    }
}
