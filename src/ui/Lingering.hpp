#pragma once

#include "engine/Ptr.hpp"
#include "engine/Runtime.hpp"

// Makes an object that may lose its last holder inside one of its own callbacks, such as a screen whose button changes
// the scene. It goes with the coming frame, after the scene objects that call it.
template <class T>
Ptr<T> MakeLingering() {
  return std::shared_ptr<T>(new T, [](T* old) {
    std::shared_ptr<T> last(old);
    if (Runtime::IsRunning()) Runtime::Post([last = std::move(last)] { Runtime::Post([last] {}); });
  });
}
