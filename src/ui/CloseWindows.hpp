#pragma once

// Closes all windows that have a ✕, for whoever is led to another screen.
void CloseWindows();
