using WqKit;

namespace Brisklume;

/// <summary>A picture of what somebody thinks of. It can be clicked.</summary>
public sealed class ImaginationBubble : Bubble
{
    /// <summary>Raised with the argument that came with the picture.</summary>
    public const string OnClickEvent = "ImaginationBubbleOnClickEvent";

    public Image image;

    /// <summary>They lead from the head to the picture.</summary>
    public SceneObject[] dots = [];

    /// <summary>Seconds that it stays when it goes by itself.</summary>
    public float duration = 1;

    string _clickEventArg = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        PointerListener.Of(box).Clicked += _ =>
        {
            if (_clickEventArg != "") EventManager.ExecuteEvent(OnClickEvent, _clickEventArg);
        };
    }

    public void Image(float delay, string picture, bool autoStop, bool usePadding, string clickEventArg)
    {
        image.Picture = Assets.Find<Picture>("ImaginationBubble/" + picture);
        _clickEventArg = clickEventArg;
        Begin(delay, usePadding);
        StayFor(autoStop ? duration : -1);
    }

    protected override void UpdateViews()
    {
        const float first = 17, between = 28;
        base.UpdateViews();
        var way = Vector2.Normalize(-DirectionToTarget);
        for (var i = 0; i < dots.Length; i++) dots[i].Rect!.At = End + way * (first + i * between);
    }

    public override void Stop()
    {
        _clickEventArg = "";
        base.Stop();
    }
}
