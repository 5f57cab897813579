#pragma once

#include "battle/PacketHandlers.hpp"
#include "engine/maths/UsableNumbers.hpp"

// What another player's fingers do goes through the camera states that the own ones go through. `find` gives the state
// that a packet is for; a view may lack it.
template <class Packet, class Find, class Action>
void FollowDrag(PinewickRTNetClass::PacketHandlers& handlers, Find find, Action action) {
  handlers.On<Packet>([find, action](const Packet& packet) {
    const auto state = find(packet);
    if (state && HasUsableNumbers(packet)) action(*state, packet);
  });
}
