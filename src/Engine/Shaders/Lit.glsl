// Opaque lit surfaces. Colours come from the vertices; a texture may tint them.
// A shader that includes this one may define OWN_SHADE as its own function for the last step.
// Without a texture, the texture coordinates hold material values: x gloss, y the mark (up to 1 camp trim, 2 emissive).
#pragma queue Opaque
#pragma tag RenderType Opaque
#pragma tag ShadowMode Caster
#pragma keywords TEXTURED DRIFTING
#include "Lighting"

uniform vec4 _Color = vec4(1.0);
uniform vec4 _CampColor = vec4(1.0, 1.0, 1.0, 0.0);   // alpha: how much of the trim it takes over
uniform float _Shine = 0.0;
uniform float _Glow = 1.6;
uniform float _Fill = 0.0;                            // self-illumination, as a fraction of its colour
uniform vec4 _Emission = vec4(0.0);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);

uniform float _Heave = 0.0;                           // DRIFTING: how far objects bob about their pivot, which is in _Uv2
uniform float _Roll = 0.0;                            // how far they lean, as a slope
uniform float _Circling = 0.0;                        // and how fast they go round it, in turns per second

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
    s.glow += uv.y > 1.5 ? s.color * _Glow : s.color * (trim * 0.12);
#endif
    s.glow += s.color * _Fill;
    float halo = min(uv.y > 1.5 ? 1.0 : dot(s.glow, vec3(0.3)), 1.0);
#ifdef OWN_SHADE
    Result = OWN_SHADE(s, point, halo, _CampColor);
#else
    Result = vec4(Shade(s, point), Solid(halo));
#endif
}
#endif
