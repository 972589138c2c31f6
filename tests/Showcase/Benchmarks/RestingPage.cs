using Showcase.Scenes;

namespace Showcase.Benchmarks;

/// <summary>An idle page should cost next to nothing.</summary>
public sealed class RestingPage : FrameBenchmark<FullPage>;

public sealed class FullPage : IShowcaseScene
{
    public string About => "Three hundred widgets that do nothing";

    public void Open()
    {
        var root = UiKit.Open();
        for (var i = 0; i < 100; i++)
        {
            var row = new SceneObject($"Row{i}", root.Object) { LocalPosition = new(-560 + i % 10 * 124, 330 - i / 10 * 72, 0) };
            var ground = row.Add<Sprite>();
            ground.SpriteName = "ButtonQuiet";
            ground.Type = SpriteType.Sliced;
            ground.Size = new(116, 64);
            row.Add<Button>();
            var mark = new SceneObject("Mark", row) { LocalPosition = new(-36, 0, 0) }.Add<Sprite>();
            mark.SpriteName = "Check";
            mark.Size = new(24, 24);
            mark.Depth = 1;
            var label = new SceneObject("Label", row) { LocalPosition = new(14, 0, 0) }.Add<Label>();
            label.Text = $"No. {i}";
            label.Depth = 1;
        }
    }
}
