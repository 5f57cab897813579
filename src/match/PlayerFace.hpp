#pragma once

#include "engine/ui/Sprite.hpp"

class Player;

// The picture that stands for a player in small places: the one he has chosen, or else one that is always the same.
Sprite FaceOf(const Player& player);
