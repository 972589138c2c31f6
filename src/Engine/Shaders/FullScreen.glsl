// The vertex stage of filters: the mesh is already in device coordinates.
#include "Common"

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = _Uv;
    gl_Position = vec4(_Position.xy, 0.0, 1.0);
}
#endif
