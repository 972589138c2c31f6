// Post-process anti-aliasing, which blurs along detected edges, and the bloom composite.
#pragma cull off
#pragma depth off
#pragma keywords SMOOTH GLOW OVER FINE     // OVER: the image is composited over another by its alpha; FINE: on a hardware GPU
#include "FullScreen"

uniform sampler2D _MainTex;
uniform sampler2D _GlowTex; // black
uniform float _GlowStrength = 1.0;

#ifndef VERTEX
// How far the edge reaches from a texel, across the gradient of its sides: left, right, below, above. Flat areas have none and stay sharp.
vec2 Along(vec4 sides, vec3 others)
{
    float least = min(min(min(sides.x, sides.y), min(sides.z, sides.w)), min(others.x, min(others.y, others.z)));
    float most = max(max(max(sides.x, sides.y), max(sides.z, sides.w)), max(others.x, max(others.y, others.z)));
    vec2 along = vec2(sides.w - sides.z, sides.x - sides.y) * 2.0;
    along /= max(min(abs(along.x), abs(along.y)), 0.02 * most + 0.004);
    return most - least < max(0.03, most * 0.08) ? vec2(0.0) : clamp(along * 0.3, -1.0, 1.0);
}

#ifdef FINE
// One channel of the four texels around a corner, in textureGather's order: counter-clockwise from the upper left.
vec4 Around(vec2 corner, vec2 texel, int channel)
{
#ifdef GL_ARB_gpu_shader5
    return channel == 1 ? textureGather(_MainTex, corner, 1) : textureGather(_MainTex, corner, 3);
#else
    vec2 side = texel * 0.5;
    return vec4(texture(_MainTex, corner + vec2(-side.x, side.y))[channel], texture(_MainTex, corner + side)[channel],
        texture(_MainTex, corner + vec2(side.x, -side.y))[channel], texture(_MainTex, corner - side)[channel]);
#endif
}

vec4 Bright(vec2 corner, vec2 texel)
{
#ifdef OVER
    // An outline shows in alpha even where both sides are dark.
    return 0.5 * (Around(corner, texel, 1) + Around(corner, texel, 3));
#else
    return Around(corner, texel, 1);
#endif
}

vec4 Smooth()
{
    vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec4 a = Bright(uv - texel * 0.5, texel), b = Bright(uv + texel * 0.5, texel);
    vec2 along = Along(vec4(a.x, b.z, a.z, b.x), vec3(a.yw, b.y)) * texel;
    return 0.5 * (texture(_MainTex, uv - along) + texture(_MainTex, uv + along));
}
#else
float Bright(vec4 color)
{
#ifdef OVER
    return 0.5 * (color.g + color.a);
#else
    return color.g;
#endif
}

// The same from nine unfiltered texels, which cost a software renderer a fraction of filtered ones.
vec4 Smooth()
{
    ivec2 last = textureSize(_MainTex, 0) - 1, at = ivec2(uv * vec2(last + 1)), low = max(at - 1, 0), high = min(at + 1, last);
    vec4 middle = texelFetch(_MainTex, at, 0);
    vec4 left = texelFetch(_MainTex, ivec2(low.x, at.y), 0), right = texelFetch(_MainTex, ivec2(high.x, at.y), 0);
    vec4 below = texelFetch(_MainTex, ivec2(at.x, low.y), 0), above = texelFetch(_MainTex, ivec2(at.x, high.y), 0);
    vec4 lowLeft = texelFetch(_MainTex, low, 0), highRight = texelFetch(_MainTex, high, 0);
    vec4 highLeft = texelFetch(_MainTex, ivec2(low.x, high.y), 0), lowRight = texelFetch(_MainTex, ivec2(high.x, low.y), 0);
    vec2 along = Along(
        vec4(Bright(left), Bright(right), Bright(below), Bright(above)), vec3(Bright(middle), Bright(lowLeft), Bright(highRight)));

    // The weights of a filtered sample at each end.
    vec2 far = abs(along), near = 1.0 - far;
    vec4 corners = along.x * along.y > 0.0 ? lowLeft + highRight : highLeft + lowRight;
    return middle * (near.x * near.y)
        + 0.5 * ((left + right) * (far.x * near.y) + (below + above) * (near.x * far.y) + corners * (far.x * far.y));
}
#endif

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
