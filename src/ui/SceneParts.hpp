#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "ui/View.hpp"
#include "ui/ViewModelContainer.hpp"

// What a scene state has for all of its screens: view models that several of them share, and popups that any of them
// opens. Each registers itself in its own source file, so that a state doesn't have to know half of the game:
//
//   HOME_MODEL(KeyBuyPopupViewModel)                    // bound when the lobby is built, and gone with it
//   LASTING_MODEL(BagViewModel)                         // bound with them, but stays for the rest of the run
//   SCENE_MODEL(KeyTimerModel)                          // bound by the states that name it
//   HOME_VIEW(KeyBuyPopupView, "Popup/KeyBuyPopup")     // made with the lobby, from a template
//   PACKAGE_VIEW(ScrewPackagePopupView, "Home/PackagePopup")  // the same, among the offers of packages
//
// Other states may name any of these too. A name that nothing is registered under is logged and passed over.
//
// What stands above a scene's screens without being asked for names the root template of that scene:
//
//   SCENE_POPUP(BragViewLink, InGameBase)
class SceneParts {
 public:
  static void Bind(std::string_view model);
  static void UnBind(std::string_view model);
  // Hidden. Nothing for an unknown name.
  static Ptr<IView> Make(std::string_view view, SceneObject& parent);
  static void MakePopups(std::string_view root, SceneObject& parent);

  static void BindHome();
  static std::vector<Ptr<IView>> MakeHome(SceneObject& root, SceneObject& packages);
  static void LeaveHome();  // hides the popups that last longer than the lobby

  enum class Stay { WhenNamed, AtHome, Lasting };
  struct Model {
    Stay Stays;
    void (*Bind)();
    void (*UnBind)();
    void (*Hide)();
  };
  struct View {
    const char* Template;
    bool IsPackage;
    Ptr<IView> (*Make)(const std::string& path, SceneObject& parent);
  };
  static std::map<std::string_view, Model>& Models();
  static std::map<std::string_view, View>& Views();
  using PopupMaker = void (*)(SceneObject& parent);
  static std::multimap<std::string_view, PopupMaker>& Popups();
};

#define MODEL_THAT_STAYS(Type, Stays)                                                                    \
  [[maybe_unused]] static const bool is##Type##Registered =                                              \
      SceneParts::Models()                                                                               \
          .emplace(#Type, SceneParts::Model{SceneParts::Stay::Stays, [] { TheModels().Bind<Type>(); },   \
                                            [] { TheModels().UnBind<Type>(); },                          \
                                            [] { TheModels().SafeResolve<Type>()->SetVisible(false); }}) \
          .second;
#define SCENE_MODEL(Type) MODEL_THAT_STAYS(Type, WhenNamed)
#define HOME_MODEL(Type) MODEL_THAT_STAYS(Type, AtHome)
#define LASTING_MODEL(Type) MODEL_THAT_STAYS(Type, Lasting)

#define VIEW_AT_HOME(Type, Template, IsPackage)                                                             \
  [[maybe_unused]] static const bool is##Type##Registered =                                                 \
      SceneParts::Views()                                                                                   \
          .emplace(#Type, SceneParts::View{Template, IsPackage,                                             \
                                           [](const std::string& path, SceneObject& parent) -> Ptr<IView> { \
                                             return MakeView<Type>(path, parent);                           \
                                           }})                                                              \
          .second;
#define HOME_VIEW(Type, Template) VIEW_AT_HOME(Type, Template, false)
#define PACKAGE_VIEW(Type, Template) VIEW_AT_HOME(Type, Template, true)

#define SCENE_POPUP(Type, Root)                                                            \
  [[maybe_unused]] static const auto popup##Type##Of##Root = SceneParts::Popups().emplace( \
      #Root, [](SceneObject& parent) { Template<Type>().Make(&parent).Object().SetName(#Type); });
