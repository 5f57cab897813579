#pragma once

#include "sdk/Help.hpp"

namespace PlayerHelp {
// Opens a page of the help centre, and tells it who asks.
void Open(Norvik::Help::HelpItem item, const std::string& pageCode = {});
// Begins a mail to those who help.
void Write();
}  // namespace PlayerHelp
