#include "ui/PinDistance.hpp"

#include <cmath>

#include "engine/text/Text.hpp"

std::string PinDistance(double metres) {
  constexpr double inexact = 1e-4;  // metres, as a float of 5.2 is a little less than that
  return FormatText("{0:N2}", std::trunc((metres + inexact) * 100) / 100);
}
