// What aim indicators have in common. They are drawn without textures, so their edges are sharp at any size.
#include "Effects/Tinted"

uniform float _Rim = 0.08;          // metres: the width of the bright edge
uniform float _Fill = 0.2;          // how much the inside covers

// Above the paving, or the two would z-fight.
const vec3 Lift = vec3(0.0, 0.07, 0.0);

#ifndef VERTEX
// 1 where a distance is above 0, anti-aliased.
float Inside(float depth) { return clamp(depth / max(fwidth(depth), 0.0001) + 0.5, 0.0, 1.0); }

// The colour of a point that lies this many metres inside the mark's outline.
vec4 Mark(float depth, float fill)
{
    float rim = 1.0 - Inside(depth - _Rim);
    float glow = 0.3 * exp(-depth * 3.0) * step(0.001, fill);
    return vec4(mix(color.rgb, vec3(1.0), 0.35 * rim), color.a * Inside(depth) * max(rim, fill + glow));
}
#endif
