namespace Showcase.Scenes;

/// <summary>Heroes that hang in the interface, with widgets behind and before them.</summary>
public sealed class HeroAmongWidgets : IShowcaseScene
{
    public string About => "models drawn among widgets, as the lobby shows its heroes";

    public void Open()
    {
        var root = UiRoot.Create();
        var camera = root.Object.GetInChildren<Camera>()!;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Hex("22355A");
        Panel(root.Object, new(0, -40), 760, 420, 0);
        string[] heroes = ["nova", "rook", "vesper", "lumen", "thorn"];
        for (var i = 0; i < heroes.Length; i++)
        {
            var hero = Assets.Find<ModelAsset>("Models/Players/" + heroes[i])!.Instantiate(root.Object);
            hero.LocalPosition = new((i - 2) * 210, -300, 0);
            hero.LocalEuler = new(0, 180 + (i - 2) * 12, 0);
            hero.LocalScale = new(250);
            hero.SetLayer(root.Object.Layer);
        }
        var front = Panel(root.Object, new(0, -300), 1100, 90, 10);

        // Whatever its place in the hierarchy, a model can follow a widget's draw order.
        Gun(root.Object, -560, front, RenderQueueModifier.RenderType.FRONT);
        Gun(root.Object, 440, front, RenderQueueModifier.RenderType.BACK);
    }

    private static void Gun(SceneObject parent, float x, Widget target, RenderQueueModifier.RenderType side)
    {
        var gun = Assets.Find<ModelAsset>("Models/Weapons/rifle_rail")!.Instantiate(parent);
        gun.LocalPosition = new(x, -320, 0);
        gun.LocalEuler = new(-30, 90, 0);
        gun.LocalScale = new(250);
        gun.SetLayer(parent.Layer);
        var order = gun.Add<RenderQueueModifier>();
        order.m_target = target;
        order.m_type = side;
    }

    private static Sprite Panel(SceneObject parent, Vector2 at, int width, int height, int depth)
    {
        var panel = new SceneObject("Panel", parent) { LocalPosition = new(at, 0) }.Add<Sprite>();
        panel.SpriteName = "Panel";
        panel.Type = SpriteType.Sliced;
        panel.Width = width;
        panel.Height = height;
        panel.Depth = depth;
        return panel;
    }
}
