// Houses, walls and goods of a map. Colours and ambient occlusion come from the vertices; the texture coordinate holds the gloss and,
// above 1, that a pane glows.
#pragma queue Opaque
#pragma tag RenderType Opaque
#pragma tag ShadowMode Caster
#define SCENERY
#include "Lighting"

Surface SurfaceOf(vec4 color, vec3 normal, vec2 look)
{
    vec3 light = ToLight(color.rgb);
    return Surface(light, normal, color.a, look.x, light * step(1.5, look.y));
}

#ifndef VERTEX_LIT
VARYING vec3 point;
VARYING vec3 normal;
VARYING vec4 color;
VARYING vec2 look;
#endif

#ifdef VERTEX
void main()
{
#ifdef VERTEX_LIT
    vec3 point = ToWorld(_Position), normal = NormalToWorld(_Normal);
    ShadeVertex(SurfaceOf(_VertexColor, normal, _Uv), point);
#else
    point = ToWorld(_Position);
    normal = NormalToWorld(_Normal);
    color = _VertexColor;
    look = _Uv;
#endif
    PlaceLight(point, normal);
    gl_Position = _ViewProjection * vec4(point, 1.0);
}
#elif defined(VERTEX_LIT)
void main() { Result = vec4(ShadePixel(), Solid(0.0)); }
#else
void main() { Result = vec4(Shade(SurfaceOf(color, normalize(normal), look), point), Solid(0.0)); }
#endif
