// A plain full-screen blit.
#pragma cull off
#pragma depth off
#include "FullScreen"

uniform sampler2D _MainTex;

#ifndef VERTEX
void main() { Result = texture(_MainTex, uv); }
#endif
