// The depth-only pass of the sun's shadow map.
#include "Common"

#ifdef VERTEX
void main() { gl_Position = Project(_Position); }
#else
void main() { }
#endif
