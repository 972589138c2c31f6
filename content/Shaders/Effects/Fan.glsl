// Fans and arcs: a vertex holds its section, and its distance from the middle as a share of the radius.
#include "Effects/Tinted"

uniform float _Radius = 1.0;
uniform float _Rotation = 0.1;      // one section, in radians

#ifdef VERTEX
void main()
{
    float angle = _Position.x * _Rotation;
    Place(vec3(sin(angle), 0.0, cos(angle)) * (_Position.y * _Radius));
    // Halfway into the texture at the axis, at its sides at the edges.
    uv = vec2(0.5 + 0.5 * _Position.y * sin(angle), 0.5 + 0.5 * _Position.y * cos(angle)) * _MainTex_ST.xy + _MainTex_ST.zw;
}
#else
void main() { Result = texture(_MainTex, uv) * color; }
#endif
