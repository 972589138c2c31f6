// Fog that lies below a height. Pass 1 adds waves.
#pragma passes 2
#include "Dravlen/Waves"

uniform sampler2D _CameraDepthTexture;
uniform vec4 _FogColor = vec4(0.5, 0.5, 0.5, 1.0);
uniform vec4 _HeightParam = vec4(0.0, 0.01, 0.0, 0.0);  // height, 1 / scale
uniform vec4 _InterpolateWS;                            // the camera's height, and how far the far plane's corners lie above it

#ifdef FRAGMENT
void main()
{
    vec2 at = PASS == 1 ? clamp(bent, 0.001, 0.999) : uv;
    float depth = texture(_CameraDepthTexture, at).r * 2.0 - 1.0;
    float far = 2.0 * _CameraRange.x / (_CameraRange.y + _CameraRange.x - depth * (_CameraRange.y - _CameraRange.x));
    float height = _InterpolateWS.x + mix(_InterpolateWS.z, _InterpolateWS.y, at.y) * far;
    float thick = clamp((_HeightParam.x - height) * _HeightParam.y, 0.0, 1.0);
    Result = vec4(mix(texture(_MainTex, at).rgb, _FogColor.rgb, thick * _FogColor.a), 1.0);
}
#endif
