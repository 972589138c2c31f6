#include "Dravlen/Waves"
#ifdef FRAGMENT
void main() { Result = vec4(Picture(true), 1.0); }
#endif
