// The sea: ripples that run with the wind, the sky in them, glitter towards the sun, foam along the quay.
#pragma queue Opaque+60
#pragma tag RenderType Opaque
#include "Lighting"

uniform vec4 _Deep = vec4(0.05, 0.36, 0.47, 1.0);
uniform vec4 _Shallow = vec4(0.15, 0.5, 0.56, 1.0);
uniform vec4 _Zenith = vec4(0.29, 0.59, 0.87, 1.0);

VARYING vec3 point;
VARYING vec2 shore;       // where the land ends, along z; 1 if the water lies south of it

#ifdef VERTEX
void main()
{
    point = ToWorld(_Position);
    shore = _Uv;
    PlaceLight(point, vec3(0.0, 1.0, 0.0));
    gl_Position = _ViewProjection * vec4(point, 1.0);
}
#else
// Height and slope of smooth noise.
vec3 Swell(vec2 p)
{
    vec2 cell = floor(p), f = p - cell;
    vec2 u = f * f * (3.0 - 2.0 * f), du = 6.0 * f * (1.0 - f);
    float a = Chance(cell), b = Chance(cell + vec2(1.0, 0.0)), c = Chance(cell + vec2(0.0, 1.0)), d = Chance(cell + vec2(1.0, 1.0));
    return vec3(a + (b - a) * u.x + (c - a) * u.y + (a - b - c + d) * u.x * u.y,
        du * (vec2(b - a, c - a) + (a - b - c + d) * u.yx));
}

// Three sheets of ripples that drift across each other; the fine ones fade where they would only flicker.
vec2 Waves(vec2 p, float t, float distance)
{
    vec2 slope = Swell(p * vec2(0.35, 0.55) + vec2(t * 0.35, t * 0.2)).yz * 0.1;
    slope += Swell(p * vec2(1.1, 1.7) - vec2(t * 0.5, -t * 0.6)).yz * 0.09 * clamp(45.0 / distance, 0.0, 1.0);
    slope += Swell(p.yx * vec2(3.1, 2.3) + vec2(t * 0.9, t * 0.4)).yz * 0.07 * clamp(14.0 / distance, 0.0, 1.0);
    return slope;
}

void main()
{
    vec3 way = _CameraPosition.xyz - point;
    float distance = length(way);
    vec3 toCamera = way / distance;
    float t = _Time.x;
    vec2 slope = Waves(point.xz, t, distance);
    vec3 n = normalize(vec3(-slope.x, 1.0, -slope.y));
    float away = (point.z - shore.x) * (1.0 - 2.0 * shore.y);
    vec3 water = ToLight(mix(_Shallow.rgb, _Deep.rgb, smoothstep(0.0, 26.0, away)));
    float sun = SunLight(distance);
    vec3 light = water * (_SkyColor.rgb + _SunColor.rgb * (0.25 + 0.4 * sun) * (1.0 + (slope.x - slope.y) * 2.2));
    vec3 mirrored = reflect(-toCamera, n);
    vec3 sky = mix(_HorizonColor.rgb, ToLight(_Zenith.rgb), sqrt(clamp(mirrored.y, 0.0, 1.0)));
    float edge = pow(1.0 - max(dot(n, toCamera), 0.0), 4.0);
    light = mix(light, sky, 0.05 + 0.65 * edge);
    float glint = pow(max(dot(mirrored, _SunDirection.xyz), 0.0), 180.0);
    light += _SunColor.rgb * (glint * sun * 3.0);
    float wash = 0.1 + 0.06 * sin(point.x * 0.7 + t * 0.9) + slope.x * 1.2;
    float ripple = abs(away - wash - 0.5 - 0.2 * sin(t * 0.8 + point.x * 0.4));
    float foam = (1.0 - smoothstep(wash - 0.25, wash, away)) * 0.4 + (1.0 - smoothstep(0.0, 0.08, ripple)) * 0.12;
    light = mix(light, (_SkyColor.rgb + _SunColor.rgb * 0.6 * sun) * 0.95, clamp(foam, 0.0, 1.0) * clamp(40.0 / distance, 0.0, 1.0));
    Result = vec4(Tone(Fog(light, distance, toCamera)), Solid(0.0));
}
#endif
