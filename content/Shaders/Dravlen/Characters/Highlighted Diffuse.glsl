// The fighter who is aimed at.
#define HIGHLIGHT
#include "Lit"
