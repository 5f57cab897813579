#pragma once

#include <array>
#include <cstdint>
#include <string_view>

// What is fixed when the client is built.
namespace ProjectSettingsEx {

// Sent in every handshake.
inline constexpr std::array<std::uint16_t, 4> protocolVersion = {1, 0, 0, 0};
inline constexpr std::array<std::uint16_t, 4> clientVersion = {2, 1, 11, 0};
// Between the parts of the build's revision text, before the number of the physics version.
inline constexpr std::string_view REVISION_PREFIX = "rev";

// Whether the client needs an expansion file. A built-in text can say "false".
bool UseExpansion();

}  // namespace ProjectSettingsEx
