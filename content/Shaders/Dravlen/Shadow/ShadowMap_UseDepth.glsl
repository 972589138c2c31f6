// Casters as plain shapes.
#pragma tag ShadowMode Caster
#pragma cull off
#include "Common"

#ifdef VERTEX
void main() { gl_Position = Project(_Position); }
#else
void main() { Result = vec4(1.0); }
#endif
