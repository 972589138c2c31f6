// The highlight of a targeted fighter.
#define HIGHLIGHT
#include "Dravlen/Characters/Fighter"
