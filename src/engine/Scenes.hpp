#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Bytes.hpp"
#include "engine/Ptr.hpp"
#include "engine/SceneObject.hpp"

class Scene {
 public:
  explicit Scene(std::string name) : _name(std::move(name)) {}

  const std::string& Name() const { return _name; }
  std::vector<Ref<SceneObject>> Roots() const;

 private:
  friend class SceneObject;
  friend class Scenes;
  friend class Runtime;

  void leave();

  std::string _name;
  bool _leaving = false;
  std::vector<std::unique_ptr<SceneObject>> _roots;
};

enum class SceneMode : std::uint8_t { Alone, Added };

// A scene on its way in. Loading takes at least one frame.
struct SceneLoad {
  float Progress = 0;
  bool IsDone = false;
};

// The loaded scenes, and what can be loaded. Names are compared without case.
class Scenes {
 public:
  // `build` makes the objects of the scene. A scene's number is its place in the order of definition; a second
  // definition of a name replaces the first.
  static void Define(std::string name, std::function<void()> build);
  static void Define(std::string name, Bytes file);  // drawn in a scene file; see Template.hpp
  static void Forget(std::string_view name);
  static bool IsDefined(std::string_view name);

  // A scene that isn't defined may be built in as the resource "Scenes/NAME.scene". An unknown name or number is
  // refused: the answer is empty.
  static Ptr<SceneLoad> Load(std::string_view name, SceneMode mode = SceneMode::Alone);
  static Ptr<SceneLoad> Load(int number, SceneMode mode = SceneMode::Alone);
  // The same within the call.
  static bool LoadNow(std::string_view name, SceneMode mode = SceneMode::Alone);
  static bool Unload(std::string_view name);

  static Scene& Active();
  static bool SetActive(std::string_view name);
  static bool IsLoaded(std::string_view name);
};
