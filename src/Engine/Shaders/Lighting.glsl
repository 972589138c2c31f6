// Sun with PCF shadows, hemisphere ambient, a few point lights, fog and tone mapping.
#pragma keywords FINE           // set on a hardware GPU
#include "Common"

// On a software renderer every operation per pixel counts. Scenery is then lit per vertex, once in the sun and once in shadow,
// and a pixel only asks the shadow map which of the two it gets.
#if defined(SCENERY) && !defined(FINE) && !defined(LIGHTMAPPED) && !defined(LIVE_LIT)
#define VERTEX_LIT
#endif

uniform sampler2DShadow _ShadowMap;
#ifdef LIGHTMAPPED
uniform sampler2D _ObjectLightmap;
uniform sampler2D _ObjectLightmapDirection;
VARYING vec2 lightmapUv;
#endif
#ifdef LIVE_LIT
uniform sampler2D _ObjectLiveLight;
uniform vec4 _ObjectLiveLightPlace;
VARYING vec2 liveLightUv;
#endif
uniform vec4 _ObjectLights = vec4(-1.0);
#ifdef PROBED
uniform vec4 _ObjectProbe[9];
#endif
uniform float _ObjectShadow = 1.0;

// The position in the near and in the far shadow cascade.
VARYING vec3 nearShadow;
VARYING vec3 farShadow;

#ifdef VERTEX
// Every lit vertex shader must call this.
void PlaceLight(vec3 point, vec3 normal)
{
    // A normal offset against shadow acne.
    nearShadow = (_NearShadow * vec4(point + normal * 0.03, 1.0)).xyz;
    farShadow = (_FarShadow * vec4(point + normal * 0.09, 1.0)).xyz;
#ifdef LIGHTMAPPED
    lightmapUv = _Uv2 * _LightmapPlace.xy + _LightmapPlace.zw;
#endif
#ifdef LIVE_LIT
    liveLightUv = _Uv2 * _ObjectLiveLightPlace.xy + _ObjectLiveLightPlace.zw + _LiveUv;
#endif
}
#endif

struct Surface
{
    vec3 color;     // linear
    vec3 normal;
    float open;     // ambient occlusion: 1 is unoccluded
    float shine;
    vec3 glow;
};

// The mean of two comparisons, on either side of a place; the offset is in texels.
float ShadowPair(vec3 at, vec2 offset)
{
    vec3 a = vec3(_ShadowRange.zw * offset, 0.0);
    return 0.5 * (texture(_ShadowMap, at - a) + texture(_ShadowMap, at + a));
}

// The sun's visibility, 0 to 1. A software renderer takes two samples at most.
float SunLight(float distance)
{
    if (_ObjectShadow == 0.0 || distance >= _ShadowRange.y)
        return 1.0;
    vec3 at = distance < _ShadowRange.x ? nearShadow : farShadow;
#ifdef FINE
    float lit = 0.0;
    if (_ShadowLook.w >= 8.0)
    {
        for (int i = 0; i < 9; i++)
            lit += texture(_ShadowMap, at + vec3(_ShadowRange.zw * vec2(i % 3 - 1, i / 3 - 1), 0.0)) / 9.0;
    }
    else if (_ShadowLook.w >= 4.0)
        lit = 0.5 * (ShadowPair(at, vec2(0.5)) + ShadowPair(at, vec2(0.5, -0.5)));
    else
        lit = _ShadowLook.w >= 2.0 ? ShadowPair(at, vec2(0.5)) : texture(_ShadowMap, at);
#elif defined(VERTEX_LIT)
    float lit = texture(_ShadowMap, at);
#else
    float lit = ShadowPair(at, vec2(_ShadowLook.w >= 2.0 ? 0.5 : 0.0));
#endif
    return max(lit, clamp((distance / _ShadowRange.y - 0.85) / 0.15, 0.0, 1.0));
}

vec3 PointLights(vec3 point, vec3 normal)
{
    vec3 sum = vec3(0.0);
    for (int i = 0; i < 4; i++)
    {
        int light = int(_ObjectLights[i]);
        if (light < 0)
            break;
        vec3 way = _PointPlaces[light].xyz - point;
        float far = length(way);
        float fade = max(1.0 - far * _PointPlaces[light].w, 0.0);
        sum += _PointColors[light].rgb * fade * fade * (0.35 + 0.65 * max(dot(normal, way) / max(far, 0.001), 0.0));
    }
    return sum;
}

vec3 Ambient(vec3 n)
{
#ifdef PROBED
    return max(vec3(0.0), _ObjectProbe[0].rgb + _ObjectProbe[1].rgb * n.y + _ObjectProbe[2].rgb * n.z + _ObjectProbe[3].rgb * n.x
            + _ObjectProbe[4].rgb * n.x * n.y + _ObjectProbe[5].rgb * n.y * n.z + _ObjectProbe[6].rgb * (3.0 * n.z * n.z - 1.0)
            + _ObjectProbe[7].rgb * n.x * n.z + _ObjectProbe[8].rgb * (n.x * n.x - n.y * n.y));
#else
    return mix(_GroundColor.rgb, _SkyColor.rgb, n.y * 0.5 + 0.5);
#endif
}

// Tone mapping that keeps highlights warm, and the conversion back to gamma space.
vec3 Tone(vec3 light)
{
    light *= _HorizonColor.w;
    light = light * (1.0 + light * 0.25) / (1.0 + light * 0.55);
    return sqrt(light);
}

vec3 Fog(vec3 light, float distance, vec3 toCamera)
{
    float thick = clamp((distance - _FogRange.x) * _FogRange.y, 0.0, 1.0);
    thick = (1.0 - (1.0 - thick) * (1.0 - thick)) * _FogRange.z;
    float towardsSun = max(-dot(toCamera, _SunDirection.xyz), 0.0);
    return mix(light, mix(_AirColor.rgb, _SunColor.rgb, 0.3 * towardsSun * towardsSun), thick);
}

// Shades a surface with the given sun visibility.
vec3 Shade(Surface s, vec3 point, vec4 eye, float inSun)
{
    vec3 toCamera = eye.xyz;
#ifdef LIGHTMAPPED
    // The direction's length says how much of the light comes from there; grey is from everywhere.
    vec4 from = texture(_ObjectLightmapDirection, lightmapUv);
    vec3 light = ToLight(texture(_ObjectLightmap, lightmapUv).rgb * 2.0) * (s.open * (dot(s.normal, from.xyz - 0.5) + 0.5) / max(from.w, 0.01));
    float sun = 0.0;
#else
    float facing = max(dot(s.normal, _SunDirection.xyz), 0.0);
    float sun = facing * inSun;
    vec3 sunLight = _SunColor.rgb * mix(_ShadowLook.rgb, vec3(1.0), inSun);
    vec3 light = Ambient(s.normal) * s.open + sunLight * (facing * (0.55 + 0.45 * s.open));
#endif
#ifdef LIVE_LIT
    light += ToLight(texture(_ObjectLiveLight, liveLightUv).rgb * 2.0) * s.open;
#endif
#ifdef POINT_LIT
    light += PointLights(point, s.normal);
#endif
    vec3 result = s.color * light;

    // Specular light from the sun and the sky.
    float edge = 1.0 - max(dot(s.normal, toCamera), 0.0);
    edge *= edge;
    vec3 halfway = normalize(toCamera + _SunDirection.xyz);
    float glint = max(dot(s.normal, halfway), 0.0);
    glint *= glint; glint *= glint; glint *= glint; glint *= glint; glint *= glint;
    result += _SunColor.rgb * (glint * sun * s.shine * 1.2) + _SkyColor.rgb * (edge * edge * s.open * (0.12 + 0.6 * s.shine));
    return Tone(Fog(result + s.glow, eye.w, toCamera));
}

#ifndef VERTEX_LIT
vec3 Shade(Surface s, vec3 point)
{
    vec4 eye = ToEye(point);
    return Shade(s, point, eye, SunLight(eye.w));
}
#else
VARYING vec4 inSun;         // w: the distance from the camera
VARYING vec3 inShadow;

#ifdef VERTEX
void ShadeVertex(Surface s, vec3 point)
{
    vec4 eye = ToEye(point);
    inSun = vec4(Shade(s, point, eye, 1.0), eye.w);
    inShadow = Shade(s, point, eye, 0.0);
}
#else
vec3 ShadePixel() { return mix(inShadow, inSun.rgb, SunLight(inSun.w)); }
#endif
#endif
