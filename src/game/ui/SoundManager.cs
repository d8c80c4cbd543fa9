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

    public static SoundManager? Instance => _instance.Alive();

    public Voice bgMusic, sound;

    /// <summary>Clips of the whole game, and those of the current scene.</summary>
    public AudioClipsHolder? common;
    [Runtime] public AudioClipsHolder? sceneBased;

    static SoundManager? _instance;

    readonly Dictionary<Clip, double> _startTimes = [];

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
        Control.Used += OnUsed;
    }

    protected override void OnStart() => ModelBinder.BindProp(nameof(ModelPropKey.UserMusic), OnMusicChanged);

    protected override void OnDestroy()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserMusic), OnMusicChanged);
        Control.Used -= OnUsed;
    }

    /// <summary>Whatever the player clicks is heard, wherever it is.</summary>
    static void OnUsed(Control control)
    {
        if (control is Toggle) ToggleButtonOn();
        else ButtonOn();
    }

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

    static void Play(string clip, float delay = 0, float volumeScale = 1) => Instance?.PlaySound(clip, delay, volumeScale);

    public void PlaySound(string clip, float delay, float volumeScale) => PlaySound(GetCatchedAudioClip(clip), delay, volumeScale);

    public void PlaySound(Clip? clip, float delay, float volumeScale)
    {
        // Whoever sees a film hears nothing else.
        if (clip == null || Cinema.Current is { IsRunning: true } || User is not { SoundEnabled: true }) return;
        if (delay > 0) Object.RunActions(new WqDelayTime(delay), new WqCallFunc(() => PlaySound(clip, 0, volumeScale)));
        else if (SetStartTime(clip)) sound.PlayOnce(clip, volumeScale);
    }

    /// <summary>An effect from a bundle, by its full path.</summary>
    public static void PlaySoundBundle(string path, float delay, float volumeScale) =>
        Instance?.PlaySound(AssetBundleManager.Instance?.LoadAsset<Clip>(path), delay, volumeScale);

    public static void PlayAnimStateSoundEffect(string clip) => Play(clip);

    bool SetStartTime(Clip clip)
    {
        if (Clock.Time - _startTimes.GetValueOrDefault(clip) <= MIN_INTERVAL) return false;
        _startTimes[clip] = Clock.Time;
        return true;
    }
}
