// Bloom at quarter resolution. Pass 0 extracts the emissive light; passes 1 and 2 blur it horizontally and vertically.
#pragma cull off
#pragma depth off
#pragma passes 3
#include "FullScreen"

uniform sampler2D _MainTex;
uniform vec4 _Texel;    // texel sizes of the source (xy) and of the bloom texture (zw)

#ifndef VERTEX
#if PASS == 0
vec3 Bright(vec2 at)
{
    vec4 c = texture(_MainTex, uv + at * _Texel.xy);
    return c.rgb * c.a;
}

void main() { Result = vec4((Bright(vec2(-1.0)) + Bright(vec2(1.0, -1.0)) + Bright(vec2(-1.0, 1.0)) + Bright(vec2(1.0))) * 0.25, 1.0); }
#else
void main()
{
    vec2 way = PASS == 1 ? vec2(_Texel.z, 0.0) : vec2(0.0, _Texel.w);
    vec3 sum = texture(_MainTex, uv).rgb * 0.2;
    sum += (texture(_MainTex, uv + way * 1.4).rgb + texture(_MainTex, uv - way * 1.4).rgb) * 0.22;
    sum += (texture(_MainTex, uv + way * 3.4).rgb + texture(_MainTex, uv - way * 3.4).rgb) * 0.13;
    sum += (texture(_MainTex, uv + way * 5.6).rgb + texture(_MainTex, uv - way * 5.6).rgb) * 0.07;
    Result = vec4(sum, 1.0);
}
#endif
#endif
