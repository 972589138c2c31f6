// Blurs a shadow map horizontally (pass 0) and vertically (1), and copies it with faded edges (2).
#pragma passes 3
#pragma cull off
#pragma depth off
#include "FullScreen"

uniform sampler2D _MainTex;
uniform sampler2D _FadeTex;
uniform float _MobileShadowBlur = 1.0;

#ifndef VERTEX
#if PASS == 2
void main() { Result = texture(_MainTex, uv) * texture(_FadeTex, uv).r; }
#else
void main()
{
    vec2 way = (PASS == 0 ? vec2(1.0, 0.0) : vec2(0.0, 1.0)) * _MobileShadowBlur / vec2(textureSize(_MainTex, 0));
    Result = texture(_MainTex, uv) * 0.4 + (texture(_MainTex, uv + way) + texture(_MainTex, uv - way)) * 0.22 + (texture(_MainTex, uv + way * 2.0) + texture(_MainTex, uv - way * 2.0)) * 0.08;
}
#endif
#endif
