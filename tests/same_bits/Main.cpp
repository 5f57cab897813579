#include <cstdio>

#include "sim/Flight.hpp"

int main() { std::printf("%08x\n", flight::Fingerprint()); }
