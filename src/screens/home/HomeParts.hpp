#pragma once

#include <map>
#include <string_view>

#include "engine/Template.hpp"
#include "screens/home/UiMenu_Base.hpp"

// What stands on the home screen. Each part registers itself in its own source file and is made with the screen, from
// its template or else its blank:
//
//   HOME_TAB(BagView, Bag)        // on the tab Bag; a UiMenu_Base is the tab itself
//   HOME_TAB(HomeBannerView, Home)  // on the first screen of the Home tab
//   HOME_POPUP(CouponPopupLink)   // above all tabs
class HomeParts {
 public:
  struct Part {
    MenuType Menu;  // the tab on which the part stands; End for above all tabs
    bool IsTab;
    Component& (*Make)(SceneObject& parent);
  };
  static std::map<std::string_view, Part>& All();
  static void MakePopups(SceneObject& parent);
};

#define HOME_PART(Type, Menu)                                                                   \
  [[maybe_unused]] static const bool is##Type##AtHome =                                         \
      HomeParts::All()                                                                          \
          .emplace(#Type, HomeParts::Part{MenuType::Menu, std::is_base_of_v<UiMenu_Base, Type>, \
                                          [](SceneObject& parent) -> Component& {               \
                                            Component& part = Template<Type>().Make(&parent);   \
                                            part.Object().SetName(#Type);                       \
                                            return part;                                        \
                                          }})                                                   \
          .second;
#define HOME_TAB(Type, Menu) HOME_PART(Type, Menu)
#define HOME_POPUP(Type) HOME_PART(Type, End)
