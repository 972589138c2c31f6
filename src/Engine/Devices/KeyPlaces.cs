using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Where each key lies, and what it types in the player's keyboard layout.</summary>
internal static class KeyPlaces
{
    private const int FirstPlace = 4, FirstModifier = 224, LastLatin = 0x24F;

    /// <summary>In the order of their numbers in the USB standard, which the window library keeps to.</summary>
    private static readonly Key[] Keys =
    [
        .. Row(Key.A, Key.Z), .. Row(Key.Digit1, Key.Digit9), Key.Digit0, Key.Enter, Key.Escape, Key.Backspace, Key.Tab, Key.Space, Key.Minus,
        Key.Equals, Key.LeftBracket, Key.RightBracket, Key.Backslash, Key.None, Key.Semicolon, Key.Quote, Key.Backquote, Key.Comma, Key.Period,
        Key.Slash, Key.CapsLock, .. Row(Key.F1, Key.F12), Key.PrintScreen, Key.ScrollLock, Key.Pause, Key.Insert, Key.Home, Key.PageUp,
        Key.Delete, Key.End, Key.PageDown, Key.Right, Key.Left, Key.Down, Key.Up, Key.NumLock, Key.KeypadDivide, Key.KeypadMultiply,
        Key.KeypadMinus, Key.KeypadPlus, Key.KeypadEnter, .. Row(Key.Keypad1, Key.Keypad9), Key.Keypad0, Key.KeypadPeriod, Key.None, Key.Menu,
    ];

    private static readonly Key[] Modifiers =
        [Key.LeftControl, Key.LeftShift, Key.LeftAlt, Key.LeftSuper, Key.RightControl, Key.RightShift, Key.RightAlt, Key.RightSuper];

    private static IEnumerable<Key> Row(Key first, Key last) => Enumerable.Range((int)first, last - first + 1).Select(static key => (Key)key);

    public static Key Find(SDL_Scancode place) =>
        Modifiers.ElementAtOrDefault((int)place - FirstModifier) is not Key.None and var modifier ? modifier
        : Keys.ElementAtOrDefault((int)place - FirstPlace);

    /// <summary>One character for each number of a <see cref="Key"/>; letters also on keyboards for scripts without Latin ones.</summary>
    public static string ReadLayout()
    {
        var characters = Input.AmericanLayout.ToCharArray();
        for (var i = 0; i < Keys.Length; i++)
        {
            if (Keys[i] is <= Key.Space or > Key.Backquote or (>= Key.Digit0 and <= Key.Digit9))
                continue;
            var typed = (int)SDL_GetKeyFromScancode((SDL_Scancode)(FirstPlace + i), SDL_Keymod.SDL_KMOD_NONE, key_event: true);
            characters[(int)Keys[i]] = typed is > ' ' and <= LastLatin ? char.ToUpperInvariant((char)typed) : '\0';
        }
        return new(characters);
    }
}
