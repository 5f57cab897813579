#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Fields.hpp"
#include "engine/Guard.hpp"
#include "engine/Ref.hpp"
#include "engine/Routine.hpp"
#include "engine/Signal.hpp"

struct AnimationEvent;
class RoutineTask;
class SceneObject;

// A piece of behaviour on a scene object. The runtime calls the operations named On…; derived classes override the ones
// that they need.
class Component : public Living {
 public:
  ~Component() override;
  // Makes a component, and notes whether its class overrides a step of the frame: a frame passes by those that don't.
  template <class T>
  static std::unique_ptr<Component> Create() {
    static const int kind = newKind();
    auto component = std::make_unique<T>();
    component->Component::_kind = kind;
    component->Component::_isLively = !requires {
      requires std::is_same_v<decltype(&T::OnStep), void (Component::*)()>;
      requires std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>;
      requires std::is_same_v<decltype(&T::OnLateFrame), void (Component::*)()>;
    };
    return component;
  }

  SceneObject& Object() const { return *_object; }
  const std::string& Name() const;

  bool IsEnabled() const { return _enabled; }
  void SetEnabled(bool enabled);
  // Enabled, on an object that is active in the hierarchy.
  bool IsActive() const;
  // Shows or hides its object, with all that is on it and below it.
  void SetActive(bool active);
  // Gone for every look-up at once; removed at the end of the frame.
  void Destroy();

  // Routines end with their component, and when its object is deactivated.
  RoutineHandle StartRoutine(Routine routine);
  // For a lambda with captures: the runtime keeps it as long as the routine runs.
  RoutineHandle StartRoutine(std::function<Routine()> function);
  void StopRoutines();

  // Keeps a subscription until this component is destroyed.
  void Own(Subscription subscription) { _subscriptions += std::move(subscription); }
  // Hears a signal, property or stream until this component is destroyed: Listen(closeButton->Clicked, &Shop::Close).
  template <class Source, class Handler>
  void Listen(const Source& source, Handler handler) {
    Own(source.Subscribe(std::move(handler)));
  }
  template <class Source, class Class, class Result, class... Args>
  void Listen(const Source& source, Result (Class::*operation)(Args...)) {
    Own(source.Subscribe(
        [this, operation](const auto&... values) { (static_cast<Class*>(this)->*operation)(values...); }));
  }

  virtual void BeforeWake() {}  // for bases that must not depend on an OnWake that calls theirs
  virtual void OnWake() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnDisable() {}
  virtual void OnDestroyed() {}
  virtual void OnPause([[maybe_unused]] bool paused) {}
  // A call by name, from the host or a template; see Operations.hpp.
  virtual void OnMessage([[maybe_unused]] std::string_view operation, [[maybe_unused]] const std::string& text) {}
  // A timed event of an animation on the same object; calls the operation that it names.
  virtual void OnAnimationEvent(const AnimationEvent& event);

 private:
  friend class SceneObject;
  friend class Runtime;

  static int newKind();
  // Runs a callback; its error is logged with the name of this component.
  template <class Call>
  void guarded(const char* place, Call call) {
    try {
      call();
    } catch (...) {
      ReportError(Name() + " " + place, std::current_exception());
    }
  }
  RoutineHandle startTask(std::shared_ptr<RoutineTask> task);
  void refresh();  // wakes, enables or disables this component, as its object and its own switch say
  void remove();

  SceneObject* _object = nullptr;
  int _kind = 0;  // equal for all components of one class
  bool _enabled = true;
  bool _awake = false;
  bool _on = false;
  bool _started = false;
  bool _isLively = true;
  std::vector<std::shared_ptr<RoutineTask>> _routines;
  Subscriptions _subscriptions;
};
