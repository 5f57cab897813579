#pragma once

// The course without anything over it.
namespace ShowUI {
void Show(bool show);
}
