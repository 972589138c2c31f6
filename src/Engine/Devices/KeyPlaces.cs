using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Where each key lies, and what it types in the player's keyboard layout.</summary>
internal static unsafe class KeyPlaces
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
        Key.None, Key.KeypadEquals,
    ];

    private static readonly Key[] Modifiers =
        [Key.LeftControl, Key.LeftShift, Key.LeftAlt, Key.LeftSuper, Key.RightControl, Key.RightShift, Key.RightAlt, Key.RightSuper];

    /// <summary>X11's numbers of the keys, row by row, under their American names.</summary>
    private static readonly (int First, string Keys)[] X11Rows =
        [(20, "-="), (24, "QWERTYUIOP[]"), (38, "ASDFGHJKL;'`"), (51, "\\ZXCVBNM,./")];

    private static IEnumerable<Key> Row(Key first, Key last) => Enumerable.Range((int)first, last - first + 1).Select(static key => (Key)key);

    public static Key Find(SDL_Scancode place) =>
        Modifiers.ElementAtOrDefault((int)place - FirstModifier) is not Key.None and var modifier ? modifier
        : Keys.ElementAtOrDefault((int)place - FirstPlace);

    /// <summary>One character for each number of a <see cref="Key"/>. The American layout where no Latin letters are known.</summary>
    public static string ReadLayout()
    {
        var typed = Input.AmericanLayout.ToCharArray();
        for (var i = 0; i < Keys.Length; i++)
        {
            if (Keys[i] is <= Key.Space or > Key.Backquote or (>= Key.Digit0 and <= Key.Digit9))
                continue;
            var place = (SDL_Scancode)(FirstPlace + i);
            typed[(int)Keys[i]] = Show((int)SDL_GetKeyFromScancode(place, SDL_Keymod.SDL_KMOD_NONE, key_event: false));
        }
        return typed.Contains('A') ? new(typed) : ReadLatinLayout() ?? Input.AmericanLayout;
    }

    /// <summary>
    /// Keyboards for other scripts bear Latin letters, too: those of the layout that the player switches to for them. Only X11 tells.
    /// </summary>
    private static string? ReadLatinLayout()
    {
        const int mostLayouts = 4, unicode = 0x1000000;
        var display = SDL_GetPointerProperty(SDL_GetWindowProperties(DesktopWindow.Handle), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        for (var layout = 0; layout < mostLayouts && display != 0; layout++)
        {
            var typed = Input.AmericanLayout.ToCharArray();
            foreach (var (first, keys) in X11Rows)
            {
                for (var i = 0; i < keys.Length; i++)
                    typed[keys[i]] = Show((int)XkbKeycodeToKeysym(display, (byte)(first + i), layout, 0) & ~unicode);
            }
            if (typed.Contains('A'))
                return new(typed);
        }
        return null;
    }

    private static char Show(int typed) => typed is > ' ' and <= LastLatin ? char.ToUpperInvariant((char)typed) : '\0';

    [DllImport("libX11.so.6")]
    private static extern nint XkbKeycodeToKeysym(nint display, byte key, int layout, int level);
}
