// Darkens what a projector reaches by a shadow texture, in which white is no shadow.
#pragma queue Opaque+400
#pragma blend multiply
#pragma depth read
#pragma keywords FULL_VIEW      // the texture was drawn from another direction than the projector's
#include "Common"

uniform mat4 _Projector, _ShadowMatrix;
uniform sampler2D _ShadowTex;
VARYING vec3 reach;
VARYING vec2 uv;

#ifdef VERTEX
void main()
{
    vec4 point = vec4(ToWorld(_Position), 1.0);
    reach = (_Projector * point).xyz;
#ifdef FULL_VIEW
    uv = (_ShadowMatrix * point).xy * 0.5 + 0.5;
#else
    uv = reach.xy * 0.5 + 0.5;
#endif
    gl_Position = _ViewProjection * point;
    gl_Position.z -= 0.0002 * gl_Position.w;
}
#else
void main()
{
    if (max(abs(reach.x), max(abs(reach.y), abs(reach.z))) > 1.0)
        discard;
    Result = vec4(texture(_ShadowTex, uv).rgb, 1.0);
}
#endif
