#pragma once

#include "sdk/Help.hpp"

namespace PlayerHelp {
// Opens a page of the help centre, and tells it who asks.
void Open(Norvik::Help::HelpItem item, const std::string& pageCode = {});
}  // namespace PlayerHelp
