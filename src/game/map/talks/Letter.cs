using WqKit;

namespace Brisklume;

/// <summary>A letter that is read aloud over a scene: its lines come and go in time with its music, which goes on until the scene is over.</summary>
public sealed class Letter : Component
{
    const string Music = "Letter";

    SubtitlePlayer Lines => Get<SubtitlePlayer>()!;

    public bool IsRead => !Lines.IsPlaying;

    /// <param name="subtitleKey">The text with its times.</param>
    public static Letter? Show(string subtitleKey)
    {
        if (VuzEnvController.current.Alive() is not { } env || AssetUtility.InstantiatePrefab("Map/ReadAloud") is not { } made) return null;
        made.SetParent(env.uiRoot.Object, keepWorld: false);
        var letter = made.Add<Letter>();
        letter.Lines.Subtitle = LangConfig.Current.GetLangByKey(subtitleKey);
        letter.Lines.Play();
        SoundManager.Instance?.PlayBGMusic(Music, loop: false, overrideMode: true);
        return letter;
    }

    public void Hide()
    {
        Object.Destroy();
        if (GameManager.Instance?.User is { } user) SoundManager.PlayMapBGM(user.CurrentMap);
    }
}
