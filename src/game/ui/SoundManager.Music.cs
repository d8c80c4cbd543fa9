using System.Collections;
using WqKit;

namespace Brisklume;

public sealed partial class SoundManager
{
    /// <summary>Seconds in which music comes and goes.</summary>
    const float fadeInOutTimeMax = 1;
    const string MapMusic = "BGM_map";

    /// <summary>Levels with odd numbers have the first piece, those with even numbers the second.</summary>
    readonly string[] levelBgMusics =
        ["Pellwick Brannock Gameplay Loopable Ver 2 Mastered", "Assets/Art/AbResources/Musics/Pellwick_BGM_3_Ver_4.wav"];

    string _currLevelBgMusic = "";
    string? bgMusicName;
    bool fadeInning, fadeOuting;
    float fadeInOutTime;
    Routine? orderBgm;

    /// <summary>The jingle that is playing and all that is due after it; none once the last piece plays.</summary>
    string[]? _ordered;

    /// <summary>Plays a piece from its beginning, unless it is playing already. With music switched off it is only remembered.</summary>
    public void PlayBGMusic(string name, bool loop, bool overrideMode)
    {
        if (overrideMode) StopOrderedBgm();
        var starts = !bgMusic.Playing || fadeOuting || name != bgMusicName;
        if (name != bgMusicName) bgMusic.Clip = LoadMusicClip(name);
        bgMusicName = name;
        bgMusic.Loop = loop;

        // Music that fades out because it was switched off goes on doing so.
        if (!starts || User is not { MusicEnabled: true }) return;
        bgMusic.Volume = 0;
        bgMusic.Play();
        (fadeOuting, fadeInning, fadeInOutTime) = (false, true, 0);
    }

    /// <summary>Fades it out. What was due after a jingle waits until the music resumes.</summary>
    public static void StopBGMusic()
    {
        if (Instance is not { } manager) return;
        manager.orderBgm?.Stop();
        if (manager.fadeOuting || !manager.bgMusic.Playing) return;
        (manager.fadeOuting, manager.fadeInOutTime, manager.bgMusic.Volume) = (true, 0, 1);
    }

    public static void ResumeBGMusic()
    {
        if (Instance is not { bgMusicName: { } name } manager) return;
        if (manager._ordered is { } due) manager.PlayOrderedBgm(due);
        else manager.PlayBGMusic(name, manager.bgMusic.Loop, true);
    }

    void OnMusicChanged(object? on)
    {
        if (on is true) ResumeBGMusic();
        else StopBGMusic();
    }

    static Clip? LoadMusicClip(string name)
    {
        if (!name.Contains("AbResources")) return Assets.Find<Clip>("Musics/" + name);
        WqDebug.Log("LoadMusicClip: " + Assets.WithoutExtension(name));
        return AssetBundleManager.Instance?.LoadAsset<Clip>(name);
    }

    public void SetBGVol(float volume)
    {
        if (bgMusic != null) bgMusic.Volume = volume;
    }

    public float GetBGVol() => bgMusic.Alive()?.Volume ?? 0;

    protected override void OnUpdate()
    {
        if (!fadeOuting && !fadeInning) return;
        fadeInOutTime += Clock.Delta;
        var done = fadeInOutTime >= fadeInOutTimeMax;
        var share = done ? 1 : fadeInOutTime / fadeInOutTimeMax;
        if (fadeOuting)
        {
            fadeInning = false;
            bgMusic.Volume = 1 - share;
            if (!done) return;
            bgMusic.Stop();
            fadeOuting = false;
        }
        else
        {
            bgMusic.Volume = share;
            fadeInning = !done;
        }
    }

    /// <summary>Plays jingles one after the other, and the last piece for ever.</summary>
    public void PlayOrderedBgm(params string[] names)
    {
        StopOrderedBgm();
        orderBgm = StartRoutine(Order());

        IEnumerator Order()
        {
            for (var i = 0; i + 1 < names.Length; i++)
            {
                _ordered = names[i..];
                PlayBGMusic(names[i], false, false);
                // A jingle that is missing has no length to wait for.
                if (bgMusic.Clip is { Length: > 0 } clip) yield return Wait.Seconds(clip.Length);
            }
            _ordered = null;
            PlayBGMusic(names[^1], true, false);
        }
    }

    public void StopOrderedBgm()
    {
        orderBgm?.Stop();
        (orderBgm, _ordered) = (null, null);
    }

    public string CurLevelBgMusic
    {
        get
        {
            var level = GameManager.IsInstantiated ? GameManager.Instance!.currLevel : 0;
            if (level <= 0 || level % 2 != 0 || !AssetBundleManager.IsInstantiated) return levelBgMusics[0];
            return levelBgMusics[AssetBundleManager.Instance!.HasMissingAssets(false, levelBgMusics[1]) ? 0 : 1];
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
