// The sky: pale at the horizon, deep above, bright around the sun.
#pragma cull off
#pragma depth read
#include "Common"

uniform vec4 _Zenith = vec4(0.37, 0.64, 0.86, 1.0);
VARYING vec3 way;

#ifdef VERTEX
void main()
{
    gl_Position = vec4(_Position.xy, 1.0, 1.0);
    vec4 far = _ToWorld * gl_Position;
    way = far.xyz / far.w - _CameraPosition.xyz;
}
#else
void main()
{
    vec3 d = normalize(way);
    float up = max(d.y, 0.0);
    vec3 color = mix(_HorizonColor.rgb, ToLight(_Zenith.rgb), 1.0 - pow(1.0 - up, 3.0));
    float sun = max(dot(d, _SunDirection.xyz), 0.0);
    color += _SunColor.rgb * (pow(sun, 6.0) * 0.10 + pow(sun, 60.0) * 0.25);
    Result = vec4(sqrt(color), Solid(0.0));
}
#endif
