using System.Collections;
using System.Diagnostics;

namespace Engine;

/// <summary>
/// Draws things where nobody sees them, before a player does. Drivers finish a program only at its first draw, and a software renderer
/// compiles it anew for each blend mode, kind of texture and vertex format, which takes up to 0.3 s.
/// </summary>
public static class ShaderWarmUp
{
    /// <summary>What a frame may spend. A single program may take longer.</summary>
    private const double FrameMs = 8;

    private static readonly int ShadowMap = Shader.PropertyId("_ShadowMap");
    private static readonly RenderTexture ShadowSample = new(4, 4, TextureFormat.Depth) { ComparesDepth = true };
    private static readonly RenderTexture ShadowCopy = new(4, 4, TextureFormat.Depth) { ComparesDepth = true };

    // Whether a width or height is a power of two makes another kind of texture. These are like an atlas, an effect and the screen.
    private static readonly Texture Atlas = new(4, 3, hasMipmaps: true) { Wrap = TextureWrap.Clamp };
    private static readonly Texture Square = new(4, 4, hasMipmaps: true);
    private static readonly RenderTexture Picture = new(5, 3, hasDepth: false);

    private static readonly Mesh Solid = new(Shapes.Box(Vector3.One)), Skinned = MakeSkinned(), Flat = MakeFlat();
    private static readonly DrawQueue Queue = new();

    /// <summary>All scene shaders, over as many frames as it takes. Image filters warm up their own.</summary>
    public static IEnumerator Shaders() => Spread(DrawShaders());

    /// <summary>
    /// The materials that the scene can show, those of switched-off objects included: pooled effects are drawn here for the first time.
    /// </summary>
    public static IEnumerator Scene() => Spread(DrawScene());

    internal static void Run(Shader shader)
    {
        foreach (var _ in DrawShader(shader))
        {
        }
    }

    private static IEnumerator Spread(IEnumerable<bool> draws)
    {
        if (!Gpu.IsPresent)
            yield break;
        var start = Stopwatch.GetTimestamp();
        foreach (var _ in draws)
        {
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds < FrameMs)
                continue;
            yield return null;
            start = Stopwatch.GetTimestamp();
        }
    }

    private static IEnumerable<bool> DrawShaders()
    {
        foreach (var path in BuiltInShaders.Names)
        {
            if (Assets.TryFind<Shader>(path) is not { } shader || shader.Tag("RenderType") == null)
                continue;
            foreach (var draw in DrawShader(shader))
                yield return draw;
        }
    }

    private static IEnumerable<bool> DrawShader(Shader shader)
    {
        // Files without both stages are includes.
        if (shader.Source.Text.Split("void main()").Length < 3)
            yield break;
        var material = new Material(shader);
        // Only widgets are premultiplied. A keyword says how many textures they share.
        if (material.Blend == BlendMode.Premultiplied)
        {
            var sheets = (from property in shader.Source.Properties where property.Type == "sampler2D" select property.Name).ToList();
            sheets.ForEach(sheet => material.Set(sheet, Atlas));
            yield return Draw(material, Flat, isWidget: true);
            foreach (var keyword in shader.Source.Keywords)
            {
                material.SetKeyword(keyword, true);
                yield return Draw(material, Flat, isWidget: true);
                foreach (var sheet in sheets.Take(2))
                {
                    material.Set(sheet, Square);
                    yield return Draw(material, Flat, isWidget: true);
                    material.Set(sheet, Atlas);
                }
                material.SetKeyword(keyword, false);
            }
            yield break;
        }
        var isInScene = shader.Tag("RenderType") != null;
        if (!isInScene && shader.Tag("ShadowMode") != null)
        {
            // It replaces the casters' own shaders.
            yield return DrawShadow(shader, Solid);
            yield return DrawShadow(shader, Solid, copies: 2);
            yield return DrawShadow(shader, Skinned);
            yield break;
        }
        if (!isInScene)
            material.MainTexture = Picture;
        for (var isLit = 0; isLit <= (shader.IsLit ? 1 : 0); isLit++)
        {
            yield return Draw(material, Solid, isLit: isLit == 1);
            if (shader.IsLit && shader.Tag("ShadowMode") != null)
                yield return Draw(material, Skinned, isLit: isLit == 1);
        }
    }

    private static IEnumerable<bool> DrawScene()
    {
        HashSet<(Material, bool IsWidget, int? Format)> drawn = [];
        foreach (var renderer in Engine.Scene.All<Renderer>(includeInactive: true))
        {
            if (!renderer.IsAlive() || renderer is SkinnedRenderer or PanelMesh)
                continue;
            var own = (renderer as MeshRenderer)?.Mesh.OrNull();
            var isWidget = IsAmongWidgets(renderer);
            for (var section = 0; section < Math.Max(renderer.MaterialCount, 1); section++)
            {
                var material = renderer.MaterialOf(section);
                // Only silhouettes are solid without a mesh of their own. An empty mesh is filled at its first use.
                var mesh = own is { Triangles.Length: 0 } ? Flat : own ?? (material.Blend == BlendMode.Off ? Skinned : null);
                if (!drawn.Add((material, isWidget, mesh?.Format)))
                    continue;
                yield return Draw(material, mesh, isWidget);
                if (own == null || isWidget || material.Blend != BlendMode.Off)
                    continue;
                yield return Draw(material, mesh, copies: 2);
                yield return Draw(material, mesh, isLit: true);
                yield return Draw(material, mesh, isLit: true, copies: 2);
            }
        }
    }

    private static bool IsAmongWidgets(Renderer renderer)
    {
        foreach (var camera in Camera.All)
        {
            if ((camera.CullingMask & 1 << renderer.Object.Layer) != 0)
                return camera.IsOrthographic;
        }
        return false;
    }

    private static bool DrawShadow(Shader shader, Mesh mesh, int copies = 1)
    {
        Fill(new(shader), mesh, copies);
        var target = RenderTexture.Current;
        RenderTexture.Bind(ShadowSample);
        FrameData.Use(Matrix4x4.Identity);
        Gpu.SetScissor((0, 0, 0, 0));
        Painter.DrawDepth(Queue, shader);
        RenderTexture.CopyDepth(ShadowSample, ShadowCopy, 0, 0, 4, 4);
        RenderTexture.Bind(target);
        return true;
    }

    /// <param name="mesh">Null for a quad, as particles and lines draw it.</param>
    /// <param name="isLit">By a lamp, as after a shot.</param>
    private static bool Draw(Material material, Mesh? mesh, bool isWidget = false, bool isLit = false, int copies = 1)
    {
        const uint oneLamp = DrawQueue.NoLights - 255;
        Fill(material, mesh, copies, isLit ? oneLamp : DrawQueue.NoLights);

        var (target, shadow, glows) = (RenderTexture.Current, Shader.Globals.GetTexture(ShadowMap), Gpu.AlphaIsGlow);
        // Widgets are drawn on the screen itself, whose pixels have another format.
        var hidden = isWidget ? null : RenderTexture.Rent(4, 4, hasDepth: true);
        RenderTexture.Bind(hidden);
        FrameData.Use(Matrix4x4.Identity);
        Gpu.SetScissor((0, 0, 0, 0));
        Gpu.AlphaIsGlow = !isWidget;
        Shader.Globals.Set(ShadowMap, ShadowSample);
        for (var pass = 0; pass < material.Shader.PassCount; pass++)
            Painter.Draw(Queue, 0, Queue.Count, null, pass);
        Gpu.AlphaIsGlow = glows;
        Shader.Globals.Set(ShadowMap, shadow);
        RenderTexture.Bind(target);
        RenderTexture.Return(hidden);
        return true;
    }

    private static void Fill(Material material, Mesh? mesh, int copies, uint lights = DrawQueue.NoLights)
    {
        Queue.Begin(null, default, default);
        Queue.BeginOwner(null, lights);
        for (var i = 0; i < copies && mesh != null; i++)
            Queue.Add(mesh, 0, material, Matrix4x4.Identity, -1, mesh == Skinned ? 0 : -1);
        if (mesh == null)
        {
            Queue.Quads.Add(default, default, default, default, default, 0);
            Queue.AddQuads(material);
        }
        Queue.Sort();
    }

    private static Mesh MakeSkinned()
    {
        var data = Shapes.Box(Vector3.One);
        data.Joints = new uint[data.Positions.Length];
        data.Weights = new Vector4[data.Positions.Length];
        return new(data);
    }

    private static Mesh MakeFlat()
    {
        var data = Shapes.Box(Vector3.One);
        data.Uv2 = new Vector2[data.Positions.Length];
        data.Tangents = new Vector4[data.Positions.Length];
        return new(data);
    }
}
