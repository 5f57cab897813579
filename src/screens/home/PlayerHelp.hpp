#pragma once

#include "sdk/Help.hpp"

namespace PlayerHelp {
// Opens a page of the help centre, and tells it who asks. Where the settings name none, the game tells the most
// important itself.
void Open(Norvik::Help::HelpItem item, const std::string& pageCode = {});
void OpenNews();
bool OpenNewsPage();  // false when there is none
// Begins a mail to those who help.
void Write();
}  // namespace PlayerHelp
