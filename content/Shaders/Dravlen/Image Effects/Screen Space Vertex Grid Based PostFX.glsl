// Pass 0 flashes, 1 waves, 2 both.
#pragma passes 3
#include "Dravlen/Waves"
#ifdef FRAGMENT
void main()
{
    vec3 color = Picture(PASS > 0);
    Result = vec4(PASS == 1 ? color : Flash(color), 1.0);
}
#endif
