#pragma once

#include <cstdint>
#include <span>
#include <string>

// From the system, so that nobody can guess them: for ids and keys that are secrets. Both throw when it has none.
void FillWithRandomBytes(std::span<std::uint8_t> bytes);
std::string RandomHex();  // 32 digits
