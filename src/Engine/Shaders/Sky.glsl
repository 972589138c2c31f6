// The sky: pale at the horizon, deep above, bright around the sun, with a few soft clouds that drift.
#pragma cull off
#pragma depth read
#include "Common"

uniform vec4 _Zenith = vec4(0.37, 0.64, 0.86, 1.0);
uniform float _Clouds = 0.5;    // cloud cover, 0 to 1
VARYING vec3 way;

#ifdef VERTEX
void main()
{
    gl_Position = vec4(_Position.xy, 1.0, 1.0);
    vec4 far = _ToWorld * gl_Position;
    way = far.xyz / far.w - _CameraPosition.xyz;
}
#else
float Puffs(vec2 p)
{
    vec2 cell = floor(p), f = p - cell;
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(Chance(cell), Chance(cell + vec2(1.0, 0.0)), f.x), mix(Chance(cell + vec2(0.0, 1.0)), Chance(cell + vec2(1.0, 1.0)), f.x), f.y);
}

void main()
{
    vec3 d = normalize(way);
    float up = max(d.y, 0.0), low = 1.0 - up;
    vec3 color = mix(ToLight(_Zenith.rgb), _HorizonColor.rgb, low * low * low);
    float sun = max(dot(d, _SunDirection.xyz), 0.0);
    float near = sun * sun * sun;
    color += _SunColor.rgb * (near * near * 0.08 + pow(sun, 60.0) * 0.22);

    // Clouds lie on a ceiling that bends down at the horizon.
    vec2 at = d.xz / (up + 0.12) * 1.1 + _Time.x * 0.006;
    float puff = Puffs(at) * 0.62 + Puffs(at * 2.7 + 3.1) * 0.27 + Puffs(at * 6.1) * 0.11;
    float cover = smoothstep(1.0 - _Clouds, 1.22 - _Clouds, puff) * smoothstep(0.02, 0.25, up);
    vec3 lit = _HorizonColor.rgb * 0.92 + _SunColor.rgb * 0.12;
    color = mix(color, mix(lit, _SkyColor.rgb * 1.1 + lit * 0.4, smoothstep(0.62, 0.95, puff) * 0.5), cover * 0.75);
    Result = vec4(sqrt(color), Solid(0.0));
}
#endif
