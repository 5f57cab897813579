/*
 * Leads a component through waking, switching on and off, and its end, and runs its routines.
 * refresh compares the wanted state with _on and calls the hooks that are due. Destroy only marks
 * the component and queues it with the Runtime; remove carries out the end, with OnDisable before
 * OnDestroyed.
 */
#include "engine/Component.hpp"

#include <algorithm>
#include <utility>

#include "engine/RoutineTask.hpp"
#include "engine/Runtime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/shows/Animator.hpp"

Component::~Component() { StopRoutines(); }

const std::string& Component::Name() const { return _object->Name(); }

bool Component::IsActive() const { return _enabled && _object->IsActive(); }

void Component::SetActive(bool active) { _object->SetActive(active); }

int Component::newKind() {
  static int last = 0;
  return ++last;
}

void Component::SetEnabled(bool enabled) {
  if (_enabled == enabled) return;
  _enabled = enabled;
  refresh();
}

void Component::refresh() {
  if (_object->IsActive() && !_awake && !IsDestroyed()) {
    // Set before the hooks, so that a refresh from within them doesn't wake the component again.
    // Waking depends on the object alone, so a disabled component wakes too.
    _awake = true;
    guarded("BeforeWake", [this] { BeforeWake(); });
    guarded("OnWake", [this] { OnWake(); });
  }
  // OnWake may have destroyed the component or switched it off.
  const bool on = _awake && IsActive() && !IsDestroyed();
  if (on == _on) return;
  // Set before the hook for the same reason: a nested refresh then sees no change.
  _on = on;
  if (on && !_started) Runtime::Current()._hasNew = true;
  on ? guarded("OnEnable", [this] { OnEnable(); }) : guarded("OnDisable", [this] { OnDisable(); });
}

void Component::Destroy() {
  if (IsDestroyed()) return;
  MarkDestroyed();
  SceneObject::treeChanged();
  Runtime::Current()._destroyedComponents.push_back(this);
}

void Component::remove() {
  MarkDestroyed();
  SceneObject::treeChanged();
  // With the mark set, this switches the component off and calls OnDisable if it was on.
  refresh();
  StopRoutines();
  // A component that never woke gets no OnDestroyed, and a second call doesn't repeat it.
  if (std::exchange(_awake, false)) guarded("OnDestroyed", [this] { OnDestroyed(); });
  _subscriptions.Clear();
}

void Component::OnAnimationEvent(const AnimationEvent& event) { OnMessage(event.Operation, event.Text); }

RoutineHandle Component::StartRoutine(Routine routine) {
  return startTask(std::make_shared<RoutineTask>(std::move(routine), Name(), this));
}

RoutineHandle Component::StartRoutine(std::function<Routine()> function) {
  // A routine uses the captures of the very function that made it.
  const auto shared = std::make_shared<std::function<Routine()>>(std::move(function));
  return startTask(std::make_shared<RoutineTask>((*shared)(), Name(), this, shared));
}

RoutineHandle Component::startTask(std::shared_ptr<RoutineTask> task) {
  if (IsDestroyed() || !_object->IsActive()) {
    // Thrown inside guarded, so the error is treated like one from a hook, and the caller gets an
    // empty handle.
    guarded("StartRoutine", [] { throw std::logic_error("the object is not active"); });
    return {};
  }
  std::erase_if(_routines, [](const auto& one) { return !one->IsRunning(); });
  _routines.push_back(task);
  task->Start();
  // A routine can finish during Start; only one that still runs is handed to Tasks.
  if (task->IsRunning()) Tasks::Add(task);
  return RoutineHandle(std::move(task));
}

void Component::StopRoutines() {
  // The list is emptied first, so a Stop that reaches back into this component can't change the
  // list being walked.
  for (const auto& task : std::exchange(_routines, {})) task->Stop();
}
