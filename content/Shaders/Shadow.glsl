// Casters of the sun's shadow: nothing but their distance from it.
#include "Common"

#ifdef VERTEX
void main() { gl_Position = Project(_Position); }
#else
void main() { }
#endif
