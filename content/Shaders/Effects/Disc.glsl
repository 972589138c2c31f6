// Discs and rings of radius 1, brought to their size and turned here. The texture coordinate's length is 1 at the outline.
#include "Effects/GroundMark"

uniform float _Radius = 1.0;
uniform float _Rotation = 0.0;
uniform float _Dashes = 0.0;        // cuts the outline into this many pieces
VARYING vec2 at;

#ifdef VERTEX
void main()
{
    float s = sin(_Rotation), c = cos(_Rotation);
    at = _Position.xz;
    Place(vec3(at.x * c + at.y * s, 0.0, at.y * c - at.x * s) * _Radius + Lift);
}
#else
void main()
{
    Result = Mark((1.0 - length(uv)) * _Radius, _Fill);
    if (_Dashes > 0.0)
        Result.a *= Inside(cos(atan(at.x, at.y) * _Dashes) + 0.4);
}
#endif
