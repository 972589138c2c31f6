// A square of size 1 brought to its width and length.
#include "Effects/Tinted"

uniform float _Width = 1.0;
uniform float _Length = 1.0;

#ifdef VERTEX
void main() { Place(_Position * vec3(_Width, _Length, 1.0)); }
#else
void main() { Result = texture(_MainTex, uv) * color; }
#endif
