using System.Runtime.CompilerServices;

namespace Vyr.Rendering;

/// <summary>Numbers of the shader properties that change while a battle runs, so that no frame looks one up by name.</summary>
public static class ShaderParamIDs
{
    public static readonly int
        // Fighters, guns and things of the map
        _RimColor = Id(), _TimeOffs = Id(), _Invert = Id(), _Duration = Id(), _Sphere0 = Id(), _Sphere1 = Id(), _Sphere2 = Id(),
        // Trails and marks on the ground
        _TintColor = Id(), _Width = Id(), _Length = Id(), _Radius = Id(), _Rotation = Id(), _DestBlend = Id(), _fanRange = Id(), _FireRange = Id(), _Dispersion = Id(),
        // The crosshair of a locked target
        _SquareRadius = Id(), _FocusCenter = Id(), _FocusAlpha = Id(),
        // Shadows
        _ShadowDepthClampFactor = Id(), _ShadowMatrix = Id(), _ShadowViewMatrix = Id(), _ShadowTex = Id(), _ShadowColor = Id(),
        _OffsetH = Id(), _OffsetV = Id(), _WeightH = Id(), _WeightV = Id(),
        // Waves and glows over the whole picture
        _UVOffsAndAspectScale = Id(), _UnprojectTM = Id(), _GlobalColor = Id(), _GlowsIntensityMask = Id(),
        _Wave0ParamSet0 = Id(), _Wave0ParamSet1 = Id(), _Wave1ParamSet0 = Id(), _Wave1ParamSet1 = Id(),
        _Wave2ParamSet0 = Id(), _Wave2ParamSet1 = Id(), _Wave3ParamSet0 = Id(), _Wave3ParamSet1 = Id(),
        _Glow0Params = Id(), _Glow1Params = Id(), _Glow2Params = Id(), _Glow3Params = Id(),
        _Bloom = Id(), _ColorMix = Id(), _Parameter = Id(),
        // Fog and night vision
        _InterpolateWS = Id(), _HeightParam = Id(), _FogColor = Id(), _HighlightingBuffer = Id(), _Brightness = Id(), _Contrast = Id(),
        _NightVisionColor = Id(), _NoiseXSpeed = Id(), _NoiseYSpeed = Id(), _NoiseTex = Id(), _ThermalColorHot = Id(), _ThermalColorCold = Id(),
        // For all
        _MainTex = Id(), _GlobalTime = Id();

    private static bool initialized;

    /// <summary>Also compiles what stands in the world, or the first shot of a battle would stop it.</summary>
    public static void Initialize()
    {
        if (initialized) return;
        initialized = true;
        Shader.WarmUpAll();
    }

    private static int Id([CallerMemberName] string name = "") => Shader.PropertyId(name);
}
