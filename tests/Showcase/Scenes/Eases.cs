/*
 * Draws a cell for each ease type but punch: the curve as a row of dots, and beside it a larger
 * dot that glides up and down by the same ease. At turns time and value into a place in the cell,
 * for the curve and the runner alike, so their heights can be compared.
 */
using static Vyr.Ui.gLisk;

namespace Showcase.Scenes;

public sealed class Eases : IShowcaseScene
{
    private const int Samples = 40;
    private static readonly Vector2 Size = new(116, 84);

    public string About => "The ease types of tweens: each curve, and something that moves by it";

    public void Open()
    {
        var shelf = new Shelf(164, 178, 8);
        foreach (var type in Enum.GetValues<EaseType>().Where(type => type != EaseType.punch))
        {
            var cell = shelf.Add(type.ToString());
            var curve = GetEasingFunction(type);
            // Both ends are included, which makes 41 dots for 40 steps.
            for (var i = 0; i <= Samples; i++)
                Dot(cell, At((float)i / Samples, curve((float)i / Samples)), 3, UiTheme.QuietText);
            // Time 1.12 lies just right of the curve's end. At subtracts half of it, so curve and
            // runner together are centred in the cell, from -65 to 65.
            var runner = Dot(cell, At(1.12f, 0), 12, UiTheme.Accent);
            GliskUtils.MoveToPingPong(runner, At(1.12f, 1), type, 1.5f);
        }
        shelf.Finish();
    }

    /// <summary>Time goes to the right, the value up.</summary>
    private static Vector3 At(float time, float value) => new(new Vector2(time - 0.56f, value - 0.5f) * Size, 0);

    private static SceneObject Dot(SceneObject cell, Vector3 at, int size, Color color)
    {
        var dot = new SceneObject("Dot", cell) { LocalPosition = at }.Add<Sprite>();
        dot.SpriteName = "White";
        dot.Color = color;
        dot.Size = new(size);
        // Larger dots lie in front, so the runner at 12 covers curve dots at 3.
        dot.Depth = size;
        return dot.Object;
    }
}
