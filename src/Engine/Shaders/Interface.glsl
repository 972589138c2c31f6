// Widgets. One draw call shows up to four textures; the second coordinate of _Uv2 selects each quad's sampling mode.
#pragma queue Transparent
#pragma tag RenderType Transparent
#pragma blend premultiplied
#pragma cull off
#pragma depth off
#pragma keywords TWO_SHEETS FOUR_SHEETS     // every bound texture is sampled for every pixel
#include "Common"

uniform sampler2D _Sheet0;
uniform sampler2D _Sheet1;
uniform sampler2D _Sheet2;
uniform sampler2D _Sheet3;
uniform float _Alpha = 1.0;

VARYING vec2 uv;
VARYING vec4 tint;
flat VARYING vec2 sheet;   // texture; 0 premultiplied, 1 straight alpha, 2 glyphs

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
    // A tint without red marks a disabled widget, which is drawn in greyscale.
    if (sheet.y < 1.5 && tint.r < 0.002 && tint.g + tint.b > 0.01)
        t.rgb = vec3(dot(t.rgb, vec3(0.3, 0.59, 0.11)) * 0.75);
    else
        t.rgb *= tint.rgb;
    Result = t * (tint.a * _Alpha);
}
#endif
