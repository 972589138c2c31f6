// Ground of stone slabs. Their joints and bevels are worked out here, fine near by and fading with distance, so that the
// floor stays calm behind fighters. The texture coordinates give a slab's length and width; 0 is a plain surface.
#pragma queue Opaque+50     // hidden by most of what stands on it
#pragma tag RenderType Opaque
#include "Lighting"

VARYING vec3 point;
VARYING vec3 normal;
VARYING vec4 color;
VARYING vec2 slab;
#ifndef FINE
VARYING float shade;
#endif

// Broad shades, so that no two places are alike. They change slowly enough to be worked out between corners.
float Clouds(vec2 p)
{
    vec2 cell = floor(p), f = p - cell;
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(Chance(cell), Chance(cell + vec2(1.0, 0.0)), f.x), mix(Chance(cell + vec2(0.0, 1.0)), Chance(cell + vec2(1.0, 1.0)), f.x), f.y);
}

#ifdef VERTEX
void main()
{
    point = ToWorld(_Position);
    normal = NormalToWorld(_Normal);
    color = _VertexColor;
    slab = _Uv;
    PlaceLight(point, normal);
#ifndef FINE
    shade = Clouds(point.xz * 0.4);
#endif
    gl_Position = _ViewProjection * vec4(point, 1.0);
}
#else
void main()
{
    Surface s;
    s.normal = normalize(normal);
    s.open = color.a;
    s.glow = vec3(0.0);
    s.shine = 0.05;
#ifdef FINE
    float shade = Clouds(point.xz * 0.4);
#endif
    vec3 tint = color.rgb * (0.97 + 0.06 * shade);
    if (slab.x > 0.01)
    {
        float pixel = max(length(dFdx(point.xz)), length(dFdy(point.xz)));
        float row = floor(point.z / slab.y);
        vec2 place = vec2(point.x / slab.x + Chance(vec2(row, 3.0)), point.z / slab.y);
        vec2 stone = floor(place);
        vec2 inside = (place - stone - 0.5) * slab;
        vec2 rim = slab * 0.5 - abs(inside);
        float edge = min(rim.x, rim.y);
        float luck = Chance(stone);
        tint *= 1.0 + (luck - 0.5) * 0.07 - (luck > 0.9 ? 0.045 : 0.0);
        float near = clamp(0.03 / pixel, 0.0, 1.0);
        tint *= 1.0 - 0.24 * near * (1.0 - smoothstep(0.003, 0.009 + pixel * 0.7, edge));
        // The bevel catches the light.
        float bevel = near * (1.0 - smoothstep(0.008, 0.04, edge)) * 0.3;
        s.normal = normalize(s.normal + bevel * (rim.x < rim.y ? vec3(sign(inside.x), 0.0, 0.0) : vec3(0.0, 0.0, sign(inside.y))));
    }
    s.color = ToLight(tint);
    Result = vec4(Shade(s, point), Solid(0.0));
}
#endif
