// Curves for each channel and saturation. Pass 1 adds a flash, 2 waves, 3 both.
#pragma passes 4
#include "Dravlen/Waves"

uniform sampler2D _RgbTex;
uniform float _Saturation = 1.0;

#ifdef FRAGMENT
void main()
{
    vec3 c = clamp(Picture(PASS >= 2), 0.0, 1.0) * 0.996 + 0.002;
    // The table's first row is the lowest.
    c = vec3(texture(_RgbTex, vec2(c.r, 0.125)).r, texture(_RgbTex, vec2(c.g, 0.375)).g, texture(_RgbTex, vec2(c.b, 0.625)).b);
    c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, _Saturation);
    Result = vec4(PASS % 2 == 1 ? Flash(c) : c, 1.0);
}
#endif
