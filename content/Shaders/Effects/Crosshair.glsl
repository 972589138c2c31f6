// The four brackets around a locked fighter: corner squares from 1 to 2, placed on the screen here.
#pragma queue Overlay
#pragma tag RenderType Transparent
#pragma blend alpha
#pragma cull off
#pragma depth off
#include "Common"

uniform vec4 _TintColor = vec4(1.0, 0.35, 0.35, 1.0);
uniform vec4 _FocusCenter = vec4(0.5, 0.5, 0.0, 0.0);
uniform float _Radius = 0.03;
uniform float _SquareRadius = 0.0;
uniform float _Rotation = 0.0;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = _Uv;
    vec2 side = sign(_Position.xy);
    vec2 at = side * (_SquareRadius + (abs(_Position.xy) - 1.0) * _Radius);
    float s = sin(_Rotation), c = cos(_Rotation);
    at = vec2(at.x * c - at.y * s, at.x * s + at.y * c) * vec2(_ScreenSize.y / _ScreenSize.x, 1.0);
    gl_Position = vec4((_FocusCenter.xy + at) * 2.0 - 1.0, 0.0, 1.0);
}
#else
void main()
{
    // An angle at the outer corner (1, 1) with a dark rim, as a signed distance.
    float outside = max(abs(max(uv.x, uv.y) - 0.86) - 0.055, 0.45 - min(uv.x, uv.y));
    float pixel = fwidth(uv.x);
    float ink = 1.0 - smoothstep(-0.5 * pixel, 0.5 * pixel, outside), rim = 1.0 - smoothstep(0.0, 0.07, outside);
    Result = vec4(_TintColor.rgb * ink, _TintColor.a * max(ink, 0.6 * rim));
}
#endif
