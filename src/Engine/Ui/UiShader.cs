/*
 * Places each vertex with three matrix rows that arrive as attributes, then samples one of four
 * textures chosen by the second UV set, so geometry from different textures can share a draw call.
 */
namespace Engine;

/// <summary>The shader of all widgets that bring no material of their own.</summary>
internal static class UiShader
{
    /// <summary>
    /// Blending expects premultiplied colour, so kinds 1 and 2 are first multiplied by their own
    /// alpha, and the last step scales all four channels by the tint's alpha and _Alpha. Comparing
    /// at half steps reads a whole number from a float: x = 2 gives _Sheet2. A tint of (0, 0.5,
    /// 0.5) turns a picture grey at three quarters of its brightness, but letters are still
    /// multiplied by it.
    /// </summary>
    public static Shader Shader { get; } = new("Interface", """
        #pragma queue Transparent
        #pragma blend premultiplied
        #pragma cull off
        #pragma depth off
        layout(location = 0) in vec3 _Position;
        layout(location = 2) in vec2 _Uv;
        layout(location = 3) in vec4 _VertexColor;
        layout(location = 4) in vec2 _Uv2;
        layout(location = 8) in vec4 _Row0;
        layout(location = 9) in vec4 _Row1;
        layout(location = 10) in vec4 _Row2;
        layout(std140) uniform Frame { mat4 _ViewProjection; };
        uniform sampler2D _Sheet0;
        uniform sampler2D _Sheet1;
        uniform sampler2D _Sheet2;
        uniform sampler2D _Sheet3;
        uniform float _Alpha = 1.0;
        VARYING vec2 uv;
        VARYING vec4 tint;
        flat VARYING vec2 sheet;     // which texture, and what kind: 0 premultiplied, 1 plain, 2 letters
        #ifdef VERTEX
        void main()
        {
            vec4 p = vec4(_Position, 1.0);
            gl_Position = _ViewProjection * vec4(dot(_Row0, p), dot(_Row1, p), dot(_Row2, p), 1.0);
            uv = _Uv;
            tint = _VertexColor;
            sheet = _Uv2;
        }
        #else
        void main()
        {
            vec4 t = sheet.x < 0.5 ? texture(_Sheet0, uv) : sheet.x < 1.5 ? texture(_Sheet1, uv) : sheet.x < 2.5 ? texture(_Sheet2, uv) : texture(_Sheet3, uv);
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
        """);
}
