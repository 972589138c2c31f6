// The last touch: smooths edges that have only one sample, by looking along them, and adds the glow.
#pragma cull off
#pragma depth off
#pragma keywords SMOOTH GLOW OVER     // OVER: the picture is laid over another, and alpha says where
#include "Common"

uniform sampler2D _MainTex;
uniform sampler2D _GlowTex; // black
uniform float _GlowStrength = 1.0;
uniform vec4 _Texel;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = _Uv;
    gl_Position = vec4(_Position.xy, 0.0, 1.0);
}
#else
float Bright(vec3 c) { return c.g * 0.7 + c.r * 0.3; }

vec3 Smooth()
{
    // Most points lie in plain surfaces; single texels tell that cheaply.
    ivec2 size = textureSize(_MainTex, 0), last = size - 1, at = ivec2(uv * vec2(size));
    vec3 here = texelFetch(_MainTex, at, 0).rgb;
    float e = Bright(here);
    float a = Bright(texelFetch(_MainTex, max(at + ivec2(-1, -1), 0), 0).rgb);
    float b = Bright(texelFetch(_MainTex, clamp(at + ivec2(1, -1), ivec2(0), last), 0).rgb);
    float c = Bright(texelFetch(_MainTex, clamp(at + ivec2(-1, 1), ivec2(0), last), 0).rgb);
    float d = Bright(texelFetch(_MainTex, min(at + ivec2(1, 1), last), 0).rgb);
    float low = min(e, min(min(a, b), min(c, d))), high = max(e, max(max(a, b), max(c, d)));
    if (high - low < max(0.03, high * 0.08))
        return here;
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along /= max(min(abs(along.x), abs(along.y)), 0.02 * high + 0.004);
    along = clamp(along, -4.0, 4.0) * _Texel.xy;
    vec3 near = 0.5 * (texture(_MainTex, uv + along * -0.17).rgb + texture(_MainTex, uv + along * 0.17).rgb);
    vec3 wide = 0.5 * near + 0.25 * (texture(_MainTex, uv + along * -0.5).rgb + texture(_MainTex, uv + along * 0.5).rgb);
    float level = Bright(wide);
    return level < low || level > high ? near : wide;
}

void main()
{
#ifdef SMOOTH
    vec3 color = Smooth();
#else
    vec3 color = texture(_MainTex, uv).rgb;
#endif
#ifdef GLOW
    // Lightens without burning out.
    vec3 glow = texture(_GlowTex, uv).rgb * _GlowStrength;
    color = color + glow * (1.0 - color * 0.6);
#endif
#ifdef OVER
    Result = vec4(color, texture(_MainTex, uv).a);
#else
    Result = vec4(color, 1.0);
#endif
}
#endif
