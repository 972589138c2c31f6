// Widgets. One draw call shows up to four textures; the second coordinate of _Uv2 says what kind each piece is.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend premultiplied
#pragma cull off
#pragma depth off
#pragma keywords TWO_SHEETS FOUR_SHEETS     // each texture is read for each point, whichever shows
#include "Common"

uniform sampler2D _Sheet0;
uniform sampler2D _Sheet1;
uniform sampler2D _Sheet2;
uniform sampler2D _Sheet3;
uniform float _Alpha = 1.0;

VARYING vec2 uv;
VARYING vec4 tint;
flat VARYING vec2 sheet;   // texture; 0 colours multiplied with their alpha, 1 plain, 2 letters

#ifdef VERTEX
void main()
{
    gl_Position = Project(_Position);
    uv = _Uv;
    tint = _VertexColor;
    sheet = _Uv2;
}
#else
void main()
{
    vec4 t = texture(_Sheet0, uv);
#if defined(TWO_SHEETS) || defined(FOUR_SHEETS)
    t = sheet.x < 0.5 ? t : texture(_Sheet1, uv);
#endif
#ifdef FOUR_SHEETS
    t = sheet.x < 1.5 ? t : sheet.x < 2.5 ? texture(_Sheet2, uv) : texture(_Sheet3, uv);
#endif
    if (sheet.y > 0.5)
        t.rgb *= t.a;
    // A tint that has lost its red marks a widget that is out of use.
    if (sheet.y < 1.5 && tint.r < 0.002 && tint.g + tint.b > 0.01)
        t.rgb = vec3(dot(t.rgb, vec3(0.3, 0.59, 0.11)) * 0.75);
    else
        t.rgb *= tint.rgb;
    Result = t * (tint.a * _Alpha);
}
#endif
