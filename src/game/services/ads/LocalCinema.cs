namespace Brisklume;

/// <summary>How the cinema answers whoever wants to see a film.</summary>
public enum CinemaAnswer { Film, NoFilm, TornFilm }

/// <summary>The game's own films, one after the other. They interrupt nobody: only who asks for one sees it, unless the preferences say more.</summary>
public sealed class LocalCinema : AdPlatform
{
    /// <summary>In the preferences: 1 has commercials of all kinds in stock, also those that come by themselves.</summary>
    public const string AllKinds = "Cinema_AllKinds";

    const int Films = 6;
    const string LastFilm = "Cinema_LastFilm";

    /// <summary>For trying out what happens without one.</summary>
    public static CinemaAnswer Answer { get; set; }

    readonly HashSet<AdFormat> _ready = [];
    readonly Dictionary<AdFormat, Poster> _posters = [];

    static LocalCinema() => Runner.Resetting += static () => Answer = CinemaAnswer.Film;

    public override bool NeedsNetwork => false;
    public override bool Offers(AdFormat format) => format == AdFormat.Rewarded || Prefs.Get(AllKinds, 0) == 1;
    public override bool IsReady(AdFormat format) => _ready.Contains(format);

    public override void Load(AdFormat format)
    {
        if (Answer != CinemaAnswer.NoFilm) _ready.Add(format);
        Tell(format, IsReady(format) ? AdNews.Loaded : AdNews.LoadFailed);
    }

    public override void Show(AdFormat format)
    {
        _ready.Remove(format);
        var film = Prefs.Get(LastFilm, 0) % Films + 1;
        if (Answer == CinemaAnswer.TornFilm || !(Stands(format) ? HangUp(format, film) : Play(format, film)))
        {
            Tell(format, AdNews.DisplayFailed);
            return;
        }
        Prefs.Set(LastFilm, film);
        Prefs.Save();
        Tell(format, AdNews.Displayed);
        // Nobody pays for them, but it is known which were seen.
        TellPaid(new(0, $"commercial_{film}", "", nameof(LocalCinema)));
    }

    bool Play(AdFormat format, int film)
    {
        if (Make<Cinema>("Cinema", UIHolderType.Effect) is not { } cinema) return false;
        cinema.Play(film, () =>
        {
            if (format != AdFormat.Interstitial) Tell(format, AdNews.Rewarded);
        }, () => Tell(format, AdNews.Hidden));
        return true;
    }

    bool HangUp(AdFormat format, int film)
    {
        if (Make<Poster>($"Cinema/{format}", UIHolderType.HUD) is not { } poster) return false;
        _posters[format] = poster;
        poster.Show(film, () => Tell(format, AdNews.Clicked), () => Tell(format, AdNews.Hidden));
        return true;
    }

    static T? Make<T>(string template, UIHolderType layer) where T : Component
    {
        if (UIManager.Instance?.GetHolderByType(layer) is not { } holder || AssetUtility.InstantiatePrefab(template) is not { } made) return null;
        made.SetParent(holder, false);
        return made.Get<T>();
    }

    public override void Hide(AdFormat format)
    {
        if (_posters.Remove(format, out var poster)) poster.Alive()?.Object.DestroyNow();
    }
}
