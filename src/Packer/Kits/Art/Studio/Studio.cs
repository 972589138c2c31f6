using SkiaSharp;

namespace Packer.Art;

/// <summary>Key, ambient and rim lights. Colours are linear and may exceed 1.</summary>
internal sealed record StudioLights
{
    /// <summary>Degrees to the left of the camera and above it.</summary>
    public float KeyYaw { get; init; } = 38;
    public float KeyPitch { get; init; } = 42;
    public Vector3 Key { get; init; } = new(2.5f, 2.2f, 1.85f);
    public Vector3 Sky { get; init; } = new(0.42f, 0.52f, 0.72f);
    public Vector3 Ground { get; init; } = new(0.26f, 0.20f, 0.17f);

    /// <summary>Rim lights from behind, on the camera's right and left.</summary>
    public Vector3 RimRight { get; init; } = new(0.9f, 1.7f, 2.6f);
    public Vector3 RimLeft { get; init; } = new(1.1f, 0.7f, 0.3f);
}

/// <summary>Renders models on a transparent background in software, for icons and portraits.</summary>
internal sealed class Studio
{
    /// <summary>Supersampling per axis, and the shadow map's size.</summary>
    private const int Samples = 3, ShadowSize = 1024;

    private readonly List<Vector3> positions = [], normals = [], colors = [];
    private readonly List<Vector3> surfaces = []; // ambient occlusion, gloss, emissive
    private readonly List<int> triangles = [];

    public StudioLights StudioLights { get; init; } = new();

    /// <summary>Half extents around the origin. Shadows fall only there, and stay sharp however wide the ground is.</summary>
    public Vector3 Reach { get; init; } = new(float.MaxValue);

    public Studio Add(PosedModel model)
    {
        foreach (var part in model.Model.Parts)
        {
            var (positions, normals) = model.ToWorld(part);
            var mesh = part.Mesh;
            var first = this.positions.Count;
            this.positions.AddRange(positions);
            this.normals.AddRange(normals);
            for (var i = 0; i < positions.Length; i++)
            {
                var color = mesh.Colors[i];
                var tint = new Vector3(color & 0xFF, color >> 8 & 0xFF, color >> 16 & 0xFF) / 255;
                colors.Add(tint * tint);
                surfaces.Add(new((color >> 24) / 255f, mesh.Uv[i].X, mesh.Uv[i].Y > 1.5f ? 1 : 0));
            }
            triangles.AddRange(mesh.Triangles.Select(corner => first + corner));
        }
        return this;
    }

    public Studio Add(string model, Matrix4x4? transform = null) =>
        Add(new PosedModel(KitModels.Find(model), transform ?? Matrix4x4.Identity));

    /// <summary>Adds a prop that exists only for this image.</summary>
    public Studio Add(Action<Sculpt> build, Vector3 turn)
    {
        var sculpt = new Sculpt();
        sculpt.Within(Vector3.Zero, turn, () => build(sculpt));
        var model = new ModelData { Nodes = [new("Prop", -1, Vector3.Zero, Quaternion.Identity, Vector3.One)] };
        model.Parts.Add(new() { Mesh = new MeshMaker(sculpt.Faces, []).Make(skinned: false) });
        return Add(new PosedModel(model, Matrix4x4.Identity));
    }

    public Bounds Bounds
    {
        get
        {
            var low = new Vector3(float.MaxValue);
            var high = new Vector3(float.MinValue);
            foreach (var corner in triangles)
            {
                var position = Vector3.Clamp(positions[corner], -Reach, Reach);
                low = Vector3.Min(low, position);
                high = Vector3.Max(high, position);
            }
            return Bounds.FromMinMax(low, high);
        }
    }

    public SKBitmap RenderLit(int width, int height, View view) => Render(width, height, view, CreateLighting(view));

    /// <summary>A white silhouette for icons, slightly more transparent where the model is dark.</summary>
    public SKBitmap Outline(int width, int height, View view) => Render(width, height, view, (in Surfel surfel) =>
        new(1, 1, 1, surfel.Glows ? 1 : 0.68f + 0.32f * MathF.Sqrt(Math.Clamp(Vector3.Dot(surfel.Color, new(0.3f, 0.55f, 0.15f)), 0, 1))));

    private readonly record struct Surfel(Vector3 Position, Vector3 Normal, Vector3 Color, float Occlusion, float Shine, bool Glows);

    private delegate Vector4 ShadeFunction(in Surfel surfel);

    private ShadeFunction CreateLighting(View view)
    {
        var bounds = Bounds;
        // The key light's shadow map covers the whole scene.
        var lamp = new View(bounds.Center, bounds.Size.Length() * 1.02f,
            view.Yaw - StudioLights.KeyYaw, Math.Clamp(view.Pitch + StudioLights.KeyPitch, -85, 85));
        var fromLamp = lamp.At(ShadowSize, ShadowSize);
        var lit = new Raster([.. positions.Select(fromLamp.Project)], [.. triangles], ShadowSize, ShadowSize, bothSides: true);
        var toLamp = -lamp.Forward;
        var shadowBias = bounds.Size.Length() * 0.004f;
        var eye = view.Eye;
        var side = Mathx.Euler(0, 180 + view.Yaw, 0);
        Vector3 right = Vector3.Normalize(side.Rotate(new(1, 0.55f, 0.75f))), left = Vector3.Normalize(side.Rotate(new(-1, 0.35f, 0.8f)));

        return (in Surfel surfel) =>
        {
            var normal = surfel.Normal;
            var color = surfel.Color;
            var toEye = Vector3.Normalize(eye - surfel.Position);
            var edge = 1 - Math.Max(Vector3.Dot(normal, toEye), 0);
            if (surfel.Glows)
                return new(ToneMap(color * 1.5f + new Vector3(0.1f) * (1 - edge)), 1);

            var facing = Vector3.Dot(normal, toLamp);
            var sun = facing > 0 ? facing * Lit(surfel.Position + normal * shadowBias) : 0;
            var light = Vector3.Lerp(StudioLights.Ground, StudioLights.Sky, normal.Y * 0.5f + 0.5f) * surfel.Occlusion
                + StudioLights.Key * (sun * (0.55f + 0.45f * surfel.Occlusion));
            var rim = StudioLights.RimRight * Math.Max(Vector3.Dot(normal, right), 0)
                + StudioLights.RimLeft * Math.Max(Vector3.Dot(normal, left), 0);
            var specular = MathF.Pow(Math.Max(Vector3.Dot(normal, Vector3.Normalize(toEye + toLamp)), 0), 32);
            var result = color * light
                + rim * (color + new Vector3(0.12f)) * (edge * edge * (0.35f + 0.65f * surfel.Occlusion))
                + StudioLights.Key * (specular * sun * surfel.Shine * 0.8f)
                + StudioLights.Sky * (edge * edge * surfel.Shine * surfel.Occlusion * 0.5f);
            return new(ToneMap(result), 1);
        };

        float Lit(Vector3 at)
        {
            var p = fromLamp.Project(at);
            var sum = 0f;
            for (var i = 0; i < 9; i++)
            {
                int x = (int)(p.X + (i % 3 - 1) * 1.3f), y = (int)(p.Y + (i / 3 - 1) * 1.3f);
                if ((uint)x >= ShadowSize || (uint)y >= ShadowSize || lit.Near[y * ShadowSize + x] < p.Z + shadowBias)
                    sum++;
            }
            return sum / 9;
        }
    }

    private static Vector3 ToneMap(Vector3 light)
    {
        light = light * (Vector3.One + light * 0.25f) / (Vector3.One + light * 0.55f);
        return Vector3.SquareRoot(Vector3.Max(light, Vector3.Zero));
    }

    private unsafe SKBitmap Render(int width, int height, View view, ShadeFunction shade)
    {
        var camera = view.At(width * Samples, height * Samples);
        int[] triangles = [.. this.triangles];
        var raster = new Raster([.. positions.Select(camera.Project)], triangles, width * Samples, height * Samples);
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var pixels = (uint*)bitmap.GetPixels();
        Parallel.For(0, height, y =>
        {
            const int sampleCount = Samples * Samples;
            Span<int> seen = stackalloc int[sampleCount];
            for (var x = 0; x < width; x++)
            {
                for (var i = 0; i < sampleCount; i++)
                    seen[i] = raster.Nearest[(y * Samples + i / Samples) * raster.Width + x * Samples + i % Samples];
                var sum = Vector4.Zero;
                // As in MSAA, shade once per triangle and pixel, at the centroid of its samples.
                for (var i = 0; i < sampleCount; i++)
                {
                    var triangle = seen[i];
                    if (triangle < 0)
                        continue;
                    var middle = Vector2.Zero;
                    var count = 0;
                    for (var j = i; j < sampleCount; j++)
                    {
                        if (seen[j] != triangle)
                            continue;
                        middle += new Vector2(x * Samples + j % Samples + 0.5f, y * Samples + j / Samples + 0.5f);
                        count++;
                        seen[j] = -1;
                    }
                    middle /= count;
                    var surfel = At(triangle, raster.Barycentric(triangle, middle.X, middle.Y));
                    var color = Vector4.Clamp(shade(surfel), Vector4.Zero, Vector4.One);
                    sum += new Vector4(color.X * color.W, color.Y * color.W, color.Z * color.W, color.W) * count;
                }
                sum = sum * (255f / sampleCount) + new Vector4(0.5f);
                pixels[y * width + x] = (uint)sum.X | (uint)sum.Y << 8 | (uint)sum.Z << 16 | (uint)sum.W << 24;
            }
        });
        return bitmap;
    }

    private Surfel At(int triangle, Vector3 barycentric)
    {
        int a = triangles[triangle], b = triangles[triangle + 1], c = triangles[triangle + 2];
        var surface = Mix(surfaces);
        return new(Mix(positions), Mathx.Normalize(Mix(normals)), Mix(colors), surface.X, surface.Y, surface.Z > 0.5f);

        Vector3 Mix(List<Vector3> values) => values[a] * barycentric.X + values[b] * barycentric.Y + values[c] * barycentric.Z;
    }
}
