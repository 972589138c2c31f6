using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>What all shaders know of the camera, the clocks and the light: the block "Frame" of Shaders/Common, field by field.</summary>
internal struct FrameData
{
    public const int MostPointLights = 16;

    [InlineArray(MostPointLights)]
    public struct PointLights
    {
        private Vector4 first;
    }

    public Matrix4x4 ViewProjection, View, Projection, ToWorld, NearShadow, FarShadow;
    public Vector4 CameraPosition, CameraRange, Time, ScreenSize;
    public Vector4 SunDirection, SunColor, SkyColor, HorizonColor, GroundColor, FogColor, FogRange, ShadowRange;
    public PointLights PointPlaces, PointColors;

    private static FrameData now;
    private static GpuBuffer? buffer;

    /// <summary>Makes a camera's view the one that is drawn with.</summary>
    public static void Use(Camera camera)
    {
        now.View = camera.View;
        now.Projection = camera.Projection;
        now.ViewProjection = now.View * now.Projection;
        Matrix4x4.Invert(now.ViewProjection, out now.ToWorld);
        now.CameraPosition = new(camera.Object.Position, camera.IsOrthographic ? 1 : 0);
        now.CameraRange = new(camera.Near, camera.Far, Gpu.AlphaIsGlow ? 1 : 0, 0);
        now.ScreenSize = new(camera.PixelWidth, camera.PixelHeight, 1f / camera.PixelWidth, 1f / camera.PixelHeight);
        now.Time = new(Clock.GameTime, Clock.LevelTime, Clock.FrameTime, Clock.RealTime);
        Lights.Describe(ref now);
        camera.Describe(ref now);
        Atmosphere.Describe(ref now);
        Send();
    }

    /// <summary>Another view for a moment, with everything else as it was.</summary>
    public static void Use(in Matrix4x4 viewProjection)
    {
        now.ViewProjection = viewProjection;
        Send();
    }

    private static void Send()
    {
        if (buffer is not { IsLost: false })
            buffer = new(isUniform: true);
        buffer.Fill(new ReadOnlySpan<FrameData>(ref now));
        buffer.Bind(0);
    }
}
