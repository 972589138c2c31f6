// Post-process anti-aliasing, which blurs along detected edges, and the bloom composite.
#pragma cull off
#pragma depth off
#pragma keywords SMOOTH GLOW OVER     // OVER: the image is composited over another by its alpha
#include "FullScreen"

uniform sampler2D _MainTex;
uniform sampler2D _GlowTex; // black
uniform float _GlowStrength = 1.0;
uniform vec4 _Texel;

#ifndef VERTEX
// One channel of the four texels around a corner, in textureGather's order: counter-clockwise from the upper left.
vec4 Around(vec2 corner, int channel)
{
#ifdef GL_ARB_gpu_shader5
    return channel == 1 ? textureGather(_MainTex, corner, 1) : textureGather(_MainTex, corner, 3);
#else
    vec2 side = _Texel.xy * 0.5;
    return vec4(texture(_MainTex, corner + vec2(-side.x, side.y))[channel], texture(_MainTex, corner + side)[channel],
        texture(_MainTex, corner + vec2(side.x, -side.y))[channel], texture(_MainTex, corner - side)[channel]);
#endif
}

vec4 Bright(vec2 corner)
{
#ifdef OVER
    // An outline shows in alpha even where both sides are dark.
    return 0.5 * (Around(corner, 1) + Around(corner, 3));
#else
    return Around(corner, 1);
#endif
}

vec4 Smooth()
{
    vec4 a = Bright(uv - _Texel.xy * 0.5), b = Bright(uv + _Texel.xy * 0.5);
    vec4 least = min(a, b), most = max(a, b);
    float low = min(min(least.x, least.y), min(least.z, least.w)), high = max(max(most.x, most.y), max(most.z, most.w));
    // The edge runs across the gradient. Flat areas have none and stay sharp.
    vec2 along = vec2(b.x - a.z, a.x - b.z) * 2.0;
    along /= max(min(abs(along.x), abs(along.y)), 0.02 * high + 0.004);
    along = high - low < max(0.03, high * 0.08) ? vec2(0.0) : clamp(along, -4.0, 4.0) * _Texel.xy * 0.3;
    return 0.5 * (texture(_MainTex, uv - along) + texture(_MainTex, uv + along));
}

void main()
{
#ifdef SMOOTH
    vec4 color = Smooth();
#else
    vec4 color = texture(_MainTex, uv);
#endif
#ifdef GLOW
    // A partial screen blend, so that bright areas burn out less.
    vec3 glow = texture(_GlowTex, uv).rgb * _GlowStrength;
    color.rgb += glow * (1.0 - color.rgb * 0.6);
#endif
#ifndef OVER
    color.a = 1.0;
#endif
    Result = color;
}
#endif
