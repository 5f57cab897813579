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
  while (!takePosted().empty()) {
  }
  PerRuntimeBase::ResetAll();
  current = nullptr;
}

void Runtime::AtEnd(std::function<void()> action) { endings.push_back(std::move(action)); }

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
  Time::Advance(span);
  handOver();
  Guarded("input", [this] { Input.Raise(); });
  step();
  startAndRun();
  runPosted();
  Tasks::Advance(FramePart::Tasks);
  Guarded("animation", [this] { Animate.Raise(); });
  eachStarted("OnLateFrame", &Component::OnLateFrame);
  Guarded("drawing", [this] { Draw.Raise(); });
  Tasks::Advance(FramePart::EndOfFrame);
  removeDestroyed();
}

// Calls all that are on, in order of creation, but not those that are made meanwhile.
template <class Call>
void Runtime::each(const char* place, Call call) {
  for (std::size_t i = 0, count = _components.size(); i < count; ++i) {
    Component* component = _components[i];
    if (component == nullptr || !component->_on || component->IsDestroyed()) continue;
    component->guarded(place, [&] { call(*component); });
  }
}

void Runtime::eachStarted(const char* place, void (Component::*callback)()) {
  each(place, [=](Component& component) {
    if (component._started) (component.*callback)();
  });
}

void Runtime::step() {
  _stepTime = _stepTime + TimeSpan::FromSeconds(Time::Delta());
  const TimeSpan length = TimeSpan::FromSeconds(Time::StepDelta());
  while (_stepTime >= length) {
    _stepTime = _stepTime - length;
    eachStarted("OnStep", &Component::OnStep);
  }
}

void Runtime::startAndRun() {
  for (std::size_t i = 0; i < _components.size(); ++i) {
    Component* component = _components[i];
    if (component == nullptr || component->_started || !component->_on || component->IsDestroyed()) continue;
    component->_started = true;
    component->guarded("OnStart", [&] { component->OnStart(); });
  }
  eachStarted("OnFrame", &Component::OnFrame);
}

void Runtime::Post(std::function<void()> action) {
  const std::scoped_lock lock(postLock);
  posted.push_back(std::move(action));
}

void Runtime::runPosted() {
  for (const auto& action : takePosted()) Guarded("posted action", action);
}

void Runtime::removeDestroyed() {
  // What is destroyed by a farewell goes in the same sweep. Until its end nothing leaves the memory, since one may
  // stand below another.
  std::vector<std::unique_ptr<SceneObject>> gone;
  while (!_destroyedObjects.empty() || !_destroyedComponents.empty()) {
    for (Component* component : std::exchange(_destroyedComponents, {})) {
      component->remove();
      component->_object->forget(*component);
    }
    for (SceneObject* object : std::exchange(_destroyedObjects, {})) {
      object->remove();
      gone.push_back(object->detach());
    }
  }
  gone.clear();
  std::erase(_components, nullptr);
  std::erase_if(_scenes, [](const auto& scene) { return scene->_leaving && scene->_roots.empty(); });
}

void Runtime::Pause(bool paused) {
  _hostEvents.push_back([this, paused] { each("OnPause", [&](Component& component) { component.OnPause(paused); }); });
}

void Runtime::Send(std::string objectName, std::string operation, std::string text) {
  _hostEvents.push_back([objectName, operation, text] {
    const Ref<SceneObject> object = SceneObject::Find(objectName);
    if (object) object->Tell(operation, [&](Component& component) { component.OnMessage(operation, text); });
  });
}

void Runtime::handOver() {
  for (const auto& event : std::exchange(_hostEvents, {})) Guarded("host event", event);
}
