#pragma once

#include "app/Show.hpp"

// Walks through the lobby by itself and saves a picture of each of its screens, if pictures are wanted.
void WalkThroughLobby(Show& show);
