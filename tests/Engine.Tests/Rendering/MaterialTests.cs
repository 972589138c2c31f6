namespace Engine.Tests.Rendering;

public sealed class MaterialTests : World
{
    /// <summary>
    /// Transparent is queue 3000, so the first line gives 3020. The tests rely on these defaults,
    /// so a change here must be followed in their numbers.
    /// </summary>
    private static readonly Shader Ghost = new("Ghost", """
        #pragma queue Transparent+20
        #pragma tag RenderType Ghost
        #pragma blend additive
        uniform vec4 _Color = vec4(0.5, 0.25, 0.0, 1.0);
        uniform float _Duration = 2.0;
        uniform sampler2D _MainTex;
        """);

    [Fact]
    public void ARendererChangesItsOwnCopy()
    {
        var shared = new Material(Ghost) { Color = Color.Red };
        var a = new SceneObject("a").Add<MeshRenderer>();
        var b = new SceneObject("b").Add<MeshRenderer>();
        a.SharedMaterial = b.SharedMaterial = shared;

        // Reaching for Material gives this renderer its own copy, so b stays red and the shared
        // queue stays 3020. From then on SharedMaterial returns the copy too.
        a.Material.Color = Color.Blue;
        a.Material.RenderQueue = 2200;
        Assert.Equal(Color.Red, b.SharedMaterial!.Color);
        Assert.Equal((2200, 3020), (a.Material.RenderQueue, shared.RenderQueue));
        Assert.Same(a.Material, a.SharedMaterial);

        // Changing the shader keeps the overrides; assigning another material does not.
        a.Material.Shader = Shader.Plain;
        Assert.Equal((Color.Blue, 2200), (a.Material.Color, a.Material.RenderQueue));
        // Assigning copies the values of the shared material and drops the earlier overrides, but
        // the renderer still does not hold the shared object itself.
        a.Material = shared;
        Assert.Equal((Color.Red, 3020), (a.Material.Color, a.Material.RenderQueue));
        Assert.NotSame(shared, a.Material);
    }

    [Fact]
    public void TheShaderSaysWhatNobodySet()
    {
        var material = new Material(Ghost);
        Assert.Equal(3020, material.RenderQueue);
        Assert.Equal("Ghost", material.Tag("RenderType"));
        Assert.Equal(BlendMode.Additive, material.Blend);
        Assert.Equal(new Color(0.5f, 0.25f, 0), material.Color);
        Assert.Equal(2, material.GetFloat("_Duration"));
        Assert.True(material.HasProperty("_Duration"));
        // A property counts as present only if the shader declares it.
        Assert.False(material.HasProperty("_RimColor"));
    }

    [Fact]
    [Logs("Materials/Test, line 9: The input string")]
    public void AFileSaysHowASurfaceLooks()
    {
        // The file names its shader and texture, so both must be registered before it is read.
        Assets.Add("Shaders/Ghost", new Shader("Shaders/Ghost", Ghost.Code));
        Assets.Add("Textures/Crate", Texture.Black);
        // The ninth line cannot be read as a number. It is reported with file and line, and the
        // 0.75 from the line before stays.
        var material = Material.Read("Materials/Test", """
            shader Ghost        # with a remark
            queue 2200
            blend alpha
            depth off
            keywords RIM WAVES
            _MainTex Textures/Crate
            _Color FF8000
            _Duration 0.75
            _Duration x
            """);
        Assert.Equal(2200, material.RenderQueue);
        Assert.Equal(BlendMode.Alpha, material.Blend);
        // The single line "depth off" changes two things: the test lets everything through, and
        // nothing is written.
        Assert.Equal(DepthTest.Always, material.DepthTest);
        Assert.False(material.WritesDepth);
        Assert.Same(Texture.Black, material.MainTexture);
        Assert.Equal(Color.Hex("FF8000"), material.Color);
        Assert.Equal(0.75f, material.GetFloat("_Duration"));
        Assert.True(material.HasKeyword("WAVES"));
        Assert.Contains("Materials/Test, line 9", Assert.Single(Errors));
    }

    [Fact]
    [Logs("There is no Texture 'Textures/None'; a", "There is no Material 'Materials/None'; a", "There is no ModelAsset 'Models/None'; a")]
    public void WhatIsMissingIsSeenAndSaidOnce()
    {
        for (var i = 0; i < 2; i++)
        {
            Assert.Same(Texture.Checker, Assets.Find<Texture>("Textures/None"));
            Assert.Same(Material.Missing, Assets.Find<Material>("Materials/None"));
            Assert.True(Assets.Find<ModelAsset>("Models/None")!.Instantiate().GetInChildren<MeshRenderer>()!.WorldBounds.Extents.X > 0);
        }
        Assert.Null(Shader.Find("None"));
        Assert.Equal(3, Errors.Count());
    }

    [Fact]
    public void PicturesKeepTheirRowsAndChangeInParts()
    {
        var texture = new Texture(4, 3);
        // The block is given row by row, two pixels each, and red is the lowest byte of a value:
        // 0xFF0000FF is opaque red.
        texture.SetPixels(1, 0, 2, 2, [0xFF0000FF, 0xFF00FF00, 0xFFFF0000, 0xFFFFFFFF]);
        Assert.Equal((Color.Red, Color.Green), (texture.GetPixel(1, 0), texture.GetPixel(2, 0)));
        Assert.Equal((Color.Blue, Color.White), (texture.GetPixel(1, 1), texture.GetPixel(2, 1)));
        Assert.Equal(Color.Clear, texture.GetPixel(1, 2));
        // A block of width 2 at x = 3 would end at 5 in a texture 4 wide. It is refused, not cut
        // off.
        Assert.Throws<ArgumentOutOfRangeException>(() => texture.SetPixels(3, 0, 2, 1, [0, 0]));
    }
}
