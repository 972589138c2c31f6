// A box blur of 3, 5 and 7 fetches: across in passes 0, 2 and 4, up in 1, 3 and 5.
#pragma passes 6
#pragma cull off
#pragma depth off
#include "FullScreen"

uniform sampler2D _MainTex;
uniform vec4 _WeightH, _WeightV;    // of the middle, and of three pairs
uniform vec4 _OffsetH, _OffsetV;    // of the pairs, in texels

#ifndef VERTEX
void main()
{
    const bool across = PASS % 2 == 0;
    vec4 weight = across ? _WeightH : _WeightV, offset = across ? _OffsetH : _OffsetV;
    vec2 texel = (across ? vec2(1.0, 0.0) : vec2(0.0, 1.0)) / vec2(textureSize(_MainTex, 0));
    Result = texture(_MainTex, uv) * weight.x;
    for (int i = 0; i <= PASS / 2; i++)
        Result += (texture(_MainTex, uv + texel * offset[i]) + texture(_MainTex, uv - texel * offset[i])) * weight[i + 1];
}
#endif
