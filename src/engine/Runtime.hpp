#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/DateTime.hpp"
#include "engine/SceneObject.hpp"
#include "engine/Scenes.hpp"
#include "engine/Signal.hpp"

// The whole program's frame: scenes, their components, posted work, timers and routines. There is one at a time; the
// app makes it in main(), a test makes it with its stage.
class Runtime {
 public:
  Runtime();
  ~Runtime();
  Runtime(const Runtime&) = delete;
  Runtime& operator=(const Runtime&) = delete;
  static Runtime& Current();
  static bool IsRunning();

  // One frame, `span` after the last one.
  void Frame(TimeSpan span);

  // Runs an action on the main thread, in the coming batch. May be called from any thread.
  static void Post(std::function<void()> action);

  // Actions for the end of the runtime, the last one first. What lives as long as the program ends with it, so that
  // every test begins anew.
  static void AtEnd(std::function<void()> action);

  // Steps of the frame that other parts of the runtime join: input before everything, shows after the tasks, drawing
  // after the late frame.
  Signal<> Input;
  Signal<> Animate;
  Signal<> Draw;

  // An inactive object outside all scenes, for templates to stand below.
  SceneObject& Shelf();

  // From the host, between two frames: they are handed over at the start of the next one.
  void Pause(bool paused);
  void Sleep(TimeSpan length);  // a pause in which the machine slept, so that no frame has passed
  void Send(std::string objectName, std::string operation, std::string text);

 private:
  friend class Component;
  friend class SceneObject;
  friend class Scene;
  friend class Scenes;

  struct SceneRecipe {
    std::string Name;
    std::function<void()> Build;
  };

  void step();
  void runPosted();
  void removeDestroyed();
  void add(Component& component);
  void eachStarted(const char* place, void (Component::*callback)());
  void handOver();

  Scene* loadedScene(std::string_view name) const;
  Scene* sceneForRoots() const { return _building != nullptr && !_building->_leaving ? _building : _active; }

  std::vector<Component*> _components;  // in order of creation
  std::vector<Component*> _lively;      // those that override a step of the frame
  bool _hasNew = false;                 // whether a component hasn't started yet
  std::vector<SceneObject*> _destroyedObjects;
  std::vector<Component*> _destroyedComponents;
  std::vector<std::function<void()>> _hostEvents;
  TimeSpan _stepTime;

  std::vector<SceneRecipe> _recipes;
  std::vector<std::unique_ptr<Scene>> _scenes;
  std::unique_ptr<Scene> _kept;
  std::unique_ptr<Scene> _shelf;  // of templates; nothing is looked for there
  Scene* _active = nullptr;
  Scene* _building = nullptr;
};
