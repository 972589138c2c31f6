/*
 * Draws small scenes into a 64 by 64 picture and compares single pixels with the expected colours.
 * One hidden window serves the whole class and supplies the graphics context, while the picture is
 * made anew for each test. The usual path is Look for a camera, Plate for something to see, Frames
 * to draw and Middle to read a pixel back. The smoothstep test reads shader source instead, and
 * another compiles the shader variants without looking at pixels.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine.Tests.Rendering;

/// <summary>A test that reads pixels. It needs a display, if only a virtual one.</summary>
public sealed class PictureFactAttribute : FactAttribute
{
    /// <summary>
    /// Setting Skip here makes xUnit report the test as skipped. Only Linux is asked for a display,
    /// and an empty DISPLAY counts as none.
    /// </summary>
    public PictureFactAttribute()
    {
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "")
            Skip = "There is no screen";
    }
}

/// <summary>One hidden window for all tests of a class.</summary>
public sealed class HiddenWindow : IDisposable
{
    /// <summary>
    /// xUnit makes the fixture before the first test of the class and disposes of it after the
    /// last, so the window outlives the single tests.
    /// </summary>
    public HiddenWindow() => GameWindow.Open(new() { IsHidden = true, Width = 64, Height = 64, VSync = false });
    public void Dispose() => GameWindow.Close();
}

public sealed class PictureTests : World, IClassFixture<HiddenWindow>
{
    private readonly RenderTexture picture = new(64, 64);

    public PictureTests()
    {
        Quality.ShadowSize = 256;
        Assert.True(GameWindow.IsOpen);
    }

    /// <summary>
    /// The camera stands 5 in front of the origin, where Plate puts its quad, and draws into the
    /// picture instead of the window.
    /// </summary>
    private Camera Look(Color background)
    {
        var camera = new SceneObject("Eye") { Position = new(0, 0, -5) }.Add<Camera>();
        camera.Clear = ClearMode.Color;
        camera.Background = background;
        camera.Target = picture;
        return camera;
    }

    private Color Middle(int x = 32, int y = 32)
    {
        Span<byte> rgba = stackalloc byte[4];
        // ReadPixels takes from whatever is bound, so the picture is bound first, and the window's
        // buffer is put back for later drawing.
        RenderTexture.Bind(picture);
        Gpu.ReadPixels(x, y, 1, 1, rgba);
        RenderTexture.Bind(null);
        return Color.FromBytes(rgba[0], rgba[1], rgba[2], rgba[3]);
    }

    /// <summary>
    /// Back faces are culled explicitly, because some tests depend on the plate having just one
    /// visible side.
    /// </summary>
    private static MeshRenderer Plate(Color color, string shader = "Unlit")
    {
        var plate = new SceneObject("Plate").Add<MeshRenderer>();
        plate.Mesh = new(Shapes.Quad(4, 4, stands: true));
        plate.SharedMaterial = new(Assets.Find<Shader>("Shaders/" + shader)) { Color = color, Cull = CullMode.Back };
        return plate;
    }

    [PictureFact]
    public void TheVisibleSideIsDrawnAndTheOtherIsNot()
    {
        Look(Color.Blue);
        var plate = Plate(Color.Red);
        Frames();
        Assert.Equal(Color.Red, Middle());
        // Half a turn shows the plate's back, which is culled, so the background is left.
        plate.Object.Euler = new(0, 180, 0);
        Frames();
        Assert.Equal(Color.Blue, Middle());
        // A mirroring transform must not flip the culled side.
        plate.Object.Euler = Vector3.Zero;
        plate.Object.LocalScale = new(-1, 1, 1);
        Frames();
        Assert.Equal(Color.Red, Middle());
    }

    [PictureFact]
    public void UpIsUpInPicturesAndTextures()
    {
        Look(Color.Blue);
        var plate = Plate(Color.White);
        // The array starts with the first row, so green must appear at y = 44 and red at y = 20.
        // Point filtering keeps the two from blending, which an exact comparison needs.
        plate.SharedMaterial!.MainTexture = new(1, 2, [Color.Green.ToRgba8(), Color.Red.ToRgba8()]) { Filter = TextureFilter.Point };
        Frames();
        Assert.Equal((Color.Green, Color.Red), (Middle(32, 44), Middle(32, 20)));
    }

    [PictureFact]
    public void ARenderTextureThatIsReadBeforeItIsDrawnDoesNotCatchTheDraw()
    {
        Look(Color.Blue);
        // Nothing has ever drawn into this texture. If getting it ready for reading left it bound
        // as the target, the plate would land in it and the picture would stay blue.
        Plate(Color.White).SharedMaterial!.MainTexture = new RenderTexture(8, 8, TextureFormat.Rgb565);
        Frames();
        Assert.NotEqual(Color.Blue, Middle());
    }

    [PictureFact]
    public void NothingIsDrawnOutsideOfAClip()
    {
        var camera = Look(Color.Blue);
        camera.IsOrthographic = true;
        camera.HalfHeight = 1;
        var plate = Plate(Color.Red);
        // The clip covers x from 0 to 1. With a half height of 1 and a square picture, pixel 16
        // lies at x = -0.5 and is cut away, while pixel 48 lies at 0.5 and is kept.
        plate.Clip = new(0, -1, 1, 2);
        Frames();
        Assert.Equal((Color.Blue, Color.Red), (Middle(16), Middle(48)));
    }

    [PictureFact]
    public void EveryShaderCompilesInEveryVariant()
    {
        Look(Color.Black);
        var names = BuiltInShaders.Names.ToList();
        Assert.Contains("Shaders/Lit", names);
        foreach (var shader in names.ConvertAll(name => Assets.Find<Shader>(name)!))
        {
            // Files without both stages are includes.
            if (shader.Source.Text.Split("void main()").Length < 3)
                continue;
            for (var pass = 0; pass < shader.PassCount; pass++)
            {
                // Counts through the on and off states of the shader's keywords, one bit each:
                // three keywords give 8 masks, and with the four sets below 32 programs a pass.
                for (var keywords = 0u; keywords < 1u << shader.Source.Keywords.Length; keywords++)
                {
                    foreach (var built in new[]
                    {
                        0u,
                        ShaderSource.Skinned,
                        ShaderSource.Lightmapped | ShaderSource.PointLit,
                        ShaderSource.Probed | ShaderSource.LiveLit,
                    })
                        shader.Program(keywords | built, pass);
                }
            }
        }
        // A shader that does not compile is logged and replaced, so the errors are what tells of
        // it.
        Assert.Empty(Errors);
    }

    /// <summary>What a smoothstep with falling edges returns is up to the driver: some give 0, and what it draws is gone.</summary>
    [Fact]
    public void EverySmoothstepRises()
    {
        // The pattern takes the first two arguments only when they hold no comma or bracket, so
        // calls with nested expressions are not looked at.
        var steps = BuiltInShaders.Names.SelectMany(name =>
            Regex.Matches(Assets.Find<Shader>(name)!.Code, @"smoothstep\((?<low>[^,()]+), (?<high>[^,()]+),")).ToList();
        // Assert.All passes on an empty list, so a pattern that no longer matches must fail here.
        Assert.NotEmpty(steps);
        Assert.All(steps, static step =>
        {
            string low = step.Groups["low"].Value, high = step.Groups["high"].Value;
            // Catches edges such as "a, a - 0.1", which fall whatever a is. Plain numbers are
            // compared below, and other expressions pass unjudged.
            Assert.DoesNotContain(low + " - ", high);
            if (float.TryParse(low, CultureInfo.InvariantCulture, out var from) && float.TryParse(high, CultureInfo.InvariantCulture, out var to))
                Assert.True(from < to, $"{step} falls");
        });
    }

    [PictureFact]
    [Logs("does not compile")]
    public void ADamagedShaderIsReplacedAndCanBeMendedWhileItRuns()
    {
        Look(Color.Blue);
        var plate = Plate(Color.Red);
        var shader = new Shader("Broken", "void main() { this is no program }");
        plate.SharedMaterial!.Shader = shader;
        Frames(3);
        Assert.True(Middle() != Color.Blue, string.Join("\n", Log));
        Assert.Contains("Broken", Assert.Single(Errors));
        // The same Shader object gets new code, so the plate is mended without its material being
        // touched and keeps its red.
        shader.Reload(Assets.Find<Shader>("Shaders/Unlit")!.Code);
        Frames();
        Assert.Equal(Color.Red, Middle());
    }

    [PictureFact]
    public void SixteenBitTargetsRoundTheirColours_AlsoWhenMultisampled()
    {
        var camera = Look(Color.Black);
        // The second number is the highest value of the red channel: 31 for five bits and 15 for
        // four.
        foreach (var (format, steps) in new[] { (TextureFormat.Rgb565, 31), (TextureFormat.Rgba5551, 31), (TextureFormat.Rgba4444, 15) })
        {
            if (!RenderTexture.Supports(format))
                continue;
            camera.Target = new(64, 64, format, samples: 4);
            // The colour lies at 1.4 steps, so rounding gives 1. Rounding up would give 2, and a
            // target that kept more bits would give 1.4; both miss the range below.
            camera.Background = new(1.4f / steps, 0, 0);
            Frames();
            // Middle reads only the picture, so the multisampled target is copied there first.
            Painter.Blit(camera.Target, picture);
            Assert.InRange(Middle().R * steps, 0.9f, 1.1f);
        }
        // The loop skips formats that are not supported, so this makes sure that at least one was
        // really tested.
        Assert.True(RenderTexture.Supports(TextureFormat.Rgba4444));
    }

    [PictureFact]
    public void ALightCamerasShadowTakesTheGlobalColour()
    {
        var eye = Look(Color.Blue);
        var sun = new SceneObject("Sun") { Position = new(0, 0, -30) }.Add<Light>();
        var light = eye.ShadowCamera = sun.Object.Add<Camera>();
        // The camera is switched off so that it draws no picture of its own. The repeated call
        // below has it fill the shadow map instead.
        light.Enabled = false;
        light.IsOrthographic = true;
        // The plate is 30 from the light, so a depth of 60 takes it in with room to spare.
        light.Far = 60;
        light.Target = new(64, 64, TextureFormat.Depth, samples: 4) { ComparesDepth = true };
        light.CallEvery(0, 0.001f, light.RenderShadowMap);
        Plate(Color.White, "Lit");
        Frames(3);
        var lit = Middle();

        // The second plate is between the light and the first one but behind the eye, so it shades
        // without being seen.
        Plate(Color.White, "Lit").Object.Position = new(0, 0, -20);
        Shader.Globals.Set("_ShadowColor", Color.Red);
        Frames(3);
        var shaded = Middle();
        // The globals are shared by the shaders, so the colour is put back before the check, which
        // may throw.
        Shader.Globals.Set("_ShadowColor", Color.Black);
        // A red shadow leaves the red channel nearly as it was and takes at least a fifth from
        // green.
        Assert.True(shaded.R > lit.R * 0.95f && shaded.G < lit.G * 0.8f, $"{shaded} after {lit}");
    }

    [PictureFact]
    public void TheSunShadesWhatStandsBehindSomething()
    {
        Look(Color.Blue);
        var sun = new SceneObject("Sun") { Forward = Vector3.UnitZ }.Add<Light>();
        var wall = Plate(Color.White, "Lit");
        Frames();
        var lit = Middle();
        // The box stands behind the eye, so it can change the middle pixel only through its
        // shadow.
        var blind = new SceneObject("Blind") { Position = new(0, 0, -20) }.Add<MeshRenderer>();
        blind.Mesh = new(Shapes.Box(new(3, 3, 1)));
        blind.SharedMaterial = wall.SharedMaterial;
        Frames();
        var shaded = Middle();
        Assert.True(shaded.R < lit.R * 0.8f, $"{shaded} after {lit}");
        // Static casters are cached until one is removed, added or moved.
        Frames(30);
        Assert.Equal(shaded, Middle());
        blind.Enabled = false;
        Frames();
        Assert.Equal(lit, Middle());
        blind.Enabled = true;
        Frames();
        Assert.Equal(shaded, Middle());
        // The sun shines along z, so a box 3 wide that moves 20 aside no longer shades the middle.
        // A cached shadow that was not renewed would still be there.
        blind.Object.Position += new Vector3(20, 0, 0);
        Frames();
        Assert.Equal(lit, Middle());
        // The box goes back to where it shaded the wall, so only the switch on the light explains
        // the lit pixel.
        blind.Object.Position -= new Vector3(20, 0, 0);
        sun.CastsShadow = false;
        Frames();
        Assert.Equal(lit, Middle());
    }

    [PictureFact]
    public void FiltersAndReplacementShadersChangeAPicture()
    {
        var camera = Look(Color.Blue);
        var plate = Plate(Color.Red);
        camera.Object.Add<Swapper>();
        Frames();
        // The filter swaps red and green. The corner shows the background, which stays blue, and
        // the red plate turns green. Alpha is evened out because it is not under test.
        Assert.Equal(new Color(0, 0, 1), Middle(2, 2).WithAlpha(1));
        Assert.Equal(new Color(0, 1, 0), Middle().WithAlpha(1));

        camera.Object.Get<Swapper>()!.Enabled = false;
        // Replace must find this text exactly as Unlit has it. If that shader is reworded, nothing
        // is swapped, the plate is drawn with its own colour and the last check fails.
        var white = new Shader("White",
            "#pragma tag Kind Solid\n" + Assets.Find<Shader>("Shaders/Unlit")!.Code.Replace("texture(_MainTex, uv) * color", "vec4(1.0)"));
        // Only things whose material has the same value for the tag are drawn with the
        // replacement. The plate has no Kind yet, so it is left out and the background shows.
        camera.SetReplacement(white, "Kind");
        Frames();
        Assert.Equal(Color.Blue, Middle());
        plate.SharedMaterial!.SetTag("Kind", "Solid");
        Frames();
        Assert.Equal(Color.White, Middle());
    }

    [PictureFact]
    public void AProjectorMarksWhatItMeets()
    {
        Look(Color.Blue);
        Plate(Color.Green, "Lit");
        Frames();
        var middle = Middle();
        var edge = Middle(50);
        var projector = new SceneObject("Projector") { Position = new(0, 0, -3) }.Add<Projector>();
        // The mark reaches 0.5 from the axis, so the middle turns red while pixel 50 keeps its
        // former colour.
        projector.HalfHeight = 0.5f;
        projector.Material.Color = Color.Red;
        Frames();
        Assert.Equal((Color.Red, edge), (Middle(), Middle(50)));
        // Receivers is a mask of layers. The plate is on layer 0, so a mask with layer 7 alone
        // leaves it as it was.
        projector.Receivers = 1 << 7;
        Frames();
        Assert.Equal(middle, Middle());
    }

    [PictureFact]
    public void LightmapsAndProbesTakeThePlaceOfTheSky()
    {
        Look(Color.Blue);
        var plate = Plate(Color.White, "Lit");
        plate.Mesh!.SetUv2([new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        Lightmap.All.Add(new(new(2, 1, [Color.Red.ToRgba8(), Color.Green.ToRgba8()]) { Filter = TextureFilter.Point }));
        plate.LightmapIndex = 0;
        // Only the right half of the map.
        plate.LightmapPlace = new(0.5f, 1, 0.5f, 0);
        Frames();
        Assert.True(Middle() is { G: > 0.8f, R: < 0.4f }, $"{Middle()}");

        // An index of -1 takes the plate off the lightmap, so the probes light it from here on.
        // The light added below is too weak to show.
        plate.LightmapIndex = -1;
        plate.ReceivesShadow = true;
        new SceneObject("Dark").Add<Light>().Intensity = 0.0001f;
        var red = new float[27];
        red[0] = 0.5f;
        // The plate stands at the first probe. The dark one is 100 away, so the red must win.
        LightProbes.Set([Vector3.Zero, new(100, 0, 0)], [red, new float[27]]);
        Frames();
        Assert.True(Middle() is { R: > 0.4f, G: < 0.35f }, $"{Middle()}");
    }

    [PictureFact]
    public void LiveLightChangesWhileTheSceneRunsAlsoOnJoinedThings()
    {
        Look(Color.Blue);
        new SceneObject("Dark").Add<Light>().Intensity = 0.0001f;
        var red = Color.Red.ToRgba8();
        var green = Color.Green.ToRgba8();
        var map = new Texture(2, 1, [red, green]) { Filter = TextureFilter.Point };
        Lightmap.Live.Add(map);
        var world = new SceneObject("World");
        for (var i = 0; i < 2; i++)
        {
            var plate = Plate(Color.White, "Lit");
            plate.Object.SetParent(world);
            // The plates are 4 wide and stand at x = -2 and x = 2, so they meet in the middle:
            // pixel 16 lies on the left one and pixel 48 on the right.
            plate.Object.LocalPosition = new(i * 4 - 2, 0, 0);
            plate.Mesh!.SetUv2([new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
            plate.LiveLightIndex = 0;
            // The shift of 0 or 0.5 gives the left plate the first pixel of the map and the right
            // plate the second.
            plate.LiveLightPlace = new(0.5f, 1, i * 0.5f, 0);
        }
        Check(left: red, right: green);
        // Only the map changes here. The plates must follow without being told.
        map.SetPixels(0, 0, 2, 1, [green, red]);
        Check(left: green, right: red);
        // Joining must keep each plate's own place in the map; otherwise both halves would show
        // one colour.
        Assert.NotEqual(0, BatchRenderer.Combine(world));
        Check(left: green, right: red);

        void Check(uint left, uint right)
        {
            Frames();
            // Asks of both sides whether they are red, and the next line whether they are green,
            // so a mixture or a dark plate fails too.
            Assert.Equal((left == red, right == red), (Middle(16) is { R: > 0.8f, G: < 0.7f }, Middle(48) is { R: > 0.8f, G: < 0.7f }));
            Assert.Equal((left == green, right == green), (Middle(16) is { G: > 0.8f, R: < 0.7f }, Middle(48) is { G: > 0.8f, R: < 0.7f }));
        }
    }

    [PictureFact]
    public void OneCamerasPictureLiesOverAnothers()
    {
        var world = new SceneObject("World") { Position = new(0, 0, -5) }.Add<Camera>();
        world.Clear = ClearMode.Color;
        world.Background = Color.Blue;
        var over = new SceneObject("Over") { Position = new(0, 0, -5) }.Add<Camera>();
        // Clearing only the depth keeps the blue of the first camera, and the greater Depth makes
        // this one draw after it.
        over.Clear = ClearMode.DepthOnly;
        over.Depth = 1;
        // The inner assignment gives the first camera layer 3 alone, and the second gets the rest.
        // The plate on layer 0 is therefore drawn only by the second.
        over.CullingMask = ~(world.CullingMask = 1 << 3);
        Plate(Color.Red).Object.LocalScale = new(0.5f);
        // The back buffer is undefined after a swap.
        (Color, Color) seen = default;
        // The pixels are read within the frame, while the window's buffer still holds what was
        // drawn.
        Host.Attach(FramePhase.Overlay, () => seen = (OnScreen(32), OnScreen(2)));
        Frames();
        Assert.Equal((Color.Red, Color.Blue), seen);

        static Color OnScreen(int x)
        {
            Span<byte> rgb = stackalloc byte[4];
            Gpu.ReadPixels(x, 32, 1, 1, rgb);
            return Color.FromBytes(rgb[0], rgb[1], rgb[2]);
        }
    }

    [PictureFact]
    public void RecordedDrawingRunsAtItsMoment()
    {
        var camera = Look(Color.Blue);
        var plate = Plate(Color.Red);
        // The plate is off, so the camera itself does not draw it. Green can come only from the
        // recorded list and its own material.
        plate.Enabled = false;
        var list = new CommandBuffer();
        list.Draw(plate, new Material(Assets.Find<Shader>("Shaders/Unlit")) { Color = Color.Green });
        camera.Add(CameraEvent.AfterOpaque, list);
        Frames();
        Assert.Equal(Color.Green, Middle());
        // With the list removed nothing draws the plate any more, so the background returns.
        camera.Remove(CameraEvent.AfterOpaque, list);
        Frames();
        Assert.Equal(Color.Blue, Middle());
    }

    [PictureFact]
    public void ACameraMayAskAnotherForItsPictureFirst()
    {
        var camera = Look(Color.Blue);
        var plate = Plate(Color.White);
        var mirror = camera.Object.Add<Mirror>();
        mirror.Other = new SceneObject("Other") { Position = new(100, 0, 0) }.Add<Camera>();
        // The other camera is off, so it draws only when Mirror asks for it.
        mirror.Other.Enabled = false;
        mirror.Other.Clear = ClearMode.Color;
        mirror.Other.Background = Color.Green;
        mirror.Other.Target = new(8, 8);
        plate.SharedMaterial!.MainTexture = mirror.Other.Target;
        Frames();
        // The green middle shows that the other picture was ready in time. The blue corner shows
        // that the first camera went back to its own target and background afterwards.
        Assert.Equal((Color.Green, Color.Blue), (Middle(), Middle(2, 2)));
    }

    private sealed class Mirror : Component, ICameraListener
    {
        public Camera Other = null!;
        /// <summary>
        /// Runs a whole camera inside the work of another, after culling and before drawing, so the
        /// texture is filled by the time the plate uses it.
        /// </summary>
        public void BeforeDrawing(Camera camera) => Other.Render();
    }

    private sealed class Swapper : Component, IImageFilter
    {
        /// <summary>
        /// The swizzle grba exchanges red and green and leaves blue and alpha. It depends on the
        /// exact wording of the Copy shader, since Replace changes nothing when the text is not
        /// found.
        /// </summary>
        private readonly Material material = new(
            new Shader("Swap", Assets.Find<Shader>("Shaders/Copy")!.Code.Replace("texture(_MainTex, uv)", "texture(_MainTex, uv).grba")));
        public void Filter(RenderTexture source, RenderTexture? target) => Painter.Blit(source, target, material);
    }
}
