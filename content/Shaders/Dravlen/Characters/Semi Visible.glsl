// A fighter that only his own side sees clearly.
#define GHOST
#include "Lit"
#pragma blend alpha
#pragma queue 2200
