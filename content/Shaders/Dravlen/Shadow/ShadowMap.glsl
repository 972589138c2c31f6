// The same casters for a map without a depth test.
#include "Dravlen/Shadow/ShadowMap_UseDepth"
#pragma depth off
