// Houses, walls and goods of a map. Colours and ambient occlusion come from the vertices; the first texture coordinate is the gloss.
#pragma queue Opaque
#pragma tag RenderType Opaque
#pragma tag ShadowMode Caster
#define SCENERY
#include "Lighting"

Surface SurfaceOf(vec4 color, vec3 normal, float shine) { return Surface(ToLight(color.rgb), normal, color.a, shine, vec3(0.0)); }

#ifndef VERTEX_LIT
VARYING vec3 point;
VARYING vec3 normal;
VARYING vec4 color;
VARYING float shine;
#endif

#ifdef VERTEX
void main()
{
#ifdef VERTEX_LIT
    vec3 point = ToWorld(_Position), normal = NormalToWorld(_Normal);
    ShadeVertex(SurfaceOf(_VertexColor, normal, _Uv.x), point);
#else
    point = ToWorld(_Position);
    normal = NormalToWorld(_Normal);
    color = _VertexColor;
    shine = _Uv.x;
#endif
    PlaceLight(point, normal);
    gl_Position = _ViewProjection * vec4(point, 1.0);
}
#elif defined(VERTEX_LIT)
void main() { Result = vec4(ShadePixel(), Solid(0.0)); }
#else
void main() { Result = vec4(Shade(SurfaceOf(color, normalize(normal), shine), point), Solid(0.0)); }
#endif
