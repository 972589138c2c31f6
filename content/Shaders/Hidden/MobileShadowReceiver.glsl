// A see-through floor that shows nothing but the shadow of a camera's own silhouette map.
#pragma queue Opaque+400
#pragma blend alpha
#pragma depth read
#pragma keywords SHADOWTINT
#include "Common"

uniform sampler2D _MobileShadowTexture; // black
uniform mat4 _MobileShadowMatrix;
uniform float _MobileShadowOpacity = 0.7;
uniform vec4 _MobileShadowColor;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    uv = (_MobileShadowMatrix * vec4(ToWorld(_Position), 1.0)).xy;
    gl_Position = Project(_Position);
}
#else
void main()
{
    Result = vec4(0.0, 0.0, 0.0, texture(_MobileShadowTexture, uv).r * _MobileShadowOpacity);
#ifdef SHADOWTINT
    Result.rgb = _MobileShadowColor.rgb;
#endif
}
#endif
