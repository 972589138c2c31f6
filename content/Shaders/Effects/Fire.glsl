// Puffs of fire from a sheet of 2 x 2. The particle's colour is a puff's mean: its core burns hotter and its rim cooler.
#include "Effects/Tinted"

#ifdef VERTEX
void main() { Place(_Position); }
#else
void main()
{
    vec4 puff = texture(_MainTex, uv);
    float inside = 1.0 - length(fract(uv * 2.0) * 2.0 - 1.0) / 0.85;
    float heat = clamp(inside * 1.1 + (puff.r - 0.85) * 1.6, 0.0, 1.0);
    // A power below 1 moves orange towards yellow and white, one above 1 towards red; soot stays as it is.
    float power = mix(1.0, mix(1.7, 0.25, heat), smoothstep(0.3, 0.8, color.r));
    Result = vec4(pow(max(color.rgb, 0.01), vec3(power)), color.a * puff.a * mix(0.75, 1.0, heat));
}
#endif
