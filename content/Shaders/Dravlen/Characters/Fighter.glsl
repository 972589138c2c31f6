// Fighters and their guns: lit like the world, with a rim light in the camp's colour.
// The files beside this one switch on the other looks: GHOST, FADE, HIGHLIGHT.
#define OWN_SHADE ShadeFighter
#include "Lighting"

uniform vec4 _RimColor = vec4(0.0);     // of the silhouette behind walls; declaring it asks the game for the camp's colours
uniform float _Rim = 1.0;               // strength of the rim light

// A fade begins at the game time −_TimeOffs and runs by itself.
uniform float _TimeOffs = 0.0;
uniform float _Duration = 1.0;
uniform float _Invert = 0.0;            // 0 fades out, 1 fades in

#ifndef VERTEX
vec4 ShadeFighter(Surface s, vec3 point, float halo, vec4 camp)
{
    float rim = 1.0 - abs(dot(s.normal, ToEye(point).xyz));
    // The rim replaces the outfit's colour: added to it, blue on a red coat would read as purple.
    float edge = smoothstep(0.62, 0.86, rim) * camp.a * _Rim;
    s.color = mix(s.color, ToLight(camp.rgb) * 0.5, edge);
    s.glow = mix(s.glow, ToLight(camp.rgb) * 0.55, edge);
#ifdef HIGHLIGHT
    s.glow += s.color * 0.3 + vec3(1.0, 0.55, 0.3) * smoothstep(0.45, 0.9, rim) * (0.55 + 0.2 * sin(_Time.x * 9.0));
#endif
    vec4 result = vec4(Shade(s, point), Solid(halo));
#ifdef GHOST
    // Glass with a lit edge.
    result.rgb = mix(result.rgb, mix(vec3(0.8, 0.92, 1.0), camp.rgb, 0.6 * camp.a), 0.35 + 0.4 * rim * rim);
    result.a = 0.3 + 0.6 * rim * rim;
#endif
#ifdef FADE
    float gone = clamp((_Time.x + _TimeOffs) / max(_Duration, 0.001), 0.0, 1.0);
    // A fighter that fades in can already shoot and be shot, so most of it is there at once.
    float there = _Invert > 0.5 ? 1.0 - 0.4 * (1.0 - gone) * (1.0 - gone) : 1.0 - gone;
    // Dissolves in grains, brightest where they break off.
    float grain = Chance(floor(gl_FragCoord.xy * 0.5)) * 0.35 + Chance(floor(point.xy * 14.0) + floor(point.z * 14.0)) * 0.65;
    if (grain >= there)
        discard;
    result.rgb += mix(vec3(0.6, 0.85, 1.0), camp.rgb, camp.a) * (1.0 - smoothstep(0.0, 0.12, there - grain)) * step(there, 0.999);
#endif
    return result;
}
#endif

#include "Lit"
// After the silhouettes, or fighters would count as each other's walls.
#pragma queue 2200
