// A texture with a highlight that sweeps across it periodically.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend premultiplied
#pragma cull off
#pragma depth off
#include "Common"

uniform sampler2D _MainTex;
uniform float _Alpha = 1.0;
uniform vec4 _LightColor = vec4(1.0, 0.6, 0.0, 1.0);
uniform float _LightIntensity = 0.6;
uniform float _LightLen = 0.75;                         // as a fraction of the texture
uniform float _LightOffset = 0.15;                      // how far outside it begins and ends
uniform vec4 _LightDirection = vec4(1.0, 0.0, 0.0, 0.0);
uniform float _LightRotationAngle = 45.0;               // leans against its direction
uniform float _LightRotation = 0.0;                     // 1: goes round the middle instead
uniform float _LightRotationClockwise = 1.0;
uniform float _Interval = 4.0;                          // seconds from one light to the next
uniform float _LoopTime = 3.0;                          // seconds on its way
uniform float _LightSpeed = 1.0;

VARYING vec2 uv;
VARYING vec4 tint;
flat VARYING float plain;

#ifdef VERTEX
void main()
{
    gl_Position = Project(_Position);
    uv = _Uv;
    tint = _VertexColor;
    plain = _Uv2.y;
}
#else
// 1 in the middle of the light, 0 from its ends on.
float Light()
{
    float way = mod(_Time.x * _LightSpeed, max(_Interval, 0.01)) / max(_LoopTime, 0.01);
    if (way > 1.0)
        return 0.0;
    vec2 p = uv - 0.5;
    float reach = _LightLen * 0.5, off;
    if (_LightRotation > 0.5)
    {
        float turn = atan(p.x, p.y) / 6.2831853;
        off = abs(fract((_LightRotationClockwise > 0.5 ? turn : -turn) - way + 0.5) - 0.5);
    }
    else
    {
        float lean = radians(_LightRotationAngle);
        vec2 d = mat2(cos(lean), sin(lean), -sin(lean), cos(lean)) * normalize(_LightDirection.xy);
        float edge = reach + _LightOffset;
        off = abs(dot(p, d) / (abs(d.x) + abs(d.y)) + 0.5 - mix(-edge, 1.0 + edge, way));
    }
    return 1.0 - smoothstep(0.0, reach, off);
}

void main()
{
    vec4 t = texture(_MainTex, uv);
    if (plain > 0.5)
        t.rgb *= t.a;
    t.rgb *= tint.rgb;
    // Dark edges stay dark.
    float bright = max(max(t.r, t.g), t.b);
    t.rgb = mix(t.rgb, _LightColor.rgb * t.a, _LightIntensity * Light() * bright);
    Result = t * (tint.a * _Alpha);
}
#endif
