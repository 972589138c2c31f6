/*
 * Gives inputs fixed numbers, which InputFeed casts to int as the code of its queued events; a
 * name without a value is one more than the name before it.
 */
namespace Engine;

/// <summary>Keys, mouse buttons and the numbered buttons of game controllers, in one list.</summary>
public enum Key
{
    None = 0,
    Space = 32, Quote = 39, Comma = 44, Minus = 45, Period = 46, Slash = 47,
    Digit0 = 48, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Semicolon = 59, Equals = 61,
    /// <summary>
    /// Letters and digits equal their ASCII codes, so A is 65 and Z, 25 further on, is 90.
    /// </summary>
    A = 65, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    LeftBracket = 91, Backslash = 92, RightBracket = 93, Backquote = 96,
    Escape = 256, Enter, Tab, Backspace, Insert, Delete, Right, Left, Down, Up, PageUp, PageDown, Home, End,
    CapsLock = 280, ScrollLock, NumLock, PrintScreen, Pause,
    F1 = 290, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Keypad0 = 320, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    KeypadPeriod = 330, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
    LeftShift = 340, LeftControl, LeftAlt, LeftSuper, RightShift, RightControl, RightAlt, RightSuper, Menu,

    MouseLeft = 400, MouseRight, MouseMiddle, MouseBack, MouseForward,

    /// <summary>Buttons of any connected controller, by number.</summary>
    Button0 = 420, Button1, Button2, Button3, Button4, Button5, Button6, Button7, Button8, Button9,
    /// <summary>
    /// The count runs on from Button0 = 420, so Button10 is 430 and Button19 is 439.
    /// </summary>
    Button10, Button11, Button12, Button13, Button14, Button15, Button16, Button17, Button18, Button19,
}
