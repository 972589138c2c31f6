// A semi-visible fighter, whom only the own team sees clearly.
#define GHOST
#include "Dravlen/Characters/Fighter"
#pragma blend alpha
