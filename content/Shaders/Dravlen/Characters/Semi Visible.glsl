// A fighter that only his own side sees clearly.
#define GHOST
#include "Dravlen/Characters/Fighter"
#pragma blend alpha
