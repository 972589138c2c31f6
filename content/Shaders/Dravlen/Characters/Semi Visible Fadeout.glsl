// A half visible fighter who goes or comes.
#define GHOST
#define FADE
#include "Lit"
#pragma blend alpha
#pragma queue 2200
