using System.Runtime.CompilerServices;

namespace Vyr;

/// <summary>
/// Commands for developers: a line's first word names the command, the others are its arguments. The log shows what was typed
/// and answered, and everything that <see cref="Log"/> lets through.
/// </summary>
public static class DeveloperConsole
{
    private const int MostLines = 500;

    private static readonly Dictionary<string, Func<string[], string>> commands = [];
    private static readonly Queue<string> lines = new();

    /// <summary>Commands may replace it.</summary>
    public static string LogText
    {
        get
        {
            lock (lines)
                return string.Join('\n', lines);
        }
        set
        {
            lock (lines)
            {
                lines.Clear();
                if (value != "")
                    lines.Enqueue(value);
            }
        }
    }

    [ModuleInitializer]
    internal static void Listen() => Log.ConsoleLog += Write;

    /// <summary>Registering a word again replaces its command. The command's result is printed.</summary>
    public static void Register(string word, Func<string[], string> command) => commands[word] = command;

    public static void Submit(string line)
    {
        Write("> " + line);
        var words = line.Split(' ');
        if (!commands.TryGetValue(words[0], out var command))
        {
            Write($"Command {words[0]} not found");
            return;
        }
        try
        {
            Write(command(words[1..]));
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, "Console command " + words[0]);
        }
    }

    /// <summary>Any thread may write.</summary>
    public static void Write(string text)
    {
        lock (lines)
        {
            lines.Enqueue(text);
            if (lines.Count > MostLines)
                lines.Dequeue();
        }
    }
}

/// <summary>Shows the console over the game; the key above Tab opens and closes it.</summary>
public sealed class ConsoleWindow : ToolWindow
{
    private string typed = "";
    private bool isOpen;

    protected override void EachFrame()
    {
        if (Input.WentDown(Key.Backquote))
            isOpen = !isOpen;
    }

    protected override void Draw()
    {
        if (!isOpen)
            return;
        const float line = 21;
        var (width, height) = (Screen.Width - 40f, Screen.Height * 0.5f);
        Window(new(20, 20, width, height), "Console");
        string[] shown = [.. DeveloperConsole.LogText.Split('\n').TakeLast((int)((height - 90) / line))];
        Label(new(12, height - 50 - shown.Length * line, width - 24, shown.Length * line), string.Join('\n', shown));

        var field = new Rect(12, height - 44, width - 24, 32);
        // The key that opens the console types a character too.
        typed = Field(field, typed, out var entered).TrimStart('`');
        if (entered)
        {
            DeveloperConsole.Submit(typed);
            typed = "";
        }
        Focus(field);
    }
}
