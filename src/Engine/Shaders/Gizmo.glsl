// Debug lines in one colour, over everything.
#pragma blend alpha
#pragma cull off
#pragma depth off
#include "Common"

uniform vec4 _Color = vec4(1.0);

#ifdef VERTEX
void main() { gl_Position = Project(_Position); }
#else
void main() { Result = _Color; }
#endif
