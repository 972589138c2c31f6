// What marks on the ground, beams and trails have in common: a tint, and a blend mode that code chooses.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend alpha
#pragma cull off
#pragma depth read
#include "Common"

uniform vec4 _TintColor = vec4(1.0);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
VARYING vec4 color;
VARYING vec2 uv;

#ifdef VERTEX
void Place(vec3 point)
{
    color = _VertexColor * _TintColor;
    uv = _Uv * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = Project(point);
}
#endif
