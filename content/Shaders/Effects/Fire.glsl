// Puffs of fire. The texture's brightness is their heat; the particle's colour is a puff's mean.
#include "Effects/Tinted"

#ifdef VERTEX
void main() { Place(_Position); }
#else
void main()
{
    vec4 puff = texture(_MainTex, uv);
    // A power below 1 moves orange towards yellow and white, one above 1 towards red; soot stays as it is.
    float power = mix(1.0, mix(1.7, 0.25, puff.r), smoothstep(0.3, 0.8, color.r));
    Result = vec4(pow(max(color.rgb, 0.01), vec3(power)), color.a * puff.a);
}
#endif
