using WqKit;

namespace Brisklume;

/// <summary>How a lesson looks: all is dark but for what matters, somebody says a few words about it, and a hand shows what to do.</summary>
public sealed class TutoBtn : Component
{
    /// <summary>Seconds after which somebody can have read a lesson.</summary>
    public const float ReadTime = 1.5f;

    public const float PRESS_TIME = 0.2f;
    const float SHOW_HAND_TIME = 0.3f, MOVE_TIME = 0.6f, HIDE_HAND_TIME = 0.35f, PAUSE_TIME = 0.4f, Gap = 26, Edge = 30;

    /// <summary>So far does the hand reach below its finger.</summary>
    const float HandBelow = 140;

    public SceneObject shade;

    /// <summary>Holes in the dark are copies of it.</summary>
    public SceneObject hole;

    /// <summary>Who speaks, and what.</summary>
    public SceneObject bubble;
    public Image face;
    public Text words;

    public SceneObject hand, pointing, pressing;

    /// <summary>Something that the words must leave free, and its hole in the dark if that is ours. Places are asked for anew when the window changes.</summary>
    sealed class Area(Func<(Vector3 Corner, Vector3 Opposite)> place, float margin, SceneObject? hole)
    {
        public readonly Func<(Vector3 Corner, Vector3 Opposite)> Place = place;
        public readonly float Margin = margin;
        public readonly SceneObject? Hole = hole;
        public Vector2 Min, Max;
    }

    readonly List<Area> _areas = [];
    Func<(Vector3 From, Vector3 To)>? _way;
    bool _drags;
    float _pressTime = PRESS_TIME;
    Vector2 _start, _end, _room;
    double _followsUntil;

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

    /// <summary>Lets a thing be seen through the dark: one of a canvas as a whole, one of the map in its own shape.</summary>
    public void Light(SceneObject thing)
    {
        if (thing.Rect != null) Open(() => ReachOf(thing), 12);
        else
            foreach (var drawing in ShapeOf(thing)) Open(() => ReachOf(drawing), 0, drawing.Picture);
    }

    void Open(Func<(Vector3 Corner, Vector3 Opposite)> place, float margin, Picture? shape = null)
    {
        var gap = hole.Clone(hole.Parent);
        gap.SetActive(true);
        if (shape != null && gap.Get<Image>() is { } image) (image.Picture, image.Corner) = (shape, 0);
        _areas.Add(new(place, margin, gap));
    }

    /// <summary>What of a thing of the map can be touched, not what only hangs on it. A sign is all of its pictures.</summary>
    public static List<Sprite> ShapeOf(SceneObject thing)
    {
        var all = thing.GetAllInChildren<Sprite>().Where(static drawing => drawing.Picture != null).ToList();
        return all.FindAll(static drawing => drawing.Picture!.Outline.Length > 0) is { Count: > 0 } touched ? touched : all;
    }

    /// <summary>Two opposite corners of it in the world.</summary>
    static (Vector3 Corner, Vector3 Opposite) ReachOf(SceneObject thing) => (thing.ToWorld(new(thing.Rect!.Min, 0)), thing.ToWorld(new(thing.Rect.Max, 0)));

    public static (Vector3 Corner, Vector3 Opposite) ReachOf(Sprite drawing)
    {
        var (size, pivot) = (drawing.Picture!.Size / Picture.PixelsPerUnit, drawing.Picture.Pivot);
        return (drawing.Object.ToWorld(new(-size * pivot, 0)), drawing.Object.ToWorld(new(size * (Vector2.One - pivot), 0)));
    }

    /// <summary>What is lit in another way counts for the place of the words.</summary>
    public void Surround(Func<(Vector3 Corner, Vector3 Opposite)> place) => _areas.Add(new(place, 0, null));

    /// <summary>The finger presses a button at its lower right, where the hand leaves what is written on it in sight; in parts of the button.</summary>
    static readonly Vector2 Fingertip = new(0.82f, 0.18f);

    /// <summary>Presses it for so many seconds, again and again.</summary>
    public void ShowHand(SceneObject pressed, float pressTime = PRESS_TIME)
    {
        _pressTime = pressTime;
        var drawing = pressed.Rect == null ? ShapeOf(pressed)[0] : null;
        ShowHand(() =>
        {
            if (drawing != null)
            {
                var (corner, opposite) = ReachOf(drawing);
                var middle = (corner + opposite) / 2;
                return (middle, middle);
            }
            var place = pressed.ToWorld(new(pressed.Rect!.Min + pressed.Rect.Size * Fingertip, 0));
            return (place, place);
        }, drags: false);
    }

    /// <summary>Presses there, or drags from there to the other place, again and again.</summary>
    public void ShowHand(Func<(Vector3 From, Vector3 To)> way, bool drags)
    {
        (_way, _drags) = (way, drags);
        hand.SetActive(true);
    }

    /// <summary>All that was said and lit appears.</summary>
    public void Show()
    {
        shade.SetActive(true);
        Arrange();
        bubble.SetActive(true);
        bubble.LocalScale = new(0.01f);
        bubble.RunAction(new WqEaseBackOut(new WqScaleTo(0.3f, 1, 1, 1)));
    }

    /// <summary>In a window of another shape all is elsewhere, and some things take a moment to get there.</summary>
    protected override void OnUpdate()
    {
        if (!shade.ActiveSelf) return;
        if (_room != Object.Rect!.Size) _followsUntil = Clock.UnscaledTime + 0.6;
        if (Clock.UnscaledTime < _followsUntil) Arrange();
    }

    void Arrange()
    {
        _room = Object.Rect!.Size;
        foreach (var area in _areas)
        {
            var (corner, opposite) = area.Place();
            var (a, b) = (Here(corner), Here(opposite));
            (area.Min, area.Max) = (Vector2.Min(a, b) - new Vector2(area.Margin), Vector2.Max(a, b) + new Vector2(area.Margin));
            area.Hole?.Rect!.Resize(area.Max - area.Min);
            area.Hole?.Rect!.At = (area.Min + area.Max) / 2;
        }
        if (_way != null)
        {
            var (from, to) = _way();
            var (start, end) = (Here(from), Here(to));
            if (Vector2.Distance(start, _start) + Vector2.Distance(end, _end) > 1) MoveHand(start, end);
        }
        bubble.Rect!.At = PlaceOfWords();
    }

    /// <summary>Beside what matters, neither on it nor under the hand, and as near to the middle as can be.</summary>
    Vector2 PlaceOfWords()
    {
        var half = bubble.Rect!.Size / 2;
        var reach = Vector2.Max(_room / 2 - half - new Vector2(Edge), default);
        var (best, least) = (default(Vector2), float.MaxValue);
        foreach (var area in _areas)
        {
            var (middle, away) = ((area.Min + area.Max) / 2, (area.Max - area.Min) / 2 + half + new Vector2(Gap));
            Try(middle - new Vector2(0, away.Y), 0);
            Try(middle + new Vector2(0, away.Y), 0);
            Try(middle - new Vector2(0, away.Y + HandBelow), 0);
            Try(middle - new Vector2(away.X, 0), 300);
            Try(middle + new Vector2(away.X, 0), 300);
        }
        return best;

        void Try(Vector2 at, float dislike)
        {
            at = Vector2.Clamp(at, -reach, reach);
            var cost = at.Length() + dislike;
            foreach (var area in _areas) cost += 10 * Covered(at, area.Min - new Vector2(Gap - 1), area.Max + new Vector2(Gap - 1));
            if (_way != null) cost += 10 * Covered(at, Vector2.Min(_start, _end) - new Vector2(40, HandBelow), Vector2.Max(_start, _end) + new Vector2(110, 30));
            if (cost < least) (best, least) = (at, cost);
        }

        float Covered(Vector2 at, Vector2 min, Vector2 max)
        {
            var common = Vector2.Min(at + half, max) - Vector2.Max(at - half, min);
            return common.X > 0 && common.Y > 0 ? common.X * common.Y : 0;
        }
    }

    void MoveHand(Vector2 start, Vector2 end)
    {
        (_start, _end) = (start, end);
        hand.StopAllActions();
        hand.RunAction(new WqRepeatForever(new WqSequence(
            new WqCallFunc(() =>
            {
                hand.Rect!.At = start;
                Press(false);
            }),
            new WqFadeIn(SHOW_HAND_TIME), new WqCallFunc(() => Press(true)), new WqDelayTime(_pressTime),
            _drags ? new WqEaseInOut(new WqMoveBy(MOVE_TIME, new(end - start, 0)), 3) : new WqDelayTime(PRESS_TIME),
            new WqCallFunc(() => Press(false)), new WqDelayTime(PRESS_TIME), new WqFadeOut(HIDE_HAND_TIME), new WqDelayTime(PAUSE_TIME))));
    }

    void Press(bool pressed)
    {
        pointing.SetActive(!pressed);
        pressing.SetActive(pressed);
    }
}
