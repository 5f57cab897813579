#pragma once

#include <string>
#include <string_view>

// The language that the player has chosen on this device, or else that of the device.
namespace GameLanguage {
std::string Chosen();
// Takes the player's language again once the game's texts have come. In a language that they lack they stay as they
// are.
void Restore();
// False for a language that the game's texts don't have.
bool Choose(std::string_view language);
}  // namespace GameLanguage
