using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Input;
using Key = Stage.Key;
using Vector2 = System.Numerics.Vector2;

namespace Brisklume.Desktop;

/// <summary>Hands on what the player does with mouse and keyboard. The mouse is finger 0 while its left button is held, and so is the first finger on a screen that can be touched.</summary>
static unsafe class Controls
{
    const byte LeftButton = 1, RightButton = 3;

    static readonly Dictionary<Keys, Key> KeyOf = new()
    {
        [Keys.Escape] = Key.Back, [Keys.Enter] = Key.Enter, [Keys.Tab] = Key.Tab, [Keys.Space] = Key.Space, [Keys.Left] = Key.Left,
        [Keys.Right] = Key.Right, [Keys.Up] = Key.Up, [Keys.Down] = Key.Down, [Keys.Home] = Key.Home, [Keys.End] = Key.End,
        [Keys.OemPlus] = Key.Plus, [Keys.Add] = Key.Plus, [Keys.OemMinus] = Key.Minus, [Keys.Subtract] = Key.Minus,
        [Keys.Delete] = Key.Delete, [Keys.Back] = Key.Backspace, [Keys.LeftShift] = Key.Shift, [Keys.RightShift] = Key.Shift,
        [Keys.LeftControl] = Key.Control, [Keys.RightControl] = Key.Control, [Keys.LeftWindows] = Key.Control,
        [Keys.RightWindows] = Key.Control, [Keys.LeftAlt] = Key.Alt, [Keys.RightAlt] = Key.Alt, [Keys.A] = Key.A,
        [Keys.B] = Key.B, [Keys.C] = Key.C, [Keys.H] = Key.H, [Keys.S] = Key.S, [Keys.V] = Key.V, [Keys.W] = Key.W,
        [Keys.X] = Key.X, [Keys.F11] = Key.F11,
    };

    static bool _held;
    static System.Drawing.Rectangle _writtenAt;

    /// <summary>What comes now was written before: on Linux an input method's last words are kept until somebody writes again.</summary>
    static bool _beginsToWrite;

    /// <summary>The window has come to light, at least in part, and shows nothing there yet.</summary>
    public static event Action? Uncovered;

    /// <summary>Who touches the screen, each in the place of his number.</summary>
    static readonly long?[] Fingers = new long?[10];

    public static void Connect(GameWindow window)
    {
        window.KeyDown += (_, e) => Press(e.Key);
        window.KeyUp += (_, e) => { if (KeyOf.TryGetValue(e.Key, out var key)) Input.FeedKey(key, false); };
        Sdl.Watch(&Take);
        Input.ReadClipboard = static () => Sdl.Clipboard;
        Input.WriteClipboard = static text => Sdl.Clipboard = text;
        Input.DropComposition = static () => Sdl.Writes = false;
    }

    /// <summary>The system's keyboard and input method are there only while somebody writes, and beside what he writes.</summary>
    public static void FollowField()
    {
        var at = Runner.Paused ? null : InputField.WrittenAt;
        _beginsToWrite = at.HasValue && !Sdl.Writes;
        if (_beginsToWrite) _writtenAt = default;
        if (Sdl.Writes != at.HasValue) Sdl.Writes = at.HasValue;
        if (at is not var (min, max)) return;
        var place = System.Drawing.Rectangle.FromLTRB((int)min.X, Screen.Height - (int)max.Y, (int)max.X + 1, Screen.Height - (int)min.Y);
        if (place != _writtenAt) Sdl.WriteAt(_writtenAt = place);
    }

    static void Press(Keys pressed)
    {
        // While somebody writes, the right one is AltGr, and may still be held after the last letter.
        var alt = Keyboard.GetState();
        if (pressed == Keys.F11 || pressed == Keys.Enter && (alt.IsKeyDown(Keys.LeftAlt) || alt.IsKeyDown(Keys.RightAlt) && !Sdl.Writes))
            Screen.FullScreen = !Screen.FullScreen;
        else if (KeyOf.TryGetValue(pressed, out var key)) Input.FeedKey(key, true);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Take(void* _, Sdl.Event* e)
    {
        var mouse = new Vector2(e->X, Screen.Height - e->Y);
        switch (e->Type)
        {
            case Sdl.FingerDown or Sdl.FingerMoved or Sdl.FingerUp when Sdl.IsTouchScreen(e->TouchScreen):
                Touch(e->Finger, e->Type, new(e->FingerX * Screen.Width, (1 - e->FingerY) * Screen.Height));
                break;
            case Sdl.MouseMoved or Sdl.MousePressed or Sdl.MouseReleased when e->Mouse == Sdl.FingerAsMouse:
                break;
            case Sdl.MouseMoved:
                if (_held) Input.FeedTouch(0, TouchPhase.Moved, mouse);
                else Input.FeedPointer(mouse);
                break;
            case Sdl.MousePressed or Sdl.MouseReleased when e->Button == LeftButton:
                _held = e->Type == Sdl.MousePressed;
                Input.FeedTouch(0, _held ? TouchPhase.Began : TouchPhase.Ended, mouse);
                break;
            case Sdl.MousePressed or Sdl.MouseReleased when e->Button == RightButton:
                Input.FeedKey(Key.Mouse2, e->Type == Sdl.MousePressed);
                break;
            case Sdl.WheelTurned:
                Input.FeedWheel(e->WheelY);
                break;
            case Sdl.WindowChanged when e->Change == Sdl.Exposed:
                Uncovered.Tell();
                break;
            case Sdl.KeyPressed when e->Repeated != 0 || Input.Composes && e->KeyPlace < Sdl.FirstModifier:
                // Who is held long was pressed once. The input method's own keys are none of ours, though some systems tell the window, too.
                e->Type = Sdl.Nothing;
                break;
            case Sdl.KeyPressed or Sdl.KeyReleased when e->KeySign > Sdl.LastLatin && e->KeyPlace is >= Sdl.LetterA and <= Sdl.LetterZ:
                // On a Russian or Greek keyboard, copy and paste are where others have C and V.
                e->KeySign = 'a' + e->KeyPlace - Sdl.LetterA;
                break;
            case Sdl.Composing:
                Input.FeedComposition(Marshal.PtrToStringUTF8((nint)(&e->Text)) ?? "", e->ComposedStart, e->ComposedLength);
                break;
            case Sdl.ComposingLong:
                Input.FeedComposition(Sdl.TakeLongText(e), e->LongStart, e->LongLength);
                break;
            case Sdl.TextInput when !_beginsToWrite && Marshal.PtrToStringUTF8((nint)(&e->Text)) is { } text:
                Input.FeedText(text);
                break;
        }
        return 0;
    }

    static void Touch(long finger, uint what, Vector2 at)
    {
        var number = Array.IndexOf(Fingers, finger);
        if (number < 0 && what == Sdl.FingerDown && (number = Array.IndexOf(Fingers, null)) >= 0) Fingers[number] = finger;
        if (number < 0) return;
        Input.FeedTouch(number, what switch { Sdl.FingerDown => TouchPhase.Began, Sdl.FingerUp => TouchPhase.Ended, _ => TouchPhase.Moved }, at);
        if (what == Sdl.FingerUp) Fingers[number] = null;
    }

    /// <summary>The player looks elsewhere, and the stage lets go of everything: what moves from now on holds nothing.</summary>
    public static void LetGo()
    {
        _held = false;
        Array.Clear(Fingers);
    }
}
