#pragma once

#include <string>

#include "sdk/Help.hpp"

namespace PlayerHelp {
// Opens a page of the help centre, and tells the centre who asks. Where the settings name no centre, the game tells the
// most important itself.
void Open(Norvik::Help::HelpItem item);
void OpenChances(const std::string& ofThisPlace);  // the same, with a text of its own for where there is no centre
void OpenNews();
bool OpenNewsPage();  // false when there is no such page
// Begins a mail to those who help players.
void Write();
}  // namespace PlayerHelp
