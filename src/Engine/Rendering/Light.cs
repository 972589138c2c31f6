namespace Engine;

public enum LightType
{
    /// <summary>Directional, along its forward axis. Only the brightest one is used.</summary>
    Sun,
    /// <summary>Omnidirectional, up to its range.</summary>
    Point,
}

/// <summary>A light of the scene.</summary>
public sealed class Light : Component
{
    [Authored] public LightType Type { get; set; }
    [Authored] public Color Color { get; set; } = Color.White;
    [Authored] public float Intensity { get; set; } = 1;

    /// <summary>Where a point light has faded to nothing, in world units.</summary>
    [Authored] public float Range { get; set; } = 10;
    [Authored] public bool CastsShadow { get; set; } = true;

    protected internal override void WhenEnabled() => Lights.All.Add(this);
    protected internal override void WhenDisabled() => Lights.All.Remove(this);
}

/// <summary>The enabled lights, and the per-object selection of point lights.</summary>
internal static class Lights
{
    public static readonly List<Light> All = [];

    private static readonly Light?[] Points = new Light?[FrameData.MaxPointLights];
    private static int pointCount;

    public static Light? Sun
    {
        get
        {
            Light? brightest = null;
            foreach (var light in All)
            {
                if (light.Type == LightType.Sun && light.Intensity > (brightest?.Intensity ?? 0))
                    brightest = light;
            }
            return brightest;
        }
    }

    /// <summary>Picks this frame's strongest point lights for the uniform block.</summary>
    public static void Collect()
    {
        Array.Clear(Points);
        pointCount = 0;
        foreach (var light in All)
        {
            if (light.Type != LightType.Point || light.Intensity <= 0 || light.Range <= 0)
                continue;
            if (pointCount < Points.Length)
                Points[pointCount++] = light;
            else if (Weakest() is var weakest && Points[weakest]!.Intensity * Points[weakest]!.Range < light.Intensity * light.Range)
                Points[weakest] = light;
        }

        static int Weakest()
        {
            var found = 0;
            for (var i = 1; i < Points.Length; i++)
            {
                if (Points[i]!.Intensity * Points[i]!.Range < Points[found]!.Intensity * Points[found]!.Range)
                    found = i;
            }
            return found;
        }
    }

    /// <summary>The indices of the point lights that reach a renderer, nearest first, a byte each.</summary>
    public static uint Near(Renderer renderer)
    {
        if (pointCount == 0 || Quality.PointLights <= 0)
            return DrawQueue.NoLights;
        var bounds = renderer.WorldBounds;
        Span<float> distances = stackalloc float[4];
        Span<byte> indices = [255, 255, 255, 255];
        distances.Fill(float.MaxValue);
        for (var i = 0; i < pointCount; i++)
        {
            var light = Points[i]!;
            var outside = Vector3.Max(Vector3.Abs(light.Object.Position - bounds.Center) - bounds.Extents, Vector3.Zero);
            var distance = outside.Length() / light.Range;
            if (distance >= 1)
                continue;
            for (var slot = 0; slot < Math.Min(4, Quality.PointLights); slot++)
            {
                if (distance >= distances[slot])
                    continue;
                distances[slot..3].CopyTo(distances[(slot + 1)..]);
                indices[slot..3].CopyTo(indices[(slot + 1)..]);
                distances[slot] = distance;
                indices[slot] = (byte)i;
                break;
            }
        }
        return BitConverter.ToUInt32(indices);
    }

    /// <summary>Converts packed indices to the shader's form, where −1 is none.</summary>
    public static Vector4 Unpack(uint lights)
    {
        return new(Number(lights), Number(lights >> 8), Number(lights >> 16), Number(lights >> 24));

        static float Number(uint value) => (value & 255) == 255 ? -1 : value & 255;
    }

    public static void WriteTo(ref FrameData frame)
    {
        for (var i = 0; i < pointCount; i++)
        {
            var light = Points[i]!;
            var color = Atmosphere.ToLinear(light.Color) * light.Intensity;
            frame.PointPositions[i] = new(light.Object.Position, 1 / light.Range);
            frame.PointColors[i] = color;
        }
    }

    public static void Reset()
    {
        All.Clear();
        Array.Clear(Points);
        pointCount = 0;
    }
}
