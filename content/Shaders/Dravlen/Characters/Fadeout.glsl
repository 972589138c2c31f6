// A fighter who goes or comes.
#define FADE
#include "Lit"
#pragma queue 2200
