// A texture that a projector casts onto the world. It fades towards the near and the far plane.
#pragma queue Opaque+400
#pragma tag RenderType Transparent
#pragma blend alpha
#pragma depth read
#pragma keywords ROUND          // a soft disc in place of a texture
#include "Common"

uniform mat4 _Projector;
uniform vec4 _Color = vec4(1.0);
uniform sampler2D _MainTex;
VARYING vec4 place;
VARYING float facing;

#ifdef VERTEX
void main()
{
    vec3 point = ToWorld(_Position);
    place = _Projector * vec4(point, 1.0);
    // The matrix's third row is the projection direction; surfaces that face away are unaffected.
    facing = -dot(NormalToWorld(_Normal), vec3(_Projector[0][2], _Projector[1][2], _Projector[2][2]));
    gl_Position = _ViewProjection * vec4(point, 1.0);
    gl_Position.z -= 0.0002 * gl_Position.w;
}
#else
void main()
{
    vec3 at = place.xyz / place.w;
    if (facing <= 0.0 || max(abs(at.x), max(abs(at.y), abs(at.z))) > 1.0)
        discard;
#ifdef ROUND
    float inside = max(1.0 - length(at.xy), 0.0);
    vec4 picture = vec4(1.0, 1.0, 1.0, inside * inside * (3.0 - 2.0 * inside));
#else
    vec4 picture = texture(_MainTex, at.xy * 0.5 + 0.5);
#endif
    Result = picture * _Color;
    Result.a *= min((1.0 - abs(at.z)) * 6.0, 1.0);
}
#endif
