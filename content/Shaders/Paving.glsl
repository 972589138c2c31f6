// Ground of stone slabs. Their joints and bevels are computed here, sharp up close and fading with distance, so that the
// floor stays calm behind fighters. The texture coordinates give a slab's length and width; 0 is a plain surface.
#pragma queue Opaque+50     // hidden by most of what stands on it
#pragma tag RenderType Opaque
#define SCENERY
#include "Lighting"

// Broad shades, so that no two places are alike.
float Clouds(vec2 p)
{
    vec2 cell = floor(p), f = p - cell;
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(Chance(cell), Chance(cell + vec2(1.0, 0.0)), f.x), mix(Chance(cell + vec2(0.0, 1.0)), Chance(cell + vec2(1.0, 1.0)), f.x), f.y);
}

Surface SurfaceOf(vec4 color, vec3 normal, vec3 point)
{
    return Surface(ToLight(color.rgb * (0.96 + 0.08 * Clouds(point.xz * 0.4))), normal, color.a, 0.05, vec3(0.0));
}

#ifdef VERTEX_LIT
VARYING vec2 place;         // in slabs
VARYING vec2 slabInPixels;

#ifdef VERTEX
void main()
{
    vec3 point = ToWorld(_Position), normal = NormalToWorld(_Normal);
    ShadeVertex(SurfaceOf(_VertexColor, normal, point), point);
    PlaceLight(point, normal);
    gl_Position = _ViewProjection * vec4(point, 1.0);
    float pixel = 2.0 * gl_Position.w * _ScreenSize.w / _Projection[1][1];
    float foreshortening = max(ToEye(point).y, 0.05);
    place = _Uv.x > 0.01 ? point.xz / _Uv : vec2(0.5);
    slabInPixels = _Uv.x > 0.01 ? _Uv * vec2(1.0, foreshortening) / pixel : vec2(100.0);
}
#else
void main()
{
    float row = floor(place.y);
    float along = place.x + row * row * 0.37;
    float stone = floor(along);
    vec2 rim = (0.5 - abs(vec2(along - stone, place.y - row) - 0.5)) * slabInPixels;
    float joint = max(1.0 - min(rim.x, rim.y) * 0.9, 0.0) * min(slabInPixels.y * 0.012, 0.24);
    float luck = fract((stone * 0.618 + row * 0.271) * (stone * 0.377 + row * 1.713));
    Result = vec4(ShadePixel() * (0.965 + luck * 0.07 - joint), Solid(0.0));
}
#endif

#else
VARYING vec3 point;
VARYING vec3 normal;
VARYING vec4 color;
VARYING vec2 slab;

#ifdef VERTEX
void main()
{
    point = ToWorld(_Position);
    normal = NormalToWorld(_Normal);
    color = _VertexColor;
    slab = _Uv;
    PlaceLight(point, normal);
    gl_Position = _ViewProjection * vec4(point, 1.0);
}
#else
void main()
{
    Surface s = SurfaceOf(color, normalize(normal), point);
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
        float near = clamp(0.03 / pixel, 0.0, 1.0);
        float tint = 1.0 + (luck - 0.5) * 0.07 - (luck > 0.9 ? 0.045 : 0.0);
        tint *= 1.0 - 0.24 * near * (1.0 - smoothstep(0.003, 0.009 + pixel * 0.7, edge));
        s.color *= tint * tint;
        // The bevel catches the light.
        float bevel = near * (1.0 - smoothstep(0.008, 0.04, edge)) * 0.3;
        s.normal = normalize(s.normal + bevel * (rim.x < rim.y ? vec3(sign(inside.x), 0.0, 0.0) : vec3(0.0, 0.0, sign(inside.y))));
    }
    Result = vec4(Shade(s, point), Solid(0.0));
}
#endif
#endif
