/*
 * Drives the program frame by frame: time moves on, queued host events are handed over, then
 * components, posted actions and tasks get their turn in a fixed order, and a sweep removes what
 * was destroyed. Components are listed here by plain pointer while their objects own them, so the
 * sweep takes them off the lists before it frees them. Posted actions alone sit behind a lock, as
 * they may come from other threads.
 */
#include "engine/Runtime.hpp"

#include <mutex>
#include <utility>

#include "engine/Guard.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"

namespace {

Runtime* current = nullptr;

std::mutex postLock;
std::vector<std::function<void()>> posted;
std::vector<std::function<void()>> endings;

std::vector<std::function<void()>> takePosted() {
  const std::scoped_lock lock(postLock);
  return std::exchange(posted, {});
}

}  // namespace

Runtime::Runtime() : _kept(std::make_unique<Scene>("")), _shelf(std::make_unique<Scene>("")) {
  if (current != nullptr) throw std::logic_error("there is one runtime at a time");
  current = this;
  _scenes.push_back(std::make_unique<Scene>(""));
  _active = _scenes.front().get();
}

// `current` is cleared last, so that farewells, endings and resets can still reach the runtime.
Runtime::~Runtime() {
  for (SceneObject* root : SceneObject::Roots()) root->Destroy();
  Shelf().Destroy();
  removeDestroyed();
  Tasks::StopAll();
  while (!endings.empty()) {
    const auto end = std::move(endings.back());
    endings.pop_back();
    Guarded("end of the runtime", end);
  }
  // Drops posted actions without running them, and looks again in case dropping one has posted
  // another.
  while (!takePosted().empty()) {
  }
  PerRuntimeBase::ResetAll();
  current = nullptr;
}

void Runtime::AtEnd(std::function<void()> action) { endings.push_back(std::move(action)); }

// Made on first use. Create puts the root among the ordinary ones, so it moves at once to the
// shelf scene, where Roots() doesn't look.
SceneObject& Runtime::Shelf() {
  if (_shelf->_roots.empty()) {
    SceneObject& root = SceneObject::Create("templates", nullptr, false);
    root.attach(root.detach(), nullptr, _shelf.get());
  }
  return *_shelf->_roots.front();
}

Runtime& Runtime::Current() {
  if (current == nullptr) ThrowMissing("no runtime is running");
  return *current;
}
bool Runtime::IsRunning() { return current != nullptr; }

void Runtime::Frame(TimeSpan span) {
  const auto startNew = [this] {
    const bool hasNew = std::exchange(_hasNew, false);
    // The size is read anew each time, so what an OnStart creates is started in the same pass.
    // Components that are off stay unstarted.
    for (std::size_t i = 0; hasNew && i < _components.size(); ++i) {
      Component& component = *_components[i];
      if (component._started || !component._on || component.IsDestroyed()) continue;
      component._started = true;
      component.guarded("OnStart", [&] { component.OnStart(); });
    }
  };
  Time::Advance(span);
  handOver();
  Guarded("input", [this] { Input.Raise(); });
  step();
  startNew();
  eachStarted("OnFrame", &Component::OnFrame);
  runPosted();
  Tasks::Advance(FramePart::Tasks);
  Guarded("animation", [this] { Animate.Raise(); });
  startNew();  // nothing is drawn before that
  eachStarted("OnLateFrame", &Component::OnLateFrame);
  Guarded("drawing", [this] { Draw.Raise(); });
  Tasks::Advance(FramePart::EndOfFrame);
  removeDestroyed();
}

void Runtime::add(Component& component) {
  _components.push_back(&component);
  if (component._isLively) _lively.push_back(&component);
}

// Calls all that are on, in order of creation, but not those that are made meanwhile.
void Runtime::eachStarted(const char* place, void (Component::*callback)()) {
  for (std::size_t i = 0, count = _lively.size(); i < count; ++i) {
    Component& component = *_lively[i];
    if (!component._started || !component._on || component.IsDestroyed()) continue;
    component.guarded(place, [&] { (component.*callback)(); });
  }
}

void Runtime::step() {
  _stepTime = _stepTime + TimeSpan::FromSeconds(Time::Delta());
  const TimeSpan length = TimeSpan::FromSeconds(Time::StepDelta());
  // With steps of 0.02 s and 0.05 s gathered, two steps run and 0.01 s is left for later frames.
  while (_stepTime >= length) {
    _stepTime = _stepTime - length;
    eachStarted("OnStep", &Component::OnStep);
  }
}

void Runtime::Post(std::function<void()> action) {
  const std::scoped_lock lock(postLock);
  posted.push_back(std::move(action));
}

void Runtime::runPosted() {
  // The batch is taken out under the lock but runs without it, so an action may post again; the
  // new one waits for the next frame.
  for (const auto& action : takePosted()) Guarded("posted action", action);
}

void Runtime::removeDestroyed() {
  // Objects that are destroyed in a farewell go in the same sweep. Until its end nothing leaves the memory, since one
  // object may stand below another.
  std::vector<std::unique_ptr<SceneObject>> gone;
  std::vector<std::unique_ptr<Component>> goneComponents;
  // A farewell may destroy more, so each list is emptied before it is walked, and both are looked
  // at again.
  while (!_destroyedObjects.empty() || !_destroyedComponents.empty()) {
    for (Component* component : std::exchange(_destroyedComponents, {})) {
      component->remove();
      goneComponents.push_back(component->_object->forget(*component));
    }
    for (SceneObject* object : std::exchange(_destroyedObjects, {})) {
      object->remove();
      gone.push_back(object->detach());
    }
  }
  // Stands before the early return because a leaving scene may have had no objects, and then
  // nothing else is gone.
  std::erase_if(_scenes, [](const auto& scene) { return scene->_leaving && scene->_roots.empty(); });
  if (gone.empty() && goneComponents.empty()) return;
  // Asks the components themselves whether they are destroyed, so it must come before their memory
  // is freed.
  for (auto* list : {&_components, &_lively}) std::erase_if(*list, [](auto* one) { return one->IsDestroyed(); });
  goneComponents.clear();
  gone.clear();
}

void Runtime::Pause(bool paused) {
  _hostEvents.push_back([this, paused] {
    for (std::size_t i = 0, count = _components.size(); i < count; ++i) {
      Component& component = *_components[i];
      if (component._on && !component.IsDestroyed()) component.guarded("OnPause", [&] { component.OnPause(paused); });
    }
  });
}

void Runtime::Sleep(TimeSpan length) {
  Pause(true);
  _hostEvents.push_back([length] { Time::Pass(length); });
  Pause(false);
}

void Runtime::Send(std::string objectName, std::string operation, std::string text) {
  // The object is looked up on delivery, not on sending. Without an active one of that name the
  // message is dropped.
  _hostEvents.push_back([objectName, operation, text] {
    const Ref<SceneObject> object = SceneObject::Find(objectName);
    if (object) object->Tell(operation, [&](Component& component) { component.OnMessage(operation, text); });
  });
}

void Runtime::handOver() {
  for (const auto& event : std::exchange(_hostEvents, {})) Guarded("host event", event);
}
