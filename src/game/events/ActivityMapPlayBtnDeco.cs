namespace Brisklume;

/// <summary>The small picture on the map's play button: it tells that the next level counts for a live event.</summary>
public sealed class ActivityMapPlayBtnDeco : Component
{
    static ActivityMapPlayBtnDeco? _current;

    public Image picture;

    public static void UpdateViews() => _current.Alive()?.UpdateView();

    protected override void OnCreate()
    {
        _current = this;
        UpdateView();
    }

    void UpdateView()
    {
        var shown = ActivityManager.Instance?.LvBtnDecorator is { } decorator ? Assets.Find<Picture>(decorator.LvBtnPicture) : null;
        picture.Object.SetActive(shown != null);
        picture.Picture = shown;
    }
}
