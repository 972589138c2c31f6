// The parts of a fighter that the world hides. Drawn after the world and before the fighters.
#pragma queue 2100
#pragma depth behind
#include "Common"

uniform vec4 _RimColor = vec4(1.0);

VARYING float rim;

#ifdef VERTEX
// Metres towards the camera, so that the floor at the feet and a wall that an elbow touches don't count.
const float Bias = 0.45;

void main()
{
    vec3 point = ToWorld(_Position);
    vec3 toEye = ToEye(point).xyz;
    rim = 1.0 - abs(dot(NormalToWorld(_Normal), toEye));
    gl_Position = _ViewProjection * vec4(point + toEye * Bias, 1.0);
}
#else
void main() { Result = vec4(_RimColor.rgb * (1.0 + 1.1 * rim * rim) + 0.12 * rim, Solid(0.0)); }
#endif
