// A line on the ground with soft sides. As a throw's path it is dashed, but for its arrowhead.
#include "Effects/GroundMark"

uniform float _DashSpeed = 0.0;     // dashes a second; 0 for a solid line
VARYING float isBody;

#ifdef VERTEX
void main()
{
    isBody = _Uv2.x * step(0.001, _DashSpeed);
    Place(_Position + Lift);
}
#else
void main()
{
    float dash = Inside(0.32 - abs(fract(uv.x - _Time.x * _DashSpeed) - 0.5));
    Result = vec4(color.rgb, color.a * (1.0 - smoothstep(0.3, 0.5, abs(uv.y - 0.5))) * mix(1.0, dash, isBody));
}
#endif
