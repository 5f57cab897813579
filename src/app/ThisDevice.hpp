#pragma once

#include "engine/Signal.hpp"

struct DeviceFacts;

// What this machine says of itself and its user: his language, how he writes dates and times. What a window knows of
// the screen and its graphics it says itself.
void DescribeThisDevice(DeviceFacts& device);

// Notes from now on whether there is a network.
[[nodiscard]] Subscription FollowNetwork();
