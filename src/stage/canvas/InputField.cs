using System.Globalization;
using System.Numerics;

namespace Stage;

/// <summary>A line of text that the player writes. It has the keyboard from a press until Enter, escape or a press elsewhere.</summary>
public sealed class InputField : Control, IDraggable
{
    /// <summary>Shows what is written; it moves sideways in its parent, which should clip it, to keep the cursor in sight.</summary>
    public Text? Text;

    /// <summary>A text that wraps can have many lines: the Enter key begins one, and nothing is moved.</summary>
    bool HasLines => Text is { Wrap: true };

    /// <summary>Shown while nothing is written.</summary>
    public SceneObject? Placeholder;

    /// <summary>Shown while it has the keyboard.</summary>
    public SceneObject? ShownEditing;

    /// <summary>Beside the text, on the same parent: the line that blinks, and the area behind selected letters.</summary>
    public SceneObject? Cursor, Selection;

    /// <summary>Can be used as soon as there is anything to be sent.</summary>
    public Button? SentBy;

    /// <summary>0: as long as one likes.</summary>
    public int MaxLength;

    /// <summary>What is written. Setting it tells <see cref="Changed"/>.</summary>
    [Authored]
    public string Value
    {
        get => _value;
        set => Set(value);
    }

    public bool Editing => ReferenceEquals(Focused, this);

    /// <summary>
    /// Where on the screen somebody writes, from its lower left to its upper right: the cursor, or the part that the input method is busy with.
    /// Nothing while nobody does.
    /// </summary>
    public static (Vector2 Min, Vector2 Max)? WrittenAt => Focused is InputField { Usable: true } writer ? writer.Written : null;

    public event Action<string>? Changed;
    public event Action<string>? Ended;

    string _value = "";

    /// <summary>The cursor, and the other end of what is selected.</summary>
    int _at, _from;
    float _blink;

    /// <summary>Shown at the cursor, in the place of the selection. It isn't written yet: nobody is told, and it may be too long.</summary>
    Composition? _composed;

    int Start => Math.Min(_at, _from);
    int End => Math.Max(_at, _from);

    /// <summary>Takes the keyboard, and selects all unless whoever writes will go on with it.</summary>
    public void Activate(bool select = true)
    {
        if (!Usable) return;
        Focused = this;
        (_from, _at) = (select ? 0 : _value.Length, _value.Length);
        Show();
    }

    public void Set(string value, bool tell = true)
    {
        if (MaxLength > 0 && value.Length > MaxLength) value = value[..Whole(value, MaxLength)];
        if (value == _value) return;
        _value = value;
        (_at, _from) = (Whole(value, _at), Whole(value, _from));
        Show();
        if (tell) Changed.Tell(value);
    }

    /// <summary>The last place up to a limit that does not cut through a letter.</summary>
    static int Whole(string text, int limit)
    {
        var at = 0;
        while (at < text.Length && After(text, at) <= limit) at = After(text, at);
        return at;
    }

    static int After(string text, int at) => at + StringInfo.GetNextTextElementLength(text, at);

    static int Before(string text, int at)
    {
        var before = 0;
        for (var i = 0; i < at; i = After(text, i)) before = i;
        return before;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) KeepComposed();
        Show();
        if (!focused) Ended.Tell(_value);
    }

    protected override void OnPress(PointerEvent e) => SetCursor(e, selects: Input.Held(Key.Shift));

    bool IDraggable.TakesDrag(PointerEvent e) => Editing;
    void IDraggable.Dragged(PointerEvent e) => SetCursor(e, selects: true);

    void SetCursor(PointerEvent e, bool selects)
    {
        KeepComposed();
        if (Text == null || _value == "") return;
        Move(Text.IndexAt(e.In(Text.Object)), selects);
    }

    /// <summary>Whoever goes on elsewhere has written what he sees.</summary>
    void KeepComposed()
    {
        if (Input.TakeComposed() is { Length: > 0 } text) Write(text);
    }

    protected override void OnKeys()
    {
        // First of all, since the key that ends a composition is often meant for the field, too.
        if (Input.Typed != "" && (_composed is not null || !Input.Commands)) Write(Input.Typed);
        else if (_composed != Input.Composed) Show();
        if (Input.Pressed(Key.Enter) && !HasLines || Input.Pressed(Key.Back))
        {
            Input.Use(Key.Back);
            // What sends the text is meant by the same key.
            if (SentBy is null) Input.Use(Key.Enter);
            Focused = null;
            return;
        }
        var selects = Input.Held(Key.Shift);
        if (Input.Commands) Command();
        if (HasLines) OnLineKeys(selects);
        if (Input.Repeats(Key.Backspace)) Remove(Before(_value, _at));
        if (Input.Repeats(Key.Delete)) Remove(After(_value, _at));
        // An arrow goes where it points, in every script. Without shift, it first lets go of what is selected.
        var (back, on) = Bidi.HasRightToLeft(_value) ? (Key.Right, Key.Left) : (Key.Left, Key.Right);
        if (Input.Repeats(back)) Move(_at != _from && !selects ? Start : Before(_value, _at), selects);
        if (Input.Repeats(on)) Move(_at != _from && !selects ? End : After(_value, _at), selects);
        if (Input.Pressed(Key.Home)) Move(0, selects);
        if (Input.Pressed(Key.End)) Move(_value.Length, selects);
        Input.UsePressed();
    }

    void OnLineKeys(bool selects)
    {
        if (Input.Repeats(Key.Enter)) Write("\n");
        var way = (Input.Repeats(Key.Up) ? 1 : 0) - (Input.Repeats(Key.Down) ? 1 : 0);
        if (way != 0) Move(Text!.IndexAt(Text.CursorAt(_at) + new Vector2(0, way * Text.ShownSize * Typeset.LineHeight)), selects);
    }

    void Command()
    {
        var (start, end) = (Start, End);
        if (Input.Pressed(Key.A))
        {
            _from = 0;
            Move(_value.Length, selects: true);
        }
        if ((Input.Pressed(Key.C) || Input.Pressed(Key.X)) && end > start) Input.Clipboard = _value[start..end];
        if (Input.Pressed(Key.X) && end > start) Write("");
        if (Input.Pressed(Key.V)) Write(Input.Clipboard.ReplaceLineEndings(HasLines ? "\n" : " "));
    }

    void Move(int to, bool selects)
    {
        _at = Whole(_value, to);
        if (!selects) _from = _at;
        Show();
    }

    /// <summary>Takes out the selection, or else all up to here.</summary>
    void Remove(int to)
    {
        if (_at == _from) _from = to;
        Write("");
    }

    /// <summary>Puts this in the place of the selection, as far as there is room.</summary>
    void Write(string text)
    {
        var (start, end) = (Start, End);
        var room = MaxLength > 0 ? MaxLength - (_value.Length - (end - start)) : int.MaxValue;
        if (text.Length > room) text = text[..Whole(text, Math.Max(room, 0))];
        var value = _value[..start] + text + _value[end..];
        if (text == "" || !HasLines || HasRoomFor(value))
        {
            _at = _from = start + text.Length;
            Set(value);
        }
        Show();
    }

    /// <summary>Lines end with their paper.</summary>
    bool HasRoomFor(string value)
    {
        Text!.Content = value;
        return Text.Lines.Count * Text.ShownSize * Typeset.LineHeight <= Text.Object.Rect!.Height;
    }

    protected override void OnUpdate()
    {
        if (!Editing) return;
        if (!Usable)
        {
            Focused = null;
            return;
        }
        _blink += Clock.UnscaledDelta;
        Cursor?.SetActive(_blink % 1 < 0.5f);
    }

    void Show()
    {
        if (!Live) return;
        _blink = 0;
        _composed = Editing ? Input.Composed : null;
        var (at, from) = _composed is { } composed ? (Start + composed.At, Start + composed.From) : (_at, _from);
        var seen = _composed is null ? _value : _value[..Start] + _composed.Value.Text + _value[End..];
        Placeholder?.SetActive(seen == "");
        SentBy?.Interactable = !string.IsNullOrWhiteSpace(seen);
        ShownEditing?.SetActive(Editing);
        Cursor?.SetActive(Editing);
        Selection?.SetActive(Editing && at != from);
        if (Text == null) return;
        (Text.Content, Text.Underlined) = (seen, (Start, Start + (_composed?.Text.Length ?? 0)));
        if (!Editing)
        {
            Scroll(0);
            return;
        }
        if (HasLines)
        {
            ShowInLines(Text.CursorAt(at), Text.CursorAt(from));
            return;
        }
        var cursor = Text.CursorAt(at).X;
        KeepInSight(cursor);
        var shift = Text.Object.LocalPosition.X;
        if (Cursor is not null) Cursor.LocalPosition = Cursor.LocalPosition with { X = cursor + shift };
        if (Selection?.Rect is not { } selection || at == from) return;
        var other = Text.CursorAt(from).X;
        selection.Width = MathF.Abs(cursor - other);
        Selection.LocalPosition = Selection.LocalPosition with { X = MathF.Min(cursor, other) + shift - selection.Min.X };
    }

    /// <summary>What is selected of several lines is lit as a block of them.</summary>
    void ShowInLines(Vector2 at, Vector2 from)
    {
        var place = Text!.Object.LocalPosition;
        if (Cursor is not null) Cursor.LocalPosition = place + new Vector3(at, 0);
        if (Selection?.Rect is not { } selection || at == from) return;
        var (low, high) = (Vector2.Min(at, from), Vector2.Max(at, from));
        if (low.Y < high.Y) (low.X, high.X) = (Text.Object.Rect!.Min.X, Text.Object.Rect.Max.X);
        (selection.Width, selection.Height) = (high.X - low.X, high.Y - low.Y + Text.ShownSize * Typeset.LineHeight);
        Selection.LocalPosition = place + new Vector3((low + high) / 2, 0);
    }

    (Vector2, Vector2) Written
    {
        get
        {
            if (Text?.Canvas?.SeenBy is not { } camera) return default;
            var (at, from) = _composed is { } composed ? (Start + composed.At, Start + (composed.From < composed.At ? composed.From : 0)) : (_at, _at);
            var (a, b) = (Text.CursorAt(at), Text.CursorAt(from));
            var half = new Vector2(0, Text.ShownSize * Typeset.LineHeight / 2);
            var (min, max) = (Vector2.Min(a, b) - half, Vector2.Max(a, b) + half);
            // The beginning may have been moved out of sight.
            if (Text.Object.Parent?.Rect is { } view) min.X = MathF.Max(min.X, view.Min.X - Text.Object.LocalPosition.X);
            return (camera.ToScreen(Text.Object.ToWorld(new(min, 0))), camera.ToScreen(Text.Object.ToWorld(new(max, 0))));
        }
    }

    /// <summary>How far the text is moved to the left; below 0 for one that begins at the right.</summary>
    float _scrolled;

    void KeepInSight(float cursor)
    {
        if (Text!.Object.Parent?.Rect is not { } view) return;
        const float margin = 4;
        var at = cursor + Text.Object.LocalPosition.X;
        var to = _scrolled;
        if (at > view.Max.X - margin) to += at - view.Max.X + margin;
        else if (at < view.Min.X + margin) to -= view.Min.X + margin - at;
        Scroll(Text.Align == TextAlign.Right ? MathF.Min(0, to) : MathF.Max(0, to));
    }

    void Scroll(float to)
    {
        if (to == _scrolled) return;
        Text!.Object.LocalPosition -= new Vector3(to - _scrolled, 0, 0);
        _scrolled = to;
    }
}
