// The fighter who is aimed at.
#define HIGHLIGHT
#include "Dravlen/Characters/Fighter"
