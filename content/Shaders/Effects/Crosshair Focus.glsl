// The mark in the middle of a locked fighter.
#pragma queue Overlay
#pragma tag RenderType Transparent
#pragma blend alpha
#pragma cull off
#pragma depth off
#include "Common"

uniform vec4 _TintColor = vec4(1.0, 0.35, 0.35, 1.0);
uniform vec4 _FocusCenter = vec4(0.5, 0.5, 0.0, 0.0);
uniform float _FocusAlpha = 1.0;
uniform float _Radius = 0.03;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = _Uv;
    gl_Position = vec4((_FocusCenter.xy + _Position.xy * 2.0 * _Radius * vec2(_ScreenSize.y / _ScreenSize.x, 1.0)) * 2.0 - 1.0, 0.0, 1.0);
}
#else
void main()
{
    float away = length(uv * 2.0 - 1.0);
    Result = vec4(_TintColor.rgb * (1.0 - smoothstep(0.55, 0.75, away)), _TintColor.a * _FocusAlpha * (1.0 - smoothstep(0.75, 1.0, away)));
}
#endif
