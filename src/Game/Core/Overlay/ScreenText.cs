namespace Vyr;

/// <summary>The style of debug text, and the screen corner that a list of such lines is anchored to.</summary>
[Authored]
public class TextStyle
{
    public float size = 20;
    public Color color = Color.White;
    public Pivot alignment;
}

/// <summary>
/// Immediate-mode debug text, drawn above everything: each text shows for one frame. Positions are in pixels from the upper left corner
/// of the screen.
/// </summary>
[Rank(AfterFrame = 1000)]
internal sealed class ScreenText : Component
{
    private static ScreenText? shared;

    private readonly List<Label> labels = [];
    private UiRoot root = null!;
    private int used;
    private int frame;

    /// <summary>A pooled label with its text set, ready to be measured and positioned.</summary>
    public static Label Line(string text, TextStyle style, float alpha = 1)
    {
        if (!shared.IsAlive())
        {
            var root = MakeRoot(nameof(ScreenText), depth: 1000);
            SceneObject.Destroy(root.Object.GetInChildren<UiCamera>());
            shared = root.Object.Add<ScreenText>();
            shared.root = root;
        }
        var label = shared.Next();
        label.Text = text;
        label.FontSize = style.size;
        label.Color = style.color.WithAlpha(style.color.A * alpha);
        return label;
    }

    /// <summary>A UI root for developer overlays that survives scene changes.</summary>
    internal static UiRoot MakeRoot(string name, int depth)
    {
        var root = UiRoot.Create(name, SceneLayer.DeveloperUI, cameraDepth: depth);
        root.Object.SurvivesSceneLoads = true;
        root.LeastAspect = 0; // Its units are pixels.
        // Out of reach of cameras that show every layer.
        root.Object.Position = new(0, -depth, 0);
        return root;
    }

    public static void Place(Label line, float x, float y) =>
        line.Object.LocalPosition = new(x - Screen.Width / 2f, Screen.Height / 2f - y, 0);

    private Label Next()
    {
        BeginFrame();
        if (used == labels.Count)
        {
            var label = new SceneObject("line", root.Object) { Layer = SceneLayer.DeveloperUI }.Add<Label>();
            label.Pivot = Pivot.TopLeft;
            label.Overflow = TextOverflow.Free;
            label.HasTags = false;
            label.Effect = TextEffect.Shadow;
            labels.Add(label);
        }
        labels[used].Object.SetActive(true);
        return labels[used++];
    }

    private void BeginFrame()
    {
        if (frame == Clock.FrameNumber)
            return;
        frame = Clock.FrameNumber;
        used = 0;
        root.Height = Screen.Height;
    }

    protected override void AfterFrame()
    {
        BeginFrame();
        for (var i = used; i < labels.Count; i++)
            labels[i].Object.SetActive(false);
    }
}
