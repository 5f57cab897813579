#pragma once

// From now on this thread, with those that it starts, works when the processor has nothing better to do: a frame that
// waits for its end can be seen.
void StandBack();
