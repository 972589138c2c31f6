using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>What all shaders know of the camera, the clocks and the light: the block "Frame" of Shaders/Common, field by field.</summary>
internal struct FrameData
{
    public const int MostPointLights = 16;

    [InlineArray(MostPointLights)]
    public struct PointLights
    {
        private Vector4 _first;
    }

    public Matrix4x4 ViewProjection, View, Projection, ToWorld, NearShadow, FarShadow;
    public Vector4 CameraPosition, CameraRange, Time, ScreenSize;
    public Vector4 SunDirection, SunColor, SkyColor, HorizonColor, GroundColor, FogColor, FogRange, ShadowRange;
    public PointLights PointPlaces, PointColors;

    private static FrameData _now;
    private static GpuBuffer? _buffer;

    /// <summary>Makes a camera's view the one that is drawn with.</summary>
    public static void Use(Camera camera)
    {
        _now.View = camera.View;
        _now.Projection = camera.Projection;
        _now.ViewProjection = _now.View * _now.Projection;
        Matrix4x4.Invert(_now.ViewProjection, out _now.ToWorld);
        _now.CameraPosition = new(camera.Object.Position, camera.IsOrthographic ? 1 : 0);
        _now.CameraRange = new(camera.Near, camera.Far, Gpu.AlphaIsGlow ? 1 : 0, 0);
        _now.ScreenSize = new(camera.PixelWidth, camera.PixelHeight, 1f / camera.PixelWidth, 1f / camera.PixelHeight);
        _now.Time = new(Clock.GameTime, Clock.LevelTime, Clock.FrameTime, Clock.RealTime);
        Lights.Describe(ref _now);
        camera.Describe(ref _now);
        Atmosphere.Describe(ref _now);
        Send();
    }

    /// <summary>Another view for a moment, with everything else as it was.</summary>
    public static void Use(in Matrix4x4 viewProjection)
    {
        _now.ViewProjection = viewProjection;
        Send();
    }

    private static void Send()
    {
        if (_buffer is not { IsLost: false })
            _buffer = new(isUniform: true);
        _buffer.Fill(new ReadOnlySpan<FrameData>(ref _now));
        _buffer.Bind(0);
    }
}
