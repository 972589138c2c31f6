// A half visible fighter who goes or comes.
#define GHOST
#define FADE
#include "Dravlen/Characters/Fighter"
#pragma blend alpha
