// Beams, laser sights and trails: a second texture drifts through the first.
#include "Effects/Tinted"

uniform sampler2D _NoiseTex;
uniform vec4 _NoiseTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
VARYING vec2 drift;

#ifdef VERTEX
void main()
{
    drift = _Uv * _NoiseTex_ST.xy + _NoiseTex_ST.zw;
    Place(_Position);
}
#else
void main() { Result = texture(_MainTex, uv) * texture(_NoiseTex, drift) * color; }
#endif
