// Passes 0 to 2 build the bloom texture. The passes from 3 on composite it, in pairs of a fast and a fine quality:
// plain 3 and 4, with a flash 5 and 6, with waves 7 and 8, with both 9 and 10.
#pragma passes 11
#include "Dravlen/Waves"

uniform sampler2D _Bloom; // black
uniform vec4 _ColorMix = vec4(1.0);
uniform vec4 _Parameter = vec4(0.06, 0.0, 0.0, 0.5);    // colour mix, -, -, threshold

#ifdef FRAGMENT
#if PASS == 0
void main()
{
    vec3 color = texture(_MainTex, uv).rgb;
    float bright = max(color.r, max(color.g, color.b));
    Result = vec4(color * smoothstep(_Parameter.w * 0.6 + 0.4, 1.0, bright), 1.0);
}
#elif PASS <= 2
void main()
{
    vec2 way = (PASS == 1 ? vec2(1.0, 0.0) : vec2(0.0, 1.0)) / vec2(textureSize(_MainTex, 0));
    vec3 sum = texture(_MainTex, uv).rgb * 0.3;
    for (float i = 1.0; i < 4.0; i++)
        sum += (texture(_MainTex, uv + way * i * 1.7).rgb + texture(_MainTex, uv - way * i * 1.7).rgb) * (0.2 - 0.041 * i);
    Result = vec4(sum, 1.0);
}
#else
void main()
{
    const int kind = (PASS - 3) / 2;
    vec3 color = Picture(kind >= 2);
    vec3 bloom = texture(_Bloom, uv).rgb;
    // The finer quality keeps the image's contrast.
    color = (PASS - 3) % 2 == 0 ? color + bloom * 0.35 * (1.0 - color) : 1.0 - (1.0 - color) * (1.0 - bloom * 0.4);
    color = mix(color, color * _ColorMix.rgb, _Parameter.x * 4.0);
    Result = vec4(kind % 2 == 1 ? Flash(color) : color, 1.0);
}
#endif
#endif
