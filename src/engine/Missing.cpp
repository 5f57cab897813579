#include "engine/Missing.hpp"

void ThrowMissing(const char* what) { throw Missing(what); }
