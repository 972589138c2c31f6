// One picture over the whole target.
#pragma cull off
#pragma depth off
#include "Common"

uniform sampler2D _MainTex;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = _Uv;
    gl_Position = vec4(_Position.xy, 0.0, 1.0);
}
#else
void main() { Result = texture(_MainTex, uv); }
#endif
