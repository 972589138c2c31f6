// Casters of a projector shadow, flat in the shadow's colour. A texture's alpha cuts them out.
#pragma cull off
#pragma depth off
#pragma blend alpha
#include "Common"

uniform vec4 _ShadowColor = vec4(0.0, 0.0, 0.0, 1.0);
uniform sampler2D _MainTex;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = _Uv;
    gl_Position = Project(_Position);
}
#else
void main() { Result = vec4(_ShadowColor.rgb, _ShadowColor.a * texture(_MainTex, uv).a); }
#endif
