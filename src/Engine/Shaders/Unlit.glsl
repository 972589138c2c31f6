// Colour times texture, without light: effects, lines, signs.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend alpha
#pragma cull off
#pragma depth read
#pragma keywords ROUND          // a soft disc in place of a texture
#include "Common"

uniform vec4 _Color = vec4(1.0);
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);

VARYING vec4 color;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    color = _VertexColor * _Color;
    uv = _Uv * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = Project(_Position);
}
#else
void main()
{
#ifdef ROUND
    float inside = max(1.0 - length(uv * 2.0 - 1.0), 0.0);
    Result = vec4(color.rgb, color.a * inside * inside * (3.0 - 2.0 * inside));
#else
    Result = texture(_MainTex, uv) * color;
#endif
}
#endif
