// An image intensifier, with fighters in thermal colours. Pass 1 adds waves.
#pragma passes 2
#include "Dravlen/Waves"

uniform sampler2D _HighlightingBuffer; // clear
uniform sampler2D _NoiseTex;
uniform float _NoiseXSpeed = 100.0, _NoiseYSpeed = 100.0;
uniform float _Brightness = 1.0, _Contrast = 2.0;
uniform vec4 _NightVisionColor = vec4(0.0, 1.0, 0.0, 1.0);

#ifdef FRAGMENT
void main()
{
    vec3 color = Picture(PASS == 1);
    float light = pow(dot(color, vec3(0.3, 0.59, 0.11)), 1.0 / _Contrast) * _Brightness;
    light *= texture(_NoiseTex, uv * 3.0 + fract(vec2(_NoiseXSpeed, _NoiseYSpeed) * _Time.x * 0.37)).r;
    light *= 0.92 + 0.08 * sin(gl_FragCoord.y * 1.6);
    float edge = length(uv - 0.5);
    vec4 warm = texture(_HighlightingBuffer, uv);
    Result = vec4(mix(_NightVisionColor.rgb * light * (1.1 - edge), warm.rgb, warm.a), 1.0);
}
#endif
