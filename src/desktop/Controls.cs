using System.Numerics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Input;
using Key = Stage.Key;
using Vector2 = System.Numerics.Vector2;

namespace Brisklume.Desktop;

/// <summary>Hands on what the player does with mouse and keyboard. The mouse is finger 0 while its left button is held.</summary>
sealed class Controls
{
    static readonly Dictionary<Keys, Key> KeyOf = new()
    {
        [Keys.Escape] = Key.Back, [Keys.Enter] = Key.Enter, [Keys.Tab] = Key.Tab, [Keys.Space] = Key.Space, [Keys.Left] = Key.Left,
        [Keys.Right] = Key.Right, [Keys.Up] = Key.Up, [Keys.Down] = Key.Down, [Keys.Home] = Key.Home, [Keys.End] = Key.End,
        [Keys.Delete] = Key.Delete, [Keys.Back] = Key.Backspace, [Keys.LeftShift] = Key.Shift, [Keys.RightShift] = Key.Shift,
        [Keys.LeftControl] = Key.Control, [Keys.RightControl] = Key.Control, [Keys.LeftWindows] = Key.Control, [Keys.A] = Key.A,
        [Keys.B] = Key.B, [Keys.C] = Key.C, [Keys.H] = Key.H, [Keys.Q] = Key.Q, [Keys.S] = Key.S, [Keys.V] = Key.V, [Keys.W] = Key.W,
        [Keys.X] = Key.X, [Keys.F11] = Key.F11,
    };

    int _wheel = Mouse.GetState().ScrollWheelValue;
    bool _held;
    Vector2 _at;

    public Controls(GameWindow window)
    {
        window.KeyDown += (_, e) => Press(e.Key);
        window.KeyUp += (_, e) => { if (KeyOf.TryGetValue(e.Key, out var key)) Input.FeedKey(key, false); };
        window.TextInput += (_, e) => { if (!char.IsControl(e.Character)) Input.FeedText(e.Character.ToString()); };
    }

    static void Press(Keys pressed)
    {
        if (pressed == Keys.F11 || pressed == Keys.Enter && Keyboard.GetState().IsKeyDown(Keys.LeftAlt)) Screen.FullScreen = !Screen.FullScreen;
        else if (KeyOf.TryGetValue(pressed, out var key)) Input.FeedKey(key, true);
    }

    /// <summary>Looks at the mouse, before each step.</summary>
    public void Feed()
    {
        var mouse = Mouse.GetState();
        var at = new Vector2(mouse.X, Screen.Height - mouse.Y);
        var held = mouse.LeftButton == ButtonState.Pressed;
        if (held != _held) Input.FeedTouch(0, held ? TouchPhase.Began : TouchPhase.Ended, at);
        else if (at != _at) { if (held) Input.FeedTouch(0, TouchPhase.Moved, at); else Input.FeedPointer(at); }
        if (mouse.ScrollWheelValue != _wheel) Input.FeedWheel((mouse.ScrollWheelValue - _wheel) / 120f);
        (_held, _at, _wheel) = (held, at, mouse.ScrollWheelValue);
    }

    /// <summary>The player looks elsewhere: whatever was held counts as let go.</summary>
    public void LetGo()
    {
        if (_held) Input.FeedTouch(0, TouchPhase.Cancelled, _at);
        _held = false;
        foreach (var key in KeyOf.Values) Input.FeedKey(key, false);
    }
}
