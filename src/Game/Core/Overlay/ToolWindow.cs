namespace Vyr;

/// <summary>
/// An immediate-mode window for developer tools: <c>if (Button(new(20, 40, 100, 40), "Off")) SwitchOff();</c> runs every frame. Positions
/// are in pixels from the upper left corner of the screen, and after <see cref="Window"/> of that window.
/// </summary>
[Rank(AfterFrame = 900)]
public abstract class ToolWindow : Component
{
    private static readonly TextStyle plain = new() { size = 16 };

    private static UiRoot? shared;

    // Controls are identified across frames by kind and rectangle, so that a field keeps its caret.
    private readonly Dictionary<(Type Kind, Rect Place), Control> controls = [];
    private SceneObject? top;
    private Vector2 origin;
    private int depth;

    private sealed class Control(Widget ground, Label label)
    {
        public readonly Widget Ground = ground;
        public readonly Label Label = label;
        public string Given = "";
        public bool WasUsed;
        public int Frame;
    }

    protected abstract void Draw();

    protected override void AfterFrame()
    {
        origin = default;
        depth = 0;
        Root.Height = Screen.Height;
        try
        {
            Draw();
        }
        finally
        {
            foreach (var (key, control) in controls)
            {
                if (control.Frame == Clock.FrameNumber)
                    continue;
                SceneObject.Destroy(control.Ground.Object);
                controls.Remove(key);
            }
        }
    }

    protected override void WhenDisabled()
    {
        SceneObject.Destroy(top);
        top = null;
        controls.Clear();
    }

    protected void Window(Rect place, string title, TextAlign align = TextAlign.Left)
    {
        At<Panel>(place, "PanelSolid");
        origin += new Vector2(place.X, place.Y);
        var heading = At<Label>(new(12, 4, place.Width - 24, 30), "");
        Write(heading, title, plain);
        heading.Label.Align = align;
    }

    protected void Label(Rect place, string text, TextStyle? style = null) => Write(At<Label>(place, ""), text, style ?? plain);

    /// <summary>True in the frame after it was pressed.</summary>
    protected bool Button(Rect place, string text, TextStyle? style = null)
    {
        var control = At<Button>(place, "ButtonQuiet");
        Write(control, text, style ?? plain);
        control.Label.Align = TextAlign.Center;
        control.Label.Overflow = TextOverflow.Shrink;
        var pressed = control.WasUsed;
        control.WasUsed = false;
        return pressed;
    }

    /// <summary>Returns the text as edited.</summary>
    protected string Field(Rect place, string text, TextStyle? style = null) => Field(place, text, out _, style);

    /// <param name="entered">True when the text was submitted with Enter.</param>
    protected string Field(Rect place, string text, out bool entered, TextStyle? style = null)
    {
        var control = At<InputField>(place, "Field");
        var field = control.Ground.Get<InputField>()!;
        control.Label.FontSize = (style ?? plain).size;
        // The caller's text wins, unless the user has typed since the caller last set it.
        if (field.Value == control.Given && text != control.Given)
            field.Value = text;
        control.Given = field.Value;
        entered = control.WasUsed;
        control.WasUsed = false;
        return field.Value;
    }

    /// <summary>Gives the field the keyboard focus.</summary>
    protected void Focus(Rect field) => At<InputField>(field, "Field").Ground.Get<InputField>()!.IsSelected = true;

    private static void Write(Control control, string text, TextStyle style)
    {
        control.Label.Text = text;
        control.Label.FontSize = style.size;
        control.Label.Color = style.color;
    }

    private static UiRoot Root => shared.IsAlive() ? shared : shared = ScreenText.MakeRoot(nameof(ToolWindow), depth: 1100);

    private Control At<TKind>(Rect place, string sprite)
    {
        place = place with { X = place.X + origin.X, Y = place.Y + origin.Y };
        if (!controls.TryGetValue((typeof(TKind), place), out var control))
            controls[(typeof(TKind), place)] = control = Make(typeof(TKind), place, sprite);
        control.Frame = Clock.FrameNumber;
        control.Ground.Depth = depth++;
        control.Label.Depth = depth++;
        return control;
    }

    private Control Make(Type kind, Rect place, string sprite)
    {
        if (!top.IsAlive())
        {
            top = new SceneObject(GetType().Name, Root.Object) { Layer = SceneLayer.DeveloperUI };
            top.Add<Panel>().Depth = Id; // the one that was opened last lies above the others
        }
        var middle = new Vector3(place.X + (place.Width - Screen.Width) / 2f, (Screen.Height - place.Height) / 2f - place.Y, 0);
        var ground = new SceneObject(kind.Name, top) { LocalPosition = middle }.Add<Sprite>();
        ground.SpriteName = sprite;
        ground.Type = SpriteType.Sliced;
        ground.Size = new(place.Width, place.Height);
        var label = new SceneObject("Text", ground.Object).Add<Label>();
        var margin = kind == typeof(Label) ? 0 : 8;
        label.Overflow = TextOverflow.Clamp;
        label.HasTags = false;
        label.Size = new(place.Width - 2 * margin, place.Height);
        label.Align = TextAlign.Left;
        var control = new Control(ground, label);
        if (kind == typeof(Label))
            ground.Enabled = false;
        else if (kind == typeof(Button))
            ground.Object.Add<Button>().Clicked.Add(() => control.WasUsed = true);
        else if (kind == typeof(InputField))
            ground.Object.Add<InputField>().Submitted.Add(_ => control.WasUsed = true);
        else if (kind == typeof(Panel))
            ground.Object.Add<TouchArea>(); // nothing below hears the finger
        return control;
    }
}
