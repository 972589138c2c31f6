// Discs and rings of radius 1, brought to their size and turned here.
#include "Effects/Tinted"

uniform float _Radius = 1.0;
uniform float _Rotation = 0.0;

#ifdef VERTEX
void main()
{
    float s = sin(_Rotation), c = cos(_Rotation);
    Place(vec3(_Position.x * c + _Position.z * s, _Position.y, _Position.z * c - _Position.x * s) * vec3(_Radius, 1.0, _Radius));
}
#else
void main() { Result = texture(_MainTex, uv) * color; }
#endif
