// A shot along a line renderer: a white-hot core in a sheath of the vertex colour. It is alpha-blended, so it also reads on a bright floor.
#pragma keywords LIGHTNING      // the line jitters sideways
#include "Effects/Tinted"

#ifdef VERTEX
void main() { Place(_Position); }
#else
#ifdef LIGHTNING
float Hash(float x) { return fract(sin(x * 12.9898 + floor(_Time.x * 30.0) * 7.31) * 43758.5453) * 2.0 - 1.0; }
float Zigzag(float x) { return mix(Hash(floor(x)), Hash(floor(x) + 1.0), fract(x)); }
#endif

void main()
{
    float across = uv.y * 2.0 - 1.0;
#ifdef LIGHTNING
    float off = abs(across - 0.6 * Zigzag(uv.x * 16.0)) / 0.4;
#else
    // A capsule that is widest near its head.
    float ends = max(1.0 - uv.x / 0.45, 0.0) + max(uv.x - 0.92, 0.0) / 0.08;
    float off = length(vec2(across, ends));
#endif
    float core = 1.0 - smoothstep(0.14, 0.3, off);
    float sheath = 1.0 - smoothstep(0.25, 1.0, off);
    Result = vec4(mix(color.rgb, vec3(1.0, 0.98, 0.92), core), color.a * sheath);
}
#endif
