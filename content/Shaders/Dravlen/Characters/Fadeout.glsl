// A fighter who goes or comes.
#define FADE
#include "Dravlen/Characters/Fighter"
