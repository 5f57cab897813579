#pragma once

struct DeviceFacts;

// How the user of this machine writes dates and times.
void ReadLocalFormats(DeviceFacts& device);
