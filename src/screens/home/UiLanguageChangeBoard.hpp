#pragma once

#include <string>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Toggle.hpp"

// A language that can be chosen.
class UiLanguageChangeView : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<Label> nationText;
  FIELDS(toggle, nationText)

  std::string Nation;  // the name of the language
};

// Changes the language of the game, which begins anew then.
class UiLanguageChangeBoard : public Component {
 public:
  Ref<Label> title;
  Ref<SceneObject> viewParents;
  Ref<ToggleGroup> group;
  Template<UiLanguageChangeView> uiLanguageChangeViewTemplate;
  Ref<Button> closeButton, confirmButton;
  FIELDS(title, viewParents, group, uiLanguageChangeViewTemplate, closeButton, confirmButton)

  void ShowLanguageBoard() { SetActive(!Object().IsActiveSelf()); }
  void OnClickConfirmButton();

  void OnWake() override;
  void OnEnable() override;

 private:
  std::vector<Ref<UiLanguageChangeView>> _viewDatas;
};
