/*
 * Keeps named recipes for scenes and turns them into loaded scenes. Loading finds the recipe, lets
 * the old scenes leave if the new one is to stand alone, and runs the recipe while the runtime's
 * `_building` points at the new scene, so that new roots land there. Scenes that leave stay listed
 * until the sweep at the end of the frame, and look-ups by name pass over them.
 */
#include "engine/Scenes.hpp"

#include <algorithm>

#include "engine/Guard.hpp"
#include "engine/RoutineTask.hpp"
#include "engine/Runtime.hpp"
#include "engine/Template.hpp"
#include "engine/Time.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/text/Text.hpp"

namespace {

template <class List>
auto findNamed(List& list, std::string_view name) {
  return std::find_if(list.begin(), list.end(), [&](const auto& one) { return EqualIgnoringCase(one.Name, name); });
}

// Takes the name by value, because the routine outlives the call that started it and a view could
// be gone after the first wait.
Routine load(std::string name, SceneMode mode, Ptr<SceneLoad> progress) {
  co_await NextFrame();
  progress->Progress = 0.5f;
  co_await NextFrame();
  Scenes::LoadNow(name, mode);
  *progress = {1, true};
}

// Defines the scene from its resource file when there is one, so that later loads find the recipe
// directly.
bool defineBuiltIn(std::string_view name) {
  const Maybe<Bytes> file = Host<Assets>().LoadResource("Scenes/" + std::string(name), ".scene");
  if (file) Scenes::Define(std::string(name), *file);
  return bool(file);
}

}  // namespace

std::vector<Ref<SceneObject>> Scene::Roots() const {
  std::vector<Ref<SceneObject>> list;
  for (const auto& root : _roots) {
    if (!root->IsDestroyed()) list.push_back(*root);
  }
  return list;
}

// Destroys the scene's objects. They go at the end of the frame, and the scene with the last of them.
void Scene::leave() {
  // From here on the scene isn't found by name, and roots made while it is still being built go to
  // the active scene instead.
  _leaving = true;
  for (const Ref<SceneObject>& root : Roots()) {
    if (root) root->Destroy();
  }
}

Scene* Runtime::loadedScene(std::string_view name) const {
  for (const auto& scene : _scenes) {
    if (!scene->_leaving && EqualIgnoringCase(scene->Name(), name)) return scene.get();
  }
  return nullptr;
}

void Scenes::Define(std::string name, std::function<void()> build) {
  auto& recipes = Runtime::Current()._recipes;
  const auto known = findNamed(recipes, name);
  if (known != recipes.end()) {
    // Replaced in its place, so the scene keeps the number by which Load can ask for it.
    known->Build = std::move(build);
  } else {
    recipes.push_back({std::move(name), std::move(build)});
  }
}

void Scenes::Define(std::string name, Bytes file) {
  // The recipe owns the bytes and reads them anew for each build, so one definition serves many
  // loads.
  Define(name, [name, file = std::move(file)] { Templates::BuildScene(AsText(file), name); });
}

void Scenes::Forget(std::string_view name) {
  std::erase_if(Runtime::Current()._recipes, [&](const auto& one) { return EqualIgnoringCase(one.Name, name); });
}

bool Scenes::IsDefined(std::string_view name) {
  auto& recipes = Runtime::Current()._recipes;
  return findNamed(recipes, name) != recipes.end();
}

Ptr<SceneLoad> Scenes::Load(std::string_view name, SceneMode mode) {
  if (!IsDefined(name) && !defineBuiltIn(name)) return nullptr;
  auto progress = Ptr<SceneLoad>::Make();
  // Has no host, so the load goes on whichever objects are destroyed meanwhile. The caller and the
  // routine share `progress`.
  auto task = std::make_shared<RoutineTask>(load(std::string(name), mode, progress), "scene load");
  task->Start();
  Tasks::Add(task);
  return progress;
}

// Numbers follow the order of definition, from 0. Forgetting a scene moves those after it down by
// one.
Ptr<SceneLoad> Scenes::Load(int number, SceneMode mode) {
  const auto& recipes = Runtime::Current()._recipes;
  if (number < 0 || std::size_t(number) >= recipes.size()) return nullptr;
  return Load(recipes[std::size_t(number)].Name, mode);
}

bool Scenes::LoadNow(std::string_view name, SceneMode mode) {
  Runtime& runtime = Runtime::Current();
  const auto recipe = findNamed(runtime._recipes, name);
  if (recipe == runtime._recipes.end()) return false;
  const auto build = recipe->Build;  // building may define further scenes
  if (mode == SceneMode::Alone) {
    for (const auto& scene : runtime._scenes) scene->leave();
    // Makes the new scene the active one below. When scenes are added, the active one stays.
    runtime._active = nullptr;
  }
  Scene& scene = *runtime._scenes.emplace_back(std::make_unique<Scene>(recipe->Name));
  if (runtime._active == nullptr) runtime._active = &scene;
  Time::MarkSceneLoad();
  // The outer scene is put back afterwards, since a recipe may itself load another scene.
  Scene* outer = std::exchange(runtime._building, &scene);
  Guarded("scene " + scene.Name(), build);
  runtime._building = outer;
  return true;
}

bool Scenes::Unload(std::string_view name) {
  Runtime& runtime = Runtime::Current();
  Scene* scene = runtime.loadedScene(name);
  if (scene == nullptr) return false;
  // Looks for a scene that stays, both to refuse unloading the last one and to take over when the
  // active scene leaves.
  const auto another = std::find_if(runtime._scenes.begin(), runtime._scenes.end(),
                                    [&](const auto& one) { return one.get() != scene && !one->_leaving; });
  if (another == runtime._scenes.end()) return false;  // one scene is always loaded
  scene->leave();
  if (runtime._active == scene) runtime._active = another->get();
  return true;
}

Scene& Scenes::Active() { return *Runtime::Current()._active; }

// Decides where new roots go, except during a build, when the scene being built comes first.
bool Scenes::SetActive(std::string_view name) {
  Runtime& runtime = Runtime::Current();
  Scene* scene = runtime.loadedScene(name);
  if (scene != nullptr) runtime._active = scene;
  return scene != nullptr;
}

bool Scenes::IsLoaded(std::string_view name) { return Runtime::Current().loadedScene(name) != nullptr; }
