// The weak lock's sector between the aim and the enemy: a vertex holds its number, the middle is the origin.
#include "Effects/Tinted"

uniform vec4 _SectorParam;          // radius, one section in radians, strength, 1 while no target is locked
VARYING float edge;

#ifdef VERTEX
void main()
{
    float angle = _Position.x * _SectorParam.y;
    Place(vec3(sin(angle), 0.0, cos(angle)) * (_Position.z * _SectorParam.x));
    edge = _Position.z;
}
#else
void main()
{
    Result = texture(_MainTex, uv) * color;
    Result.a *= mix(0.4 + 0.6 * _SectorParam.z, 0.5, _SectorParam.w) * (1.0 - 0.6 * edge);
}
#endif
