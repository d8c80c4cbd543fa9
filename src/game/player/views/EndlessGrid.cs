namespace Brisklume;

/// <summary>
/// A long list in a <see cref="ScrollView"/> with no more views than fit on the screen: one that is scrolled out of sight shows what comes in.
/// It lies on the scrolled content, and its lines go along the way that is scrolled.
/// </summary>
public sealed class EndlessGrid : Component
{
    public ScrollView scroll;

    /// <summary>The pattern of all views, at the place of the first.</summary>
    public SceneObject first;

    /// <summary>Views beside each other in a line, and lines that are seen at most.</summary>
    public int columns = 3, rows = 5;

    public Vector2 spacing;

    /// <summary>Kept free behind the last line.</summary>
    public float end = 16;

    /// <summary>Fills a view with the item of this number.</summary>
    [Runtime] public Action<SceneObject, int> Show = static (_, _) => { };

    readonly Dictionary<int, SceneObject> _shown = [];
    readonly Stack<SceneObject> _pool = new();
    readonly List<int> _gone = [];
    Vector2 _begin;

    /// <summary>Free length in front of the first line.</summary>
    float _before;
    int _count;
    bool _prepared;

    Vector2 Step => first.Rect!.Size + spacing;

    void Prepare()
    {
        if (_prepared) return;
        _prepared = true;
        _begin = first.Rect!.At;
        _before = (scroll.Horizontal ? _begin.X : -_begin.Y) - Along(first.Rect.Size) / 2;
        first.SetActive(false);
        _pool.Push(first);
        for (var i = 1; i < rows * columns; i++) _pool.Push(first.Clone(first.Parent));
    }

    public void SetCount(int count)
    {
        Prepare();
        _count = count;
        var lines = (count + columns - 1) / columns;
        var length = _before + lines * Along(Step) - Along(spacing) + end;
        if (scroll.Horizontal) Object.Rect!.Width = length;
        else Object.Rect!.Height = length;
        Refresh();
    }

    /// <summary>Fills all views anew.</summary>
    public void Refresh()
    {
        Fill();
        foreach (var (index, view) in _shown) Show(view, index);
    }

    protected override void OnLateUpdate() => Fill();

    float Along(Vector2 v) => scroll.Horizontal ? v.X : v.Y;

    void Fill()
    {
        if (!_prepared) return;
        var view = scroll.Content!.Parent!.Rect!;
        var gone = scroll.Horizontal ? view.Min.X - Object.LocalPosition.X - Object.Rect!.Min.X : Object.LocalPosition.Y + Object.Rect!.Max.Y - view.Max.Y;
        var from = Math.Max(0, (int)((gone - _before + Along(spacing)) / Along(Step))) * columns;
        var to = Math.Min(_count, from + rows * columns);
        _gone.Clear();
        foreach (var index in _shown.Keys)
            if (index < from || index >= to) _gone.Add(index);
        foreach (var index in _gone)
        {
            Put(_shown[index]);
            _shown.Remove(index);
        }
        for (var index = from; index < to; index++)
            if (!_shown.ContainsKey(index)) Take(index);
    }

    void Put(SceneObject view)
    {
        view.SetActive(false);
        _pool.Push(view);
    }

    void Take(int index)
    {
        var view = _shown[index] = _pool.Pop();
        var (line, place) = Math.DivRem(index, columns);
        view.Rect!.At = _begin + (scroll.Horizontal ? new Vector2(line, -place) : new(place, -line)) * Step;
        view.SetActive(true);
        Show(view, index);
    }
}
