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
// An outline shows in alpha even where both sides are dark.
float Bright(vec4 c)
{
#ifdef OVER
    return c.g * 0.35 + c.r * 0.15 + c.a * 0.5;
#else
    return c.g * 0.7 + c.r * 0.3;
#endif
}

vec4 Smooth()
{
    // Most points lie in plain surfaces; single texels tell that cheaply.
    ivec2 size = textureSize(_MainTex, 0), last = size - 1, at = ivec2(uv * vec2(size));
    vec4 here = texelFetch(_MainTex, at, 0);
    float e = Bright(here);
    float a = Bright(texelFetch(_MainTex, max(at + ivec2(-1, -1), 0), 0));
    float b = Bright(texelFetch(_MainTex, clamp(at + ivec2(1, -1), ivec2(0), last), 0));
    float c = Bright(texelFetch(_MainTex, clamp(at + ivec2(-1, 1), ivec2(0), last), 0));
    float d = Bright(texelFetch(_MainTex, min(at + ivec2(1, 1), last), 0));
    float low = min(e, min(min(a, b), min(c, d))), high = max(e, max(max(a, b), max(c, d)));
    if (high - low < max(0.03, high * 0.08))
        return here;
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along /= max(min(abs(along.x), abs(along.y)), 0.02 * high + 0.004);
    along = clamp(along, -4.0, 4.0) * _Texel.xy;
    return 0.5 * (texture(_MainTex, uv - along * 0.3) + texture(_MainTex, uv + along * 0.3));
}

void main()
{
#ifdef SMOOTH
    vec4 color = Smooth();
#else
    vec4 color = texture(_MainTex, uv);
#endif
#ifdef GLOW
    // Lightens without burning out.
    vec3 glow = texture(_GlowTex, uv).rgb * _GlowStrength;
    color.rgb += glow * (1.0 - color.rgb * 0.6);
#endif
#ifndef OVER
    color.a = 1.0;
#endif
    Result = color;
}
#endif
