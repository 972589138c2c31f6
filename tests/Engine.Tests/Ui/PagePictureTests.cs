using Engine.Tests.Rendering;

namespace Engine.Tests;

public sealed class PagePictureTests : World, IClassFixture<HiddenWindow>
{
    private readonly RenderTexture picture = new(100, 100);

    public PagePictureTests()
    {
        Screen.Width = 100;
        Screen.Height = 100;
    }

    private Color At(int x, int y)
    {
        Span<byte> rgba = stackalloc byte[4];
        RenderTexture.Bind(picture);
        Gpu.ReadPixels(50 + x, 50 + y, 1, 1, rgba);
        RenderTexture.Bind(null);
        return Color.FromBytes(rgba[0], rgba[1], rgba[2], rgba[3]);
    }

    [PictureFact]
    public void WidgetsAndModelsCoverEachOtherInOrderAndStayInsideTheirPanel()
    {
        var root = UiRoot.Create();
        root.Height = 100;
        root.LeastAspect = 0;
        var camera = root.Object.Find("Camera")!.Get<Camera>()!;
        camera.Target = picture;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Black;
        var panel = new SceneObject("Panel", root.Object).Add<Panel>();
        panel.Clips = true;
        panel.ClipSize = new(80, 60);

        Sprite Plate(string name, int size, Color color, int depth)
        {
            var sprite = new SceneObject(name, panel.Object).Add<Sprite>();
            sprite.SpriteName = "White";
            sprite.Size = new(size, size);
            sprite.Color = color;
            sprite.Depth = depth;
            return sprite;
        }

        var high = Plate("high", 20, Color.Yellow, 1);
        var low = Plate("low", 90, Color.Red, 0);
        var model = new SceneObject("model", low.Object).Add<MeshRenderer>();
        model.Mesh = new(Shapes.Quad(40, 40, stands: true));
        model.SharedMaterial = new(Assets.Find<Shader>("Shaders/Unlit")) { Color = Color.Green, Cull = CullMode.Off };
        Frames();
        Assert.Equal(Color.Yellow, At(0, 0));
        Assert.Equal(Color.Green, At(15, 0));
        Assert.Equal(Color.Red, At(35, 0));
        Assert.Equal(Color.Red, At(38, 0));
        Assert.Equal(Color.Black, At(42, 0));
        Assert.Equal(Color.Red, At(0, 28));
        Assert.Equal(Color.Black, At(0, 32));

        // Scrolled partly out of the clip rectangle, then half faded.
        panel.Object.LocalPosition = new(0, 20, 0);
        panel.ClipOffset = new(0, -20);
        Frames();
        Assert.Equal((Color.Yellow, Color.Black), (At(0, 20), At(0, 32)));
        panel.Alpha = 0.5f;
        Frames();
        Assert.Equal(0.5f, At(35, 0).R, 0.01f);

        // A tint without red draws in greyscale.
        panel.Alpha = 1;
        high.Color = new(0, 1, 0.5f);
        Frames();
        Assert.Equal(0, Vector4.Distance(new(0.75f, 0.75f, 0.75f, 1), At(0, 20).AsVector()), 0.02f);
        Assert.Empty(Errors);
    }

    [PictureFact]
    public void LettersAreDrawnInTheirColour()
    {
        var root = UiRoot.Create();
        root.Height = 100;
        root.LeastAspect = 0;
        var camera = root.Object.Find("Camera")!.Get<Camera>()!;
        camera.Target = picture;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Black;
        var label = new SceneObject("Label", root.Object).Add<Label>();
        label.Size = new(100, 100);
        label.FontSize = 90;
        label.Bold = true;
        label.Text = "[00FF00]I[-]";
        Frames();
        Assert.Equal((Color.Green, Color.Black), (At(0, 0), At(30, 0)));
    }
}
