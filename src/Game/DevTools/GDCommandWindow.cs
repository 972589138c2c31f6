using System.Globalization;
using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>
/// The frame of every window that the GM menu opens, and a form that lays itself out from top to bottom. A window keeps its fields as
/// texts and sends one lobby command for each press of a button. Every field and button has an English legend beside it.
/// </summary>
public abstract class GDCommandWindow(string title) : ToolWindow
{
    private const float Margin = 30, Padding = 20, Top = 50, Gap = 8;
    private const float FieldWidth = 240, ButtonHeight = 40;

    private static readonly TextStyle plain = new() { size = 14 };
    private static readonly TextStyle legendStyle = new() { size = 14, color = UiTheme.QuietText };

    private Vector2 pen;
    private float windowW;
    private string? lastFailure;

    protected virtual TextStyle Style => plain;
    protected virtual float RowHeight => 20;
    protected virtual float ButtonWidth => 80;

    private static float scale => GDWindow.scale;

    /// <summary>Throws for a text that is no 32-bit number, which ends the pass before anything is sent.</summary>
    protected static int Int(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    protected static void Send(string command, params object?[] values) => NetController.SendPackage(command, values);

    protected abstract void DrawForm();

    protected sealed override void Draw()
    {
        windowW = Screen.Width - 2 * Margin * scale;
        var windowH = Screen.Height - 2 * Margin * scale;
        Window(new(Margin * scale, Margin * scale, windowW, windowH), title, TextAlign.Center);
        if (Button(new(windowW - 90 * scale, 10 * scale, 80 * scale, 30 * scale), "关闭"))
        {
            SceneObject.Destroy(this);
            return;
        }

        pen = new(Padding, Top);
        try
        {
            DrawForm();
            lastFailure = null;
        }
        catch (Exception error) when (error is FormatException or OverflowException or Newtonsoft.Json.JsonException)
        {
            // A field that is read in every pass fails in every pass.
            if (error.Message != lastFailure)
                EngineLog.Error($"{GetType().Name}: {error.Message}");
            lastFailure = error.Message;
        }
    }

    protected void Note(string text)
    {
        Label(Place(0, windowW / scale - pen.X - Padding, RowHeight), text, Style);
        pen.Y += RowHeight + Gap / 2;
    }

    /// <summary>Tells the developer that the window's commands have no effect on the game's own lobby.</summary>
    protected void NoteUnsupported(string missing) => Note($"The built-in lobby keeps no {missing}, and refuses these commands.");

    protected void Ask(string question, string legend, ref string text)
    {
        Note(question);
        text = Field(Place(0, FieldWidth, RowHeight), text, Style);
        EndRow(FieldWidth, RowHeight, legend);
    }

    protected bool Press(string caption, string legend)
    {
        var isPressed = Button(Place(0, ButtonWidth, ButtonHeight), caption, Style);
        EndRow(ButtonWidth, ButtonHeight, legend);
        return isPressed;
    }

    /// <summary>The following controls stand in the window's right half, from its top.</summary>
    protected void BeginRightColumn() => pen = new(windowW / scale / 2, Top);

    private void EndRow(float width, float height, string legend)
    {
        Label(Place(width + Gap, windowW / scale / 2 - width - Gap - Padding, height), legend, legendStyle);
        pen.Y += height + Gap;
    }

    private Rect Place(float indent, float width, float height) =>
        new((pen.X + indent) * scale, pen.Y * scale, width * scale, height * scale);
}
