namespace Vyr.Ui;

/// <summary>Crops a picture instead of stretching it when its widget has another aspect ratio.</summary>
internal sealed class CoverScreen : Component
{
    /// <summary>The share of a crop in height that comes off the bottom. Heads are near the top.</summary>
    public float cropBelow = 0.7f;

    private float shown;

    protected override void AfterFrame()
    {
        if (Object.Get<TextureWidget>() is not { Picture: { } picture } widget)
            return;
        var shape = widget.Width / (float)Math.Max(widget.Height, 1) * picture.Height / picture.Width;
        if (shape == shown)
            return;
        shown = shape;
        widget.Part = shape > 1 ? new(0, (1 - 1 / shape) * cropBelow, 1, 1 / shape) : new((1 - shape) / 2, 0, shape, 1);
    }
}
