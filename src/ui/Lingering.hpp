#pragma once

#include <memory>

#include "engine/Ptr.hpp"

// Keeps what nobody holds any more until the coming frame has passed.
void Linger(std::shared_ptr<void> last);

// Makes an object that may lose its last holder inside one of its own callbacks, such as a screen whose button changes
// the scene. It goes with the coming frame, after the scene objects that call it.
template <class T>
Ptr<T> MakeLingering() {
  return std::shared_ptr<T>(new T, [](T* old) { Linger(std::shared_ptr<T>(old)); });
}
