using WqKit;

namespace Brisklume;

/// <summary>How a lesson looks: all is dark but for what matters, somebody says a few words about it, and a hand shows what to do.</summary>
public sealed class TutoBtn : Component
{
    const float SHOW_HAND_TIME = 0.3f, PRESS_TIME = 0.2f, MOVE_TIME = 0.6f, HIDE_HAND_TIME = 0.35f, PAUSE_TIME = 0.4f, Gap = 26, Edge = 30;

    public SceneObject shade = null!;

    /// <summary>The first hole in the dark; the others are copies of it.</summary>
    public SceneObject hole = null!;

    /// <summary>Who speaks, and what.</summary>
    public SceneObject bubble = null!;
    public Image face = null!;
    public Text words = null!;

    public SceneObject hand = null!, pointing = null!, pressing = null!;

    /// <summary>Around what matters, on this canvas.</summary>
    Vector2 _min = new(float.MaxValue), _max = new(float.MinValue);

    readonly List<SceneObject> _holes = [];

    /// <summary>A place of the scene, on this canvas.</summary>
    Vector2 Here(Vector3 world)
    {
        var eye = Object.GetInParents<Canvas>()!.SeenBy!;
        var place = Object.ToLocal(eye.ToWorld(eye.ToScreen(world), eye.Distance(Object.Position)));
        return new(place.X, place.Y);
    }

    public void Say(string who, string text)
    {
        face.Picture = AssetUtility.CreatePortrait(who);
        words.Content = LangConfig.Current.GetLangByKey(text);
    }

    /// <summary>Lets it be seen through the dark.</summary>
    public void Light(SceneObject thing, float margin = 12)
    {
        var rect = thing.Rect!;
        Light(thing.ToWorld(new(rect.Min, 0)), thing.ToWorld(new(rect.Max, 0)), margin);
    }

    public void Light(Vector3 corner, Vector3 opposite, float margin)
    {
        var (a, b) = (Here(corner), Here(opposite));
        var (min, max) = (Vector2.Min(a, b) - new Vector2(margin), Vector2.Max(a, b) + new Vector2(margin));
        var gap = _holes.Count == 0 ? hole : hole.Clone(hole.Parent);
        _holes.Add(gap);
        gap.SetActive(true);
        gap.Rect!.Resize(max - min);
        gap.Rect.At = (min + max) / 2;
        Surround(min, max);
    }

    /// <summary>What is lit in another way counts for the place of the words.</summary>
    public void Surround(Vector3 corner, Vector3 opposite)
    {
        var (a, b) = (Here(corner), Here(opposite));
        Surround(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    void Surround(Vector2 min, Vector2 max) => (_min, _max) = (Vector2.Min(_min, min), Vector2.Max(_max, max));

    /// <summary>The words stand where there is more room, beside what matters.</summary>
    public void PlaceWords()
    {
        var (size, room) = (bubble.Rect!.Size, Object.Rect!.Size);
        var middle = _max.X < _min.X ? default : (_min + _max) / 2;
        var (below, above) = (_min.Y + room.Y / 2, room.Y / 2 - _max.Y);
        var needed = size.Y + Gap + Edge;
        float x, y;
        if (_max.X < _min.X) (x, y) = (0, 0);
        else if (MathF.Max(below, above) >= needed) (x, y) = (middle.X, below >= above ? _min.Y - Gap - size.Y / 2 : _max.Y + Gap + size.Y / 2);
        else (x, y) = (middle.X > 0 ? _min.X - Gap - size.X / 2 : _max.X + Gap + size.X / 2, middle.Y);
        var reach = (room - size) / 2 - new Vector2(Edge);
        bubble.Rect.At = Vector2.Clamp(new(x, y), -Vector2.Max(reach, default), Vector2.Max(reach, default));
        bubble.SetActive(true);
        bubble.LocalScale = new(0.01f);
        bubble.RunAction(new WqEaseBackOut(new WqScaleTo(0.3f, 1, 1, 1)));
    }

    /// <summary>Presses there, or drags from there to the other place, again and again.</summary>
    public void ShowHand(Vector3 from, Vector3? to = null)
    {
        var (start, end) = (Here(from), Here(to ?? from));
        hand.SetActive(true);
        hand.RunAction(new WqRepeatForever(new WqSequence(
            new WqCallFunc(() =>
            {
                hand.Rect!.At = start;
                Press(false);
            }),
            new WqFadeIn(SHOW_HAND_TIME), new WqCallFunc(() => Press(true)), new WqDelayTime(PRESS_TIME),
            to == null ? new WqDelayTime(PRESS_TIME) : new WqEaseInOut(new WqMoveBy(MOVE_TIME, new(end - start, 0)), 3),
            new WqCallFunc(() => Press(false)), new WqDelayTime(PRESS_TIME), new WqFadeOut(HIDE_HAND_TIME), new WqDelayTime(PAUSE_TIME))));
    }

    void Press(bool pressed)
    {
        pointing.SetActive(!pressed);
        pressing.SetActive(pressed);
    }
}
