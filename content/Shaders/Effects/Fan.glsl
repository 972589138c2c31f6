// Fans and arcs: a vertex holds its section, its distance from the middle as a share of the radius, and in its texture coordinate how
// many sections lie between it and the nearer side.
#include "Effects/GroundMark"

uniform float _Radius = 1.0;
uniform float _Rotation = 0.1;      // one section, in radians
uniform float _FadeIn = 1.0;        // metres from the middle over which it appears
VARYING vec2 at;                    // metres: from the nearer side, from the middle

#ifdef VERTEX
void main()
{
    float angle = _Position.x * _Rotation, reach = _Position.y * _Radius;
    at = vec2(abs(_Uv.x) * _Rotation * _Radius, reach);
    Place(vec3(sin(angle), 0.0, cos(angle)) * reach + Lift);
}
#else
void main()
{
    Result = Mark(min(at.x, _Radius - at.y) - 0.01, _Fill);
    Result.a *= smoothstep(0.3, _FadeIn, at.y);
}
#endif
