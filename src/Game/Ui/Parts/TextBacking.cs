namespace Vyr.Ui;

/// <summary>Fits its sprite around the printed text of a label with a top-left pivot, and hides it while there is no text.</summary>
internal sealed class TextBacking : Component
{
    public Label label = null!;

    /// <summary>On each side of the text.</summary>
    public Vector2 padding;

    private string? fittedText;

    protected override void AfterFrame()
    {
        if (label.Text == fittedText)
            return;
        fittedText = label.Text;
        var sprite = Get<Sprite>()!;
        sprite.Enabled = fittedText != "";
        sprite.Pivot = Pivot.TopLeft;
        sprite.Size = label.PrintedSize + 2 * padding;
        Object.LocalPosition = new(-padding.X, padding.Y, 0);
    }
}
