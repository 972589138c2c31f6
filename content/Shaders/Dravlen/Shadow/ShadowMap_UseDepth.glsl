// Casters of the battle's shadow map. A body that has half faded out casts no more.
#pragma tag ShadowMode Caster
#pragma cull off
#include "Common"

// The fade of the caster's own material, as in Dravlen/Characters/Fighter.
uniform float _TimeOffs = 0.0;
uniform float _Duration = 0.0;
uniform float _Invert = 1.0;

#ifdef VERTEX
void main()
{
    bool isGone = _Invert < 0.5 && _Time.x + _TimeOffs > _Duration * 0.5;
    gl_Position = isGone ? vec4(0.0) : Project(_Position);
}
#else
void main() { Result = vec4(1.0); }
#endif
