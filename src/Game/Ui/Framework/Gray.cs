namespace Vyr.Ui;

/// <summary>Greys out all widgets under its object until the component is destroyed.</summary>
public sealed class Gray : Component
{
    private readonly Dictionary<Widget, Color> olds = [];

    /// <summary>Also darkens labels.</summary>
    [NotAuthored] public bool bLabel;

    public static bool IsGray(SceneObject ob) => ob.Get<Gray>() != null;

    public static void StartGray(SceneObject ob) => StartGray(ob, false);

    public static void StartGray(SceneObject ob, bool bLabel)
    {
        if (!IsGray(ob))
            ob.Add<Gray>().bLabel = bLabel;
    }

    public static void StartGray(Button ob) => StartGray(ob, false);

    /// <summary>Also disables the button.</summary>
    public static void StartGray(Button ob, bool bLabel)
    {
        if (IsGray(ob.Object))
            return;
        // The button's colour tween would overwrite the grey.
        ob.ShowNormalNow();
        StartGray(ob.Object, bLabel);
        if (ob.Get<TouchArea>() is { } area)
            area.Enabled = false;
    }

    public static void StopGray(SceneObject ob) => SceneObject.DestroyNow(ob.Get<Gray>());

    public static void StopGray(Button ob)
    {
        if (!IsGray(ob.Object))
            return;
        StopGray(ob.Object);
        if (ob.Get<TouchArea>() is { } area)
            area.Enabled = true;
    }

    public static void SetGray(Button ob, bool isGray)
    {
        if (isGray)
            StartGray(ob);
        else
            StopGray(ob);
    }

    protected override void WhenStarted()
    {
        foreach (var widget in Widgets())
        {
            var color = olds[widget] = widget.Color;
            // The UI shader desaturates a picture whose tint has no red.
            if (widget is not Label)
                widget.Color = new(0, color.G, color.B, color.A);
            else if (bLabel)
                widget.Color = new(0.2f * color.R, 0.2f * color.G, 0.2f * color.B, color.A);
        }
    }

    protected override void WhenDestroyed()
    {
        foreach (var widget in Widgets())
            if (olds.TryGetValue(widget, out var color))
                widget.Color = color;
    }

    private List<Widget> Widgets() => Object.GetAllInChildren<Widget>(includeInactive: true);
}
