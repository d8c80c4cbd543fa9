namespace Brisklume;

public sealed partial class Tracker
{
    /// <summary>
    /// A row for each event: its name, and what is said of it, in this order. Digits are the values that come with it; "@" names the
    /// level that it belongs to, where that isn't the player's own.
    /// </summary>
    const string Events = """
        pay                 0 1 2.3 4 5 scene 6
        shopFailed          0 1 2 3 4
        install             - 0 1 2
        device_info         - 0 1 2 3 4 5 6
        techLog             0
        changeID            0
        login               lives props recovered 0 - net now
        background          lives props 0 1
        crash_report        0 1 2 3
        syncChoose          0 1 2
        damnit
        play                0
        levelStart          lives props 0 1 2
        levelEnd            @0 lives props 1 2 3.4 5 6.7.8 9
        levelDetail         0 1.2.3.4 5 6
        newguide            0 1 2
        gotEnergy           0 1
        gotCash             0 1 2
        startCutscene       0
        endCutscene         0 1 2 3
        useCash             0 1 2 3
        gotStar             0 1 2
        useStar             0 1 2
        gotItem             0 1 2 3
        useItem             0 moves 1
        questsAppear        0
        questsStart         0 1
        questsFinish        0 1 2 3
        leaveMap            0
        receivedMail        0 1 2
        clickMail
        handleMail          0 1 2 3
        pastMail            0 1
        vuzCompile          0 1 2 3 4 5 =0 6
        Dialog              0 1 2 3
        unlockFurniture     0 1 2 =0
        visitFriends        0 1
        friends             0 1
        invite              1 2
        askGift             0 1 2
        sendGift            0 1 2
        share               1 0
        clickTree           0
        addFriends          0 1
        visitCounts         0 1
        ads                 =Cinema 0 1 - 2 connection
        dailybonus          0 1 2 3
        gotUnlimitedEnergy  0 1
        abDownload          0 1 connection 2 3 4 5 6
        fps                 0 1 2 3 4
        purchaseInit        0 1
        purchaseEvent       0 1 2
        gameServerSignError 0 - 1
        userProfile         - 0 1
        userStatus          0 1
        TrackAddFiveDetail  0 1 2
        TrackDebugASTC      0 1 2
        deleteFriend        0
        pushLocal           0
        loginPush           0 1

        openEaster
        EasterPanel         0 1
        getEasterRewards    =4 =UnlimitEnergy
        getEasterEgg        =1 0
        openIceTruck        0
        IceTruckPanel       1 2 0
        getIceRewards       1 2 0
        openPiggyBank
        piggyBankPanel      0 1
        gotPiggyCoin        0 1
        piggyClick          0 1 2
        openBalloon         0 1 2
        balloonPanel        0 1 2 3 4
        gotBalloonRewards   0 1 2 3
        gotBalloonBomb      0 1 2 3
        balloonKeepPlay     0 1
        openLS              0
        LSPanel             0 1 2
        gotLSRewards        0 1
        openBeachParty      @main
        beachPartyPanel     @main 0
        enterBeachMap       @main 0
        beachPartyInfo      @main 0 1
        gotBeachRewards     @main 0
        howToPlay           @main 0
        beachAttemptsPanel  @0 1
        gotBeachLife        @main 0 1 2
        beachLostPanel      @beach 0
        beachGuide          @beach 0 1
        beachChallenge      @0 1
        openDuck            0
        duckPanel           0 1 2
        getDuckRewards      =4 0
        getDuck             0 1 2
        openToyCar          0 1
        toyCarPanel         0 1 2
        SelectCar           0 1 2 3
        joinSuccess         0 1
        carMainPanel        0 1 2 3
        gotRedPillow        0 1 2
        receiveAwarding     0 1 2
        gotAwarding         0 1 2 3
        gotTeamRewards      0 1
        activityClose       0 1 2
        """;
}
