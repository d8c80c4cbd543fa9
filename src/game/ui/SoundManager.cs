using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// Plays all music and effects. Every event that has a sound has an operation of its own here, so nobody names clips.
/// Without an instance, or with sounds switched off by the player, all of them do nothing.
/// </summary>
public sealed partial class SoundManager : Component
{
    /// <summary>The same clip starts at most once in this time, however many ask for it.</summary>
    const float MIN_INTERVAL = 0.1f;
    const float fadeInOutTimeMax = 1;

    public static SoundManager? Instance => _instance.Alive();

    public Voice bgMusic, sound;

    /// <summary>Clips of the whole game, and those of the current scene.</summary>
    public AudioClipsHolder? common;
    [Runtime] public AudioClipsHolder? sceneBased;

    static SoundManager? _instance;

    readonly Dictionary<Clip, double> _startTimes = [];
    string? bgMusicName;
    bool fadeInning, fadeOuting;
    float fadeInOutTime;
    Routine? orderBgm;

    static SoundManager() => Runner.Resetting += static () => _instance = null;

    static UserModel? User => GameManager.IsInstantiated ? GameManager.Instance?.User : null;

    /// <summary>Creates the one that there is.</summary>
    public static void InitInstance()
    {
        if (Instance == null) _instance = AssetUtility.InstantiatePrefab("SoundManager")?.Get<SoundManager>();
    }

    protected override void OnCreate()
    {
        common ??= LoadAudioHolder("Common_Sounds");
        Object.Keep();
    }

    protected override void OnStart() => ModelBinder.BindProp(nameof(ModelPropKey.UserMusic), OnMusicChanged);
    protected override void OnDestroy() => ModelBinder.UnbindProp(nameof(ModelPropKey.UserMusic), OnMusicChanged);

    // ---- clips

    AudioClipsHolder? LoadAudioHolder(string name)
    {
        if (AssetUtility.LoadAsset("SoundsVuz/" + name) is not { } template) return null;
        var holder = template.Clone(Object);
        holder.Name = name;
        return holder.Get<AudioClipsHolder>();
    }

    /// <summary>The map and the levels have clips of their own, which change places with the scenes.</summary>
    public static void OnSceneSwitched(SceneType scene)
    {
        var name = scene switch { SceneType.MapScene => "Map_Sounds", SceneType.LevelScene => "Level_Sounds", _ => null };
        if (name == null || Instance is not { } manager || manager.sceneBased.Alive()?.Object.Name == name) return;
        manager.sceneBased.Alive()?.Object.Destroy();
        manager.sceneBased = manager.LoadAudioHolder(name);
    }

    public Clip? GetCatchedAudioClip(string name) => common.Alive()?.TryGetAudioClip(name) ?? sceneBased.Alive()?.TryGetAudioClip(name);

    // ---- effects

    static void Play(string clip, float delay = 0, float volumeScale = 1) => Instance?.PlaySound(clip, delay, volumeScale);

    public void PlaySound(string clip, float delay, float volumeScale) => PlaySound(GetCatchedAudioClip(clip), delay, volumeScale);

    public void PlaySound(Clip? clip, float delay, float volumeScale)
    {
        if (clip == null || User is not { SoundEnabled: true }) return;
        if (delay > 0) Object.RunActions(new WqDelayTime(delay), new WqCallFunc(() => PlaySound(clip, 0, volumeScale)));
        else if (SetStartTime(clip)) sound.PlayOnce(clip, volumeScale);
    }

    /// <summary>An effect from a bundle, by its full path.</summary>
    public static void PlaySoundBundle(string path, float delay, float volumeScale) =>
        Instance?.PlaySound(Assets.Find<Clip>(path), delay, volumeScale);

    public static void PlayAnimStateSoundEffect(string clip) => Play(clip);

    bool SetStartTime(Clip clip)
    {
        if (Clock.Time - _startTimes.GetValueOrDefault(clip) <= MIN_INTERVAL) return false;
        _startTimes[clip] = Clock.Time;
        return true;
    }

    // ---- music

    /// <summary>Plays a piece from its beginning, unless it is playing already. With music switched off it is only remembered.</summary>
    public void PlayBGMusic(string name, bool loop, bool overrideMode)
    {
        if (overrideMode) StopOrderedBgm();
        var starts = !bgMusic.Playing;
        if (name != bgMusicName)
        {
            bgMusic.Clip = LoadMusicClip(name);
            starts = true;
        }
        if (fadeOuting)
        {
            fadeOuting = false;
            fadeInOutTime = 0;
            starts = true;
        }
        bgMusicName = name;
        bgMusic.Loop = loop;
        if (!starts || User is not { MusicEnabled: true }) return;
        bgMusic.Play();
        bgMusic.Volume = 0;
        (fadeInning, fadeInOutTime) = (true, 0);
    }

    public static void StopBGMusic()
    {
        if (Instance is not { fadeOuting: false } manager || !manager.bgMusic.Playing) return;
        (manager.fadeOuting, manager.fadeInOutTime, manager.bgMusic.Volume) = (true, 0, 1);
    }

    public static void ResumeBGMusic()
    {
        if (Instance is { bgMusicName: { } name } manager) manager.PlayBGMusic(name, manager.bgMusic.Loop, true);
    }

    void OnMusicChanged(object? on)
    {
        if (on is true) ResumeBGMusic();
        else StopBGMusic();
    }

    static Clip? LoadMusicClip(string name)
    {
        if (!name.Contains("AbResources")) return Assets.Find<Clip>("Musics/" + name);
        WqDebug.Log("LoadMusicClip: " + name[..name.LastIndexOf('.')]);
        return Assets.Find<Clip>(name);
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
                PlayBGMusic(names[i], false, false);
                // A jingle that is missing has no length to wait for.
                if (bgMusic.Clip is { Length: > 0 } clip) yield return Wait.Seconds(clip.Length);
            }
            PlayBGMusic(names[^1], true, false);
        }
    }

    public void StopOrderedBgm()
    {
        orderBgm?.Stop();
        orderBgm = null;
    }
}
