// A square of size 1, laid on the ground as an arrow of its width and length, with chevrons running towards its tip.
#include "Effects/GroundMark"

uniform float _Width = 1.0;
uniform float _Length = 1.0;
VARYING vec2 at;                    // metres: across, along

#ifdef VERTEX
void main()
{
    at = _Position.xy * vec2(_Width * 2.0, _Length);
    Place(vec3(at.x, 0.0, at.y) + Lift);
}
#else
void main()
{
    float side = abs(at.x), headStart = _Length - _Width * 1.1;
    float head = min((_Length - at.y - side * 1.2) * 0.64, max(at.y - headStart, _Width * 0.5 - side));
    float shaft = min(_Width * 0.5 - side, (_Length - at.y - side * 1.2) * 0.64);
    float chevrons = smoothstep(0.6, 0.65, fract((at.y + side) * 0.6 - _Time.x * 1.5)) * step(at.y, headStart);
    Result = Mark(at.y > headStart ? head : shaft, _Fill + 0.18 * chevrons);
    Result.a *= smoothstep(0.3, 1.2, at.y);
}
#endif
