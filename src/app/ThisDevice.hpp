#pragma once

#include "engine/Signal.hpp"

struct DeviceFacts;

// What this machine says of itself and its user: his language, how he writes dates and times. What a window knows of
// the screen and its graphics it says itself.
void DescribeThisDevice(DeviceFacts& device);

// From now on keeps the device's facts up to date on whether there is a network.
[[nodiscard]] Subscription FollowNetwork();
