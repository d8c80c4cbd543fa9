namespace Brisklume;

/// <summary>How the cinema answers whoever wants to see a film.</summary>
public enum CinemaAnswer { Film, NoFilm, TornFilm }

/// <summary>The game's own films, one after the other. They interrupt nobody: only who asks for one sees it.</summary>
public sealed class LocalCinema : AdPlatform
{
    const int Films = 6;
    const string LastFilm = "Cinema_LastFilm";

    /// <summary>For trying out what happens without one.</summary>
    public static CinemaAnswer Answer { get; set; }

    bool _ready;

    static LocalCinema() => Runner.Resetting += static () => Answer = CinemaAnswer.Film;

    public override bool NeedsNetwork => false;
    public override bool Offers(AdFormat format) => format == AdFormat.Rewarded;
    public override bool IsReady(AdFormat format) => _ready && Offers(format);

    public override void Load(AdFormat format)
    {
        _ready = Answer != CinemaAnswer.NoFilm;
        Tell(format, _ready ? AdNews.Loaded : AdNews.LoadFailed);
    }

    public override void Show(AdFormat format)
    {
        _ready = false;
        if (Answer == CinemaAnswer.TornFilm || UIManager.Instance?.GetHolderByType(UIHolderType.Info) is not { } holder ||
            AssetUtility.InstantiatePrefab("Cinema")?.Get<Cinema>() is not { } cinema)
        {
            Tell(format, AdNews.DisplayFailed);
            return;
        }
        var film = Prefs.Get(LastFilm, 0) % Films + 1;
        Prefs.Set(LastFilm, film);
        Prefs.Save();
        cinema.Object.SetParent(holder, false);
        cinema.Play(film, () =>
        {
            Tell(format, AdNews.Rewarded);
            // Nobody pays for them, but it is known which were seen.
            TellPaid(new(0, $"commercial_{film}", "", nameof(LocalCinema)));
        }, () => Tell(format, AdNews.Hidden));
    }
}
