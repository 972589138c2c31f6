// A veil with a round hole.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend premultiplied
#pragma cull off
#pragma depth off
#include "Common"

uniform vec4 _Center = vec4(0.5, 0.5, 0.0, 0.0);    // as shares of the width and the height
uniform float _Radius = 0.0;                        // as a share of the height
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
    float away = length((uv - _Center.xy) * vec2(_ScreenSize.x / _ScreenSize.y, 1.0));
    float cover = _Radius > 0.0 ? smoothstep(_Radius, _Radius + 0.03, away) : 1.0;
    Result = vec4(_MaskColor.rgb, 1.0) * (_MaskColor.a * cover);
}
#endif
