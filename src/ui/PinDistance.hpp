#pragma once

#include <string>

// How far a ball lies from the pin, as every board writes it: cut to centimetres, so that no two of them differ.
std::string PinDistance(double metres);
