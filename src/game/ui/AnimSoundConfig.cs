/*
 * Looks up an animation's name in a table that Init reads, and plays the clip named there.
 */
using WqKit;

namespace Brisklume;

/// <summary>Which clip goes with an animation.</summary>
public sealed class AnimSoundConfig
{
    static AnimSoundConfig? _instance;

    public static AnimSoundConfig Instance => _instance ??= new();

    WqJSONDict _data = [];

    /// <summary>
    /// After a reset the next use makes an instance with an empty table, so Init has to run again.
    /// </summary>
    static AnimSoundConfig() => Runner.Resetting += static () => _instance = null;

    public static void Init()
    {
        if (ConfigTable.Read("AnimSoundConfig", "AnimSoundConfig::Init")?.dict is { } data) Instance._data = data;
    }

    public void PlayAnimSound(string animation)
    {
        WqDebug.LogError("animName = " + animation);
        // Names without a dictionary entry play nothing.
        if (_data.GetValueOrDefault(animation) is { isDict: true } entry) SoundManager.PlayAnimStateSoundEffect(entry.GetString("audioClipName", ""));
    }
}
