#include "ui/PinDistance.hpp"

#include <cmath>

#include "engine/text/Text.hpp"

std::string PinDistance(double metres) { return FormatText("{0:N2}", std::trunc(metres * 100) / 100); }
