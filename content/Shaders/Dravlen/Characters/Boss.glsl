// A boss is as large as a house, so it is drawn with the world: fighters behind it show as silhouettes.
#include "Dravlen/Characters/Fighter"
#pragma queue Opaque
