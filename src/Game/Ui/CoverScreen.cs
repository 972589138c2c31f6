namespace Vyr.Ui;

/// <summary>Crops a picture instead of stretching it when its widget has another aspect ratio.</summary>
internal sealed class CoverScreen : Component
{
    private float shown;

    protected override void AfterFrame()
    {
        if (Object.Get<TextureWidget>() is not { Picture: { } picture } widget)
            return;
        var shape = widget.Width / (float)Math.Max(widget.Height, 1) * picture.Height / picture.Width;
        if (shape == shown)
            return;
        shown = shape;
        // Faces are near the top of the pictures, so most of the crop comes off the bottom.
        widget.Part = shape > 1 ? new(0, (1 - 1 / shape) * 0.7f, 1, 1 / shape) : new((1 - shape) / 2, 0, shape, 1);
    }
}
