using System.Collections;
using System.Globalization;
using WqKit;

namespace Brisklume;

/// <summary>
/// A little cinema over all of the window, with the neighbours in its front row: the curtain opens, a film runs, and the curtain closes.
/// It can be left at any time.
/// </summary>
public sealed class Cinema : Component
{
    const float CurtainTime = 0.8f, FadeTime = 0.25f, ThanksTime = 1.3f;

    /// <summary>The design of the hall, of a seat in its row, and of a film.</summary>
    const float HallWidth = 1920, Seats = 8, SeatWidth = HallWidth / Seats, FilmWidth = 960, FilmHeight = 540;

    [Authored] SceneObject _stage, _curtainLeft, _curtainRight, _valance, _seats, _words, _time, _thanks;
    [Authored] Skeleton _picture;
    [Authored] UITextLanguage _title;
    [Authored] Text _secondsLeft;
    [Authored] Voice _sound;

    Action? _seen, _gone;
    Vector2 _size;
    float _open, _opens;

    public static Cinema? Current { get => field.Alive(); private set; }
    public bool IsRunning => _gone != null;

    /// <param name="seen">Called when the film is over, before the curtain closes.</param>
    /// <param name="gone">Called once, while the hall still hides what lies below.</param>
    public void Play(int film, Action seen, Action gone)
    {
        (Current, _seen, _gone) = (this, seen, gone);
        _picture.Data = Assets.Find<SkeletonData>($"Films/commercial_{film}");
        _picture.Play("play");
        _picture.Frozen = true;
        // Its pictures are read while the hall appears.
        _picture.Skin = _picture.Skin;
        _picture.Object.SetActive(false);
        _picture.Signalled += (_, _) => ShowWords();
        _sound.Clip = Assets.Find<Clip>($"Sounds/Commercial_{film}");
        _title.langKey = $"commercial.{film}";
        _words.SetActive(false);
        _thanks.SetActive(false);
        Object.GetOrAdd<Group>().Alpha = 0;
        Object.RunAction(new WqFadeIn(FadeTime));
        Arrange();
        StartRoutine(Run());
    }

    IEnumerator Run()
    {
        var length = _picture.Length("play");
        ShowSecondsLeft(length);
        yield return Wait.Seconds(FadeTime);
        _picture.Object.SetActive(true);
        _opens = 1;
        yield return Wait.Seconds(CurtainTime * 0.6f);
        _picture.Frozen = false;
        if (GameManager.Instance?.User is { SoundEnabled: true }) _sound.Play();
        for (var left = length; left > 0; left -= Clock.Delta)
        {
            ShowSecondsLeft(left);
            yield return null;
        }
        _time.SetActive(false);
        _seen.Tell();
        _opens = 0;
        _words.RunAction(new WqFadeOut(FadeTime));
        yield return Wait.Seconds(CurtainTime * 0.7f);
        _thanks.SetActive(true);
        _thanks.LocalScale = new(0.6f);
        _thanks.RunAction(new WqEaseBackOut(new WqScaleTo(0.3f, 1)));
        yield return Wait.Seconds(ThanksTime);
        // It would shine through the curtain while both fade.
        _stage.SetActive(false);
        Leave();
    }

    int _shownSeconds = -1;

    void ShowSecondsLeft(float seconds)
    {
        var shown = (int)MathF.Ceiling(seconds);
        if (shown == _shownSeconds) return;
        _shownSeconds = shown;
        _secondsLeft.Content = shown.ToString(CultureInfo.InvariantCulture);
    }

    void ShowWords()
    {
        _words.SetActive(true);
        var sign = _words.Children[0];
        sign.LocalScale = new(0.7f);
        sign.RunAction(new WqEaseBackOut(new WqScaleTo(0.35f, 1)));
    }

    /// <summary>Whoever leaves before the end has not seen the film.</summary>
    public void Leave()
    {
        if (_gone == null) return;
        _sound.Stop();
        StopRoutines();
        TellGone();
        Object.RunActions(new WqFadeOut(FadeTime), new WqDestroy(0));
    }

    void TellGone()
    {
        var gone = _gone;
        _gone = null;
        gone.Tell();
    }

    protected override void OnDestroy()
    {
        if (GameManager.GameIsActive) TellGone();
    }

    protected override void OnUpdate()
    {
        if (Input.Released(Key.Back)) Leave();
        if (_open == _opens && _size == Object.Rect!.Size) return;
        _open = _open < _opens ? MathF.Min(_opens, _open + Clock.Delta / CurtainTime) : MathF.Max(_opens, _open - Clock.Delta / CurtainTime);
        Arrange();
    }

    /// <summary>The film is as large as the window allows, with its title above it. What is around them fills the rest.</summary>
    void Arrange()
    {
        _size = Object.Rect!.Size;
        var (width, height) = (_size.X, _size.Y);
        var scale = MathF.Min(width / FilmWidth, height * 2 / 3 / FilmHeight);
        var film = new Vector2(FilmWidth, FilmHeight) * scale;
        var sign = new Vector2(MathF.Min(width - 80, 1120), width < height ? 150 : 88);
        var middle = width < height ? height / 40 : height / 16;
        _stage.LocalScale = new(scale);
        _stage.Rect!.At = new(0, middle);
        _words.Rect!.SizeDelta = sign;
        _words.Rect.At = new(0, MathF.Min(middle + film.Y / 2 + 64 + sign.Y / 2, height / 2 - 10 - sign.Y / 2));
        ArrangeSeats(width, height);
        _valance.LocalScale = new(MathF.Max(width / HallWidth, height / 1400));
        var beside = film.X < width ? (width - film.X) / 2 + 6 : 0;
        var eased = Ease.InOut(_open);
        var curtain = new Vector2(beside * eased + (width / 2 + 12) * (1 - eased), height * 0.84f);
        _curtainLeft.Rect!.SizeDelta = _curtainRight.Rect!.SizeDelta = curtain;
    }

    /// <summary>A narrow window shows fewer of them, but each with all of its head: the cat is always there.</summary>
    void ArrangeSeats(float width, float height)
    {
        const float tallest = 1150, brim = 22;
        var shown = Math.Clamp(MathF.Round(width * tallest / (height * SeatWidth)), 1, Seats);
        var scale = MathF.Max(width / HallWidth, width / (shown * SeatWidth - brim));
        _seats.LocalScale = new(scale);
        _seats.Rect!.At = new(shown % 2 == 0 ? 0 : -SeatWidth / 2 * scale, 0);
    }
}
