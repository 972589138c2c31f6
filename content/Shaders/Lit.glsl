// Solid things of the world. Colours come from the vertices; a texture may tint them.
// Fighters have further looks, which files under Dravlen/Characters make of this one: GHOST, FADE, HIGHLIGHT.
// Without a texture, the texture coordinates say what a surface is: x its shine, y its mark (up to 1 camp trim, 2 glows).
#pragma queue Opaque
#pragma tag RenderType Opaque
#pragma tag ShadowMode Caster
#pragma keywords TEXTURED DRIFTING
#include "Lighting"

uniform vec4 _Color = vec4(1.0);
uniform vec4 _CampColor = vec4(1.0, 1.0, 1.0, 0.0);   // alpha: how much of the trim it takes over
uniform vec4 _RimColor = vec4(0.0);                   // the thin light around a fighter; alpha is its strength
uniform float _Shine = 0.0;
uniform float _Glow = 1.6;
uniform float _Fill = 0.0;                            // light of its own, as a share of its colour
uniform vec4 _Emission = vec4(0.0);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);

uniform float _Heave = 0.0;                           // DRIFTING: how far things rise and fall around their place, which is in _Uv2
uniform float _Roll = 0.0;                            // how far they lean, as a slope
uniform float _Circling = 0.0;                        // and how fast they go round it, in turns per second

#ifdef FADE
// Begins at −_TimeOffs and runs by itself.
uniform float _TimeOffs = 0.0;
uniform float _Duration = 1.0;
uniform float _Invert = 0.0;                          // 0 goes, 1 comes
#endif

VARYING vec3 point;
VARYING vec3 normal;
VARYING vec4 color;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    point = ToWorld(_Position);
    normal = NormalToWorld(_Normal);
#ifdef DRIFTING
    float time = _Time.x + _Uv2.x + _Uv2.y * 1.7;
    vec2 turn = vec2(cos(_Circling * 6.2832 * _Time.x), sin(_Circling * 6.2832 * _Time.x));
    vec2 away = point.xz - _Uv2;
    point.xz = _Uv2 + vec2(away.x * turn.x - away.y * turn.y, away.x * turn.y + away.y * turn.x);
    normal.xz = vec2(normal.x * turn.x - normal.z * turn.y, normal.x * turn.y + normal.z * turn.x);
    point.y += _Heave * sin(time * 0.9) + _Roll * (away.x * sin(time * 0.7) + away.y * sin(time * 1.1));
#endif
    color = _VertexColor;
    uv = _Uv * _MainTex_ST.xy + _MainTex_ST.zw;
    PlaceLight(point, normal);
    gl_Position = _ViewProjection * vec4(point, 1.0);
}
#else
void main()
{
    Surface s;
    s.normal = normalize(normal);
    s.open = color.a;
    s.glow = ToLight(_Emission.rgb);
    vec3 tint = color.rgb * _Color.rgb;
#ifdef TEXTURED
    tint *= texture(_MainTex, uv).rgb;
    s.shine = _Shine;
    s.color = ToLight(tint);
#else
    float trim = uv.y > 1.5 ? 0.0 : clamp(uv.y, 0.0, 1.0) * _CampColor.a;
    s.color = ToLight(mix(tint, _CampColor.rgb, trim));
    s.shine = uv.x + _Shine;
    s.glow += uv.y > 1.5 ? s.color * _Glow : s.color * (trim * 0.35);
#endif
    float rim = 1.0 - abs(dot(s.normal, ToEye(point).xyz));
    s.glow += s.color * _Fill + ToLight(_RimColor.rgb) * (smoothstep(0.55, 0.95, rim) * _RimColor.a);
    float halo = min(uv.y > 1.5 ? 1.0 : dot(s.glow, vec3(0.3)), 1.0);
#ifdef HIGHLIGHT
    s.glow += s.color * 0.25 + vec3(1.0, 0.75, 0.35) * smoothstep(0.35, 0.9, rim) * (0.75 + 0.25 * sin(_Time.x * 9.0));
#endif
    Result = vec4(Shade(s, point), Solid(halo));
#ifdef GHOST
    // Glass with a lit edge.
    Result.rgb = mix(Result.rgb, vec3(0.75, 0.9, 1.0), 0.35 + 0.4 * rim * rim);
    Result.a = 0.2 + 0.6 * rim * rim;
#elif defined(FADE)
    Result.a = 1.0;
#endif
#ifdef FADE
    float gone = clamp((_Time.x + _TimeOffs) / max(_Duration, 0.001), 0.0, 1.0);
    float there = _Invert > 0.5 ? gone : 1.0 - gone;
    // Goes in grains, brightest where they break off.
    float grain = Chance(floor(gl_FragCoord.xy * 0.5)) * 0.35 + Chance(floor(point.xy * 14.0) + floor(point.z * 14.0)) * 0.65;
    if (grain >= there)
        discard;
    Result.rgb += vec3(0.6, 0.85, 1.0) * smoothstep(0.12, 0.0, there - grain) * step(there, 0.999);
#endif
}
#endif
