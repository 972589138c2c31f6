// Floating numbers, animated in the vertex shader: each vertex carries its position and alpha at four key times.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend premultiplied
#pragma cull off
#pragma depth off
#include "Common"

uniform sampler2D _MainTex;
uniform float _StartTime = 0.0;     // in level time
VARYING vec2 uv;
VARYING float alpha;

#ifdef VERTEX
void main()
{
    // Normal: x, y, moment 1. Tangent: x, y, moment 2, x 3. Second texture coordinates: y 3, moment 3. Colour: alpha at 1, 2, 3, 0.
    float t = _Time.y - _StartTime, t1 = _Normal.z, t2 = _Tangent.z, t3 = _Uv2.y;
    vec2 at = _Position.xy;
    alpha = _VertexColor.a;
    at = mix(at, _Normal.xy, clamp(t / max(t1, 0.0001), 0.0, 1.0));
    alpha = mix(alpha, _VertexColor.r, clamp(t / max(t1, 0.0001), 0.0, 1.0));
    float second = clamp((t - t1) / max(t2 - t1, 0.0001), 0.0, 1.0), third = clamp((t - t2) / max(t3 - t2, 0.0001), 0.0, 1.0);
    at = mix(mix(at, _Tangent.xy, second), vec2(_Tangent.w, _Uv2.x), third);
    alpha = mix(mix(alpha, _VertexColor.g, second), _VertexColor.b, third);
    uv = _Uv;
    gl_Position = Project(vec3(at, _Position.z));
}
#else
void main() { Result = texture(_MainTex, uv) * alpha; }
#endif
