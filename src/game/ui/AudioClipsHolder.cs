namespace Brisklume;

/// <summary>Clips by their names, which are the last parts of their paths.</summary>
public sealed class AudioClipsHolder : Component
{
    public List<Clip?> soundList = [];

    readonly Dictionary<string, Clip> audioPool = [];

    protected override void OnStart()
    {
        foreach (var clip in soundList)
            if (clip != null) audioPool[clip.Name[(clip.Name.LastIndexOf('/') + 1)..]] = clip;
    }

    /// <summary>None before the holder has started.</summary>
    public Clip? TryGetAudioClip(string name) => audioPool.GetValueOrDefault(name);
}
