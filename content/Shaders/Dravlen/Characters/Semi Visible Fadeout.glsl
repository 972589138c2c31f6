// A semi-visible fighter fading out or in.
#define GHOST
#define FADE
#include "Dravlen/Characters/Fighter"
#pragma blend alpha
