// Shared by the screen grid filters: up to four shock waves that distort the image, and the flashbang's light.
#pragma cull off
#pragma depth off
#include "Common"

uniform sampler2D _MainTex;
uniform vec4 _UVOffsAndAspectScale = vec4(0.0, 0.0, 1.0, 0.5625);
// Centre, amplitude, frequency; 1 / radius, speed, start time, 1 if the slot is in use.
uniform vec4 _Wave0ParamSet0, _Wave0ParamSet1, _Wave1ParamSet0, _Wave1ParamSet1, _Wave2ParamSet0, _Wave2ParamSet1, _Wave3ParamSet0, _Wave3ParamSet1;
uniform vec4 _GlobalColor = vec4(0.0);
VARYING vec2 uv;
VARYING vec2 bent;

#ifdef VERTEX
vec2 Wave(vec2 at, vec4 a, vec4 b)
{
    float age = _Time.x - b.z;
    if (b.w == 0.0 || age < 0.0)
        return vec2(0.0);
    vec2 way = (at - a.xy) * _UVOffsAndAspectScale.zw;
    float far = length(way), ring = far - age * b.y * 0.6;
    float strength = a.z * exp(-ring * ring * 90.0) * max(1.0 - far * b.x, 0.0);
    return way / max(far, 0.001) * cos(ring * a.w) * strength * 0.035;
}

void main()
{
    uv = _Uv;
    bent = uv - Wave(uv, _Wave0ParamSet0, _Wave0ParamSet1) - Wave(uv, _Wave1ParamSet0, _Wave1ParamSet1)
        - Wave(uv, _Wave2ParamSet0, _Wave2ParamSet1) - Wave(uv, _Wave3ParamSet0, _Wave3ParamSet1);
    gl_Position = vec4(_Uv * 2.0 - 1.0, 0.0, 1.0);
}
#else
vec3 Picture(bool waves) { return texture(_MainTex, waves ? clamp(bent, 0.001, 0.999) : uv).rgb; }

// A flash washes the image out, starting with its bright parts.
vec3 Flash(vec3 color) { return color + _GlobalColor.rgb * (0.55 + color * 0.8); }
#endif
