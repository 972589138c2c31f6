// A veil with a round hole, which can be stretched to a rounded rectangle.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend premultiplied
#pragma cull off
#pragma depth off
#include "Common"

uniform vec4 _Center = vec4(0.5, 0.5, 0.0, 0.0);    // as shares of the width and the height
uniform float _Radius = 0.0;                        // as a share of the height
uniform vec4 _Stretch = vec4(0.0);                  // half the straight edges, as shares of the height
uniform vec4 _MaskColor = vec4(0.0, 0.0, 0.0, 0.0);

VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    gl_Position = Project(_Position);
    uv = _Uv;
}
#else
void main()
{
    // The veil covers the screen, and so has its aspect ratio.
    vec2 offset = (uv - _Center.xy) * vec2(_ScreenSize.x / _ScreenSize.y, 1.0);
    float away = length(max(abs(offset) - _Stretch.xy, 0.0));
    float cover = _Radius > 0.0 ? smoothstep(_Radius, _Radius + 0.01, away) : 1.0;
    Result = vec4(_MaskColor.rgb, 1.0) * (_MaskColor.a * cover);
}
#endif
