#pragma once

#include <map>
#include <string>
#include <string_view>

#include "ui/View.hpp"
#include "ui/ViewModelContainer.hpp"

// What a scene state has for all of its screens: view models that several of them share, and popups that any of them
// opens. The state names them, and each registers itself in its own source file, so that a state doesn't have to know
// half of the game:
//
//   SCENE_MODEL(KeyBuyPopupViewModel)
//   SCENE_VIEW(KeyBuyPopupView)
//
// A name that nothing is registered under is logged and passed over.
//
// What stands above a scene's screens without being asked for names the root template of that scene:
//
//   SCENE_POPUP(BragViewLink, InGameBase)
class SceneParts {
 public:
  static void Bind(std::string_view model);
  static void UnBind(std::string_view model);
  static void Hide(std::string_view model);  // one that stays bound
  // Hidden, from the template at a path. Nothing for an unknown name.
  static Ptr<IView> Make(std::string_view view, const std::string& path, SceneObject& parent);
  static void MakePopups(std::string_view root, SceneObject& parent);

  struct Model {
    void (*Bind)();
    void (*UnBind)();
    void (*Hide)();
  };
  using Maker = Ptr<IView> (*)(const std::string& path, SceneObject& parent);
  static std::map<std::string_view, Model>& Models();
  static std::map<std::string_view, Maker>& Views();
  using PopupMaker = void (*)(SceneObject& parent);
  static std::multimap<std::string_view, PopupMaker>& Popups();
};

#define SCENE_MODEL(Type)                                                                                            \
  [[maybe_unused]] static const bool is##Type##Registered =                                                          \
      SceneParts::Models()                                                                                           \
          .emplace(#Type,                                                                                            \
                   SceneParts::Model{[] { ViewModelContainer::Instance().Bind<Type>(); },                            \
                                     [] { ViewModelContainer::Instance().UnBind<Type>(); },                          \
                                     [] { ViewModelContainer::Instance().SafeResolve<Type>()->SetVisible(false); }}) \
          .second;
#define SCENE_VIEW(Type)                                                                                               \
  [[maybe_unused]] static const bool is##Type##Registered =                                                            \
      SceneParts::Views()                                                                                              \
          .emplace(                                                                                                    \
              #Type,                                                                                                   \
              [](const std::string& path, SceneObject& parent) -> Ptr<IView> { return MakeView<Type>(path, parent); }) \
          .second;
#define SCENE_POPUP(Type, Root)                                                            \
  [[maybe_unused]] static const auto popup##Type##Of##Root = SceneParts::Popups().emplace( \
      #Root, [](SceneObject& parent) { Template<Type>().Make(&parent).Object().SetName(#Type); });
