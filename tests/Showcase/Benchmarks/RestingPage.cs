using Showcase.Scenes;

namespace Showcase.Benchmarks;

/// <summary>Nobody touches the page, so it should cost next to nothing.</summary>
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
            (ground.SpriteName, ground.Type, ground.Size) = ("ButtonQuiet", SpriteType.Sliced, new(116, 64));
            row.Add<Button>();
            var mark = new SceneObject("Mark", row) { LocalPosition = new(-36, 0, 0) }.Add<Sprite>();
            (mark.SpriteName, mark.Size, mark.Depth) = ("Check", new(24, 24), 1);
            var label = new SceneObject("Label", row) { LocalPosition = new(14, 0, 0) }.Add<Label>();
            (label.Text, label.Depth) = ($"No. {i}", 1);
        }
    }
}
