// A plain colour in front of everything.
#pragma queue Overlay
#pragma blend alpha
#pragma cull off
#pragma depth off
#include "Common"

uniform vec4 _MainColor = vec4(1.0);

#ifdef VERTEX
void main() { gl_Position = Project(_Position); }
#else
void main() { Result = _MainColor; }
#endif
