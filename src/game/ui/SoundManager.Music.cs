using WqKit;

namespace Brisklume;

public sealed partial class SoundManager
{
    const string MapMusic = "BGM_map";

    /// <summary>Levels with odd numbers have the first piece, those with even numbers the second.</summary>
    readonly string[] levelBgMusics =
        ["Pellwick Brannock Gameplay Loopable Ver 2 Mastered", "Assets/Art/AbResources/Musics/Pellwick_BGM_3_Ver_4.wav"];

    string _currLevelBgMusic = "";

    public string CurLevelBgMusic
    {
        get
        {
            var level = GameManager.Instance?.currLevel ?? 0;
            if (level <= 0 || level % 2 != 0) return levelBgMusics[0];
            var missing = AssetBundleManager.Instance?.HasMissingAssets(false, [levelBgMusics[1]]) ?? true;
            return levelBgMusics[missing ? 0 : 1];
        }
    }

    public static void PlayOpeningMelody() => Instance?.PlayOrderedBgm("Opening Melody Ver 1", "Nature_Ambience");

    public static void PlayMapBGM(MapType map)
    {
        switch (map)
        {
            case MapType.BeachParty: PlaySocialBGM(); break;
            case MapType.Island:
                Instance?.PlayBGMusic("Assets/Art/AbResources/VuzEnv/Default/IslandDefault/Music/Tropical_BGM_Ver_6_Loopable.wav", true, true);
                break;
            default: Instance?.PlayBGMusic(MapMusic, true, true); break;
        }
    }

    public static void PlaySocialBGM() => Instance?.PlayBGMusic("Pellwick_Brannock_Social_Loop", true, true);

    public static void PlayLevelStartMelody()
    {
        if (Instance is not { } manager) return;
        manager._currLevelBgMusic = manager.CurLevelBgMusic;
        manager.PlayOrderedBgm("Victory Loop Begin Ver 1", manager._currLevelBgMusic);
    }

    public static void PlayLevelContinue() => Instance?.PlayOrderedBgm("Extra Moves Ver 1", Instance._currLevelBgMusic);
    public static void PlayPurchaseCoins() => Instance?.PlayOrderedBgm("Purchase_Coins", MapMusic);
    public static void PlayPurchaseCoinsInLevel() => Instance?.PlayOrderedBgm("Purchase_Coins", Instance._currLevelBgMusic);
    public static void PlayJammingTimeBGM() => Instance?.PlayOrderedBgm("Level_Start_Melody", "Victory Loop Ver 1");
    public static void PlayLevelWinBGM() => Instance?.PlayBGMusic("Victory Loop End Ver 1", false, true);
    public static void PlayLevelFailBGM() => Instance?.PlayBGMusic("Defeat", false, true);
    public static void PlayAdd5MovesBGM() => Instance?.PlayBGMusic("Out_Of_Moves", false, true);
}
