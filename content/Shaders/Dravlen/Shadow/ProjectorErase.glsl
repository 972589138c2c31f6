// Lines in device coordinates that wipe the shadow from a texture.
#pragma cull off
#pragma depth off
#include "Common"

#ifdef VERTEX
void main() { gl_Position = vec4(_Position.xy, 0.0, 1.0); }
#else
void main() { Result = vec4(1.0, 1.0, 1.0, 0.0); }
#endif
