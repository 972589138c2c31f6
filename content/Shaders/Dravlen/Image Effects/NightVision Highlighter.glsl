// Fighters in thermal colours: hot towards the viewer, cold at the edge.
#pragma tag RenderType Opaque
#pragma depth read
#include "Common"

uniform vec4 _ThermalColorHot, _ThermalColorCold;
VARYING vec3 point;
VARYING vec3 normal;

#ifdef VERTEX
void main()
{
    point = ToWorld(_Position);
    normal = NormalToWorld(_Normal);
    gl_Position = _ViewProjection * vec4(point, 1.0);
    gl_Position.z -= 0.0002 * gl_Position.w;
}
#else
void main() { Result = vec4(mix(_ThermalColorCold.rgb, _ThermalColorHot.rgb, max(dot(normalize(normal), normalize(_CameraPosition.xyz - point)), 0.0)), 1.0); }
#endif
