using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What the keys type in the player's keyboard layout. The window library reports a key by its place, and does not say what stands on it.
/// </summary>
internal static unsafe class KeyboardLayout
{
    private const int CoreKeyboard = 0x100, MostLayouts = 4, LastLatin = 0x24F, UnicodeKeysym = 0x1000000;

    /// <summary>X11's numbers of the keys, row by row, under their American names.</summary>
    private static readonly (int First, string Keys)[] Rows =
        [(20, "-="), (24, "QWERTYUIOP[]"), (38, "ASDFGHJKL;'`"), (51, "\\ZXCVBNM,./")];

    /// <summary>One character for each number of a <see cref="Key"/>. The American layout where nothing else is known.</summary>
    public static string Read() => X11.LibraryDisplay is not 0 and var display ? Read(display) : Input.AmericanLayout;

    private static string Read(nint display)
    {
        var state = stackalloc byte[32];
        XkbGetState(display, CoreKeyboard, state);
        // Keyboards for other scripts bear Latin letters too: those of the layout that the player switches to for them.
        int current = state[0];
        for (var layout = current; layout < current + MostLayouts; layout++)
        {
            var characters = Read(display, layout % MostLayouts);
            if (characters.Contains('A'))
                return characters;
        }
        return Input.AmericanLayout;
    }

    private static string Read(nint display, int layout)
    {
        var characters = Input.AmericanLayout.ToCharArray();
        foreach (var (first, keys) in Rows)
        {
            for (var i = 0; i < keys.Length; i++)
            {
                var typed = (int)XkbKeycodeToKeysym(display, first + i, layout, 0) & ~UnicodeKeysym;
                characters[keys[i]] = typed is > ' ' and <= LastLatin ? char.ToUpperInvariant((char)typed) : '\0';
            }
        }
        return new(characters);
    }

    [DllImport("libX11.so.6")]
    private static extern int XkbGetState(nint display, uint device, byte* state);

    [DllImport("libX11.so.6")]
    private static extern nint XkbKeycodeToKeysym(nint display, int key, int layout, int level);
}
