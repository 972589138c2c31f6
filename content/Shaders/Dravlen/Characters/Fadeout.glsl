// A fighter fading out or in.
#define FADE
#include "Dravlen/Characters/Fighter"
