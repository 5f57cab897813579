#pragma once

#include "engine/Component.hpp"
#include "engine/Fields.hpp"
#include "engine/SceneObject.hpp"

// A manager that is a component of a scene and can be reached from everywhere:
//
//   class PopupManager : public SingletonMono<PopupManager> { … };
//   if (const auto popups = PopupManager::Instance()) popups->CloseAll();
//
// The last one to wake is the instance, until it is destroyed. One on a root object survives scene loads.
template <class T, class Base = Component>
class SingletonMono : public Base {
 public:
  static const Ref<T>& Instance() { return _instance; }
  static bool IsInstance() { return bool(_instance); }

  bool m_DontDestroy = true;
  FIELDS(m_DontDestroy)

  void BeforeWake() override {
    _instance = static_cast<T*>(this);
    if (m_DontDestroy && this->Object().Parent() == nullptr) this->Object().KeepAcrossScenes();
  }

 private:
  static inline Ref<T> _instance;
};
