#pragma once

#include <string>

// The functions that are being run, the innermost first, as far as the program knows their names.
std::string StackTrace();
