using System.Runtime.CompilerServices;
using Vyr.App;

namespace Vyr.Rendering;

/// <summary>Ids of the shader properties that change during a battle, so that no frame looks one up by name.</summary>
public static class ShaderParamIDs
{
    public static readonly int
        // Fighters, guns and map entities
        _RimColor = Id(), _TimeOffs = Id(), _Invert = Id(), _Duration = Id(), _Sphere0 = Id(), _Sphere1 = Id(), _Sphere2 = Id(),
        // Trails and aim indicators
        _TintColor = Id(), _Width = Id(), _Length = Id(), _Radius = Id(), _Rotation = Id(), _DestBlend = Id(),
        _fanRange = Id(), _FireRange = Id(), _Dispersion = Id(),
        // The crosshair of a locked target
        _SquareRadius = Id(), _FocusCenter = Id(), _FocusAlpha = Id(),
        // Shadows
        _ShadowDepthClampFactor = Id(), _ShadowMatrix = Id(), _ShadowViewMatrix = Id(), _ShadowTex = Id(), _ShadowColor = Id(),
        _OffsetH = Id(), _OffsetV = Id(), _WeightH = Id(), _WeightV = Id(),
        // Full-screen waves, glows and bloom
        _UVOffsAndAspectScale = Id(), _UnprojectTM = Id(), _GlobalColor = Id(), _GlowsIntensityMask = Id(),
        _Wave0ParamSet0 = Id(), _Wave0ParamSet1 = Id(), _Wave1ParamSet0 = Id(), _Wave1ParamSet1 = Id(),
        _Wave2ParamSet0 = Id(), _Wave2ParamSet1 = Id(), _Wave3ParamSet0 = Id(), _Wave3ParamSet1 = Id(),
        _Glow0Params = Id(), _Glow1Params = Id(), _Glow2Params = Id(), _Glow3Params = Id(),
        _Bloom = Id(), _ColorMix = Id(), _Parameter = Id(),
        // Fog and night vision
        _InterpolateWS = Id(), _HeightParam = Id(), _FogColor = Id(), _HighlightingBuffer = Id(), _Brightness = Id(), _Contrast = Id(),
        _NightVisionColor = Id(), _NoiseXSpeed = Id(), _NoiseYSpeed = Id(), _NoiseTex = Id(),
        _ThermalColorHot = Id(), _ThermalColorCold = Id(),
        // General
        _MainTex = Id(), _GlobalTime = Id();

    private static bool initialized;

    /// <summary>
    /// Warms up the scene shaders once, or a battle's first shot would stall on compiling them. That goes on behind the login screen.
    /// </summary>
    public static void Initialize()
    {
        if (initialized)
            return;
        initialized = true;
        GameRoot.Instance!.StartRoutine(ShaderWarmUp.Shaders());
    }

    private static int Id([CallerMemberName] string name = "") => Shader.PropertyId(name);
}
