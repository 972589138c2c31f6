namespace Vyr.Ui;

/// <summary>Cuts a picture instead of stretching it where the screen has another shape.</summary>
public sealed class CoverScreen : Component
{
    private float shown;

    protected override void AfterFrame()
    {
        if (Object.Get<TextureWidget>() is not { Picture: { } picture } widget) return;
        var shape = widget.Width / (float)Math.Max(widget.Height, 1) * picture.Height / picture.Width;
        if (shape == shown) return;
        shown = shape;
        // Heads are high up, so what has to go goes below.
        widget.Part = shape > 1 ? new(0, (1 - 1 / shape) * 0.7f, 1, 1 / shape) : new((1 - shape) / 2, 0, shape, 1);
    }
}
