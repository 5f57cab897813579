#pragma once

#include <functional>

#include "app/Hands.hpp"

// Touches everything on the screen that can be pressed, one after the other, and tells what was heard and whether it
// sparked. `comeBack` leads back to the screen each time.
void PressAll(Hands& hands, std::string& heard, const std::function<bool()>& comeBack);
