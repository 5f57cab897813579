#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/Ref.hpp"
#include "protocol/SimEnums.hpp"

namespace golf {
class Simulator;
}

// A component that each of the two views of a shot has: the one in focus and the one that observes another player.
template <class T, class Base = Component>
class SingletonSimulator : public Base {
 public:
  static Ref<T> Instance(WATCH_TYPE type = WATCH_TYPE::FOCUSING) {
    if (type == WATCH_TYPE::FOCUSING) return _focused;
    if (type == WATCH_TYPE::OBSERVING) return _observer;
    return nullptr;
  }
  static void SetViewer(Ref<T> focused, Ref<T> observer) {
    _focused = std::move(focused);
    _observer = std::move(observer);
  }

  Ref<golf::Simulator> mSimulator;
  FIELDS(mSimulator)

 private:
  static inline Ref<T> _focused;
  static inline Ref<T> _observer;
};
