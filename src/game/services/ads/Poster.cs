namespace Brisklume;

/// <summary>A small commercial that stands below the game: how a film ends, and its words. It goes with its scene.</summary>
public sealed class Poster : Component
{
    [Authored] Skeleton _picture;
    [Authored] UITextLanguage _title;

    /// <summary>Whether the film plays in it, without a sound. Otherwise it is a still.</summary>
    [Authored] bool _moves;

    Action? _clicked, _gone;

    public void Show(int film, Action clicked, Action gone)
    {
        (_clicked, _gone) = (clicked, gone);
        _picture.Data = Assets.Find<SkeletonData>($"Films/commercial_{film}");
        _picture.Play("play", loop: true);
        _picture.Frozen = !_moves;
        if (!_moves) _picture.Advance(_picture.Length("play") - 0.1f);
        _title.langKey = $"commercial.{film}";
    }

    /// <summary>Shows the film from its beginning.</summary>
    public void OnClick()
    {
        _picture.Frozen = false;
        _picture.Play("play", _moves);
        _clicked.Tell();
    }

    protected override void OnDestroy()
    {
        if (GameManager.GameIsActive) _gone.Tell();
    }
}
