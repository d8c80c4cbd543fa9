namespace Brisklume;

/// <summary>Why a cutscene starts. Those that lie within <see cref="Block"/> take over the map.</summary>
[Flags]
public enum CutsceneStartType { None = 0, Task = 1, Event = 2, Tutor = 4, Block = 7, Point = 8, Feedback = 16, MapNext = 256, OtherNoBlock = 65536 }

[Unbuilt("playing cutscenes")]
public sealed class CutsceneManager : Component
{
    public static CutsceneManager? Current => WqKit.SingleObject.Get<CutsceneManager>();

    /// <summary>Whether such a cutscene is playing.</summary>
    public bool Has(CutsceneStartType type) => false;

    /// <summary>Plays one by its name; an empty name plays nothing.</summary>
    public void Play(string name, CutsceneStartType type) { }
}
