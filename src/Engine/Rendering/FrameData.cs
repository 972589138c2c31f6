using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Per-frame shader constants. The layout matches the uniform block "Frame" of Shaders/Common, field by field.</summary>
internal struct FrameData
{
    public const int MaxPointLights = 16;

    [InlineArray(MaxPointLights)]
    public struct PointLights
    {
        private Vector4 first;
    }

    public Matrix4x4 ViewProjection, View, Projection, ToWorld, NearShadow, FarShadow;
    public Vector4 CameraPosition, CameraRange, Time, ScreenSize;
    public Vector4 SunDirection, SunColor, SkyColor, HorizonColor, GroundColor, FogColor, FogRange, ShadowRange, ShadowLook;
    public PointLights PointPositions, PointColors;

    private static FrameData current;
    private static GpuBuffer? buffer;

    /// <summary>Uploads the constants for a camera.</summary>
    public static void Use(Camera camera)
    {
        current.View = camera.View;
        current.Projection = camera.Projection;
        current.ViewProjection = current.View * current.Projection;
        Matrix4x4.Invert(current.ViewProjection, out current.ToWorld);
        current.CameraPosition = new(camera.Object.Position, camera.IsOrthographic ? 1 : 0);
        current.CameraRange = new(camera.Near, camera.Far, Gpu.AlphaIsGlow ? 1 : 0, 0);
        current.ScreenSize = new(camera.PixelWidth, camera.PixelHeight, 1f / camera.PixelWidth, 1f / camera.PixelHeight);
        current.Time = new(Clock.GameTime, Clock.LevelTime, Clock.FrameTime, Clock.RealTime);
        Lights.WriteTo(ref current);
        camera.WriteTo(ref current);
        Atmosphere.WriteTo(ref current);
        Upload();
    }

    /// <summary>Replaces only the view-projection matrix, as a shadow pass needs.</summary>
    public static void Use(in Matrix4x4 viewProjection)
    {
        current.ViewProjection = viewProjection;
        Upload();
    }

    private static void Upload()
    {
        if (buffer is not { IsLost: false })
            buffer = new(isUniform: true);
        buffer.Fill(new ReadOnlySpan<FrameData>(ref current));
        buffer.Bind(0);
    }
}
