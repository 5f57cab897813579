#pragma once

#include <string>

#include "engine/Callback.hpp"

// Asks before something that can't be undone: yes has the colour of that.
void AskToLose(const std::string& title, const std::string& question, Callback<> yes);
