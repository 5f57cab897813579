#pragma once

#include <string>
#include <vector>

#include "engine/Fields.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"

// The root of what a scene shows on the main canvas. UIManager makes it from the template of the scene's name.
class UISceneBase : public Component {
 public:
  void GotoHome();
  void GotoGame(const std::string& courseName);
};

class UITitleBase : public UISceneBase {
 public:
  Ref<Label> progressText;
  FIELDS(progressText)
  void SetProgressText(std::string text) { progressText->SetText(std::move(text)); }
};

class UILoadingBase : public Component {
 public:
  Ref<Image> mBackground;
  Ref<Label> loadingText;
  Ref<Label> tipTitleText;
  Ref<Label> tipText;
  FIELDS(mBackground, loadingText, tipTitleText, tipText)

  void SetTexts();
  void SetImage(const std::string& name);

  void OnStart() override;

 private:
  std::vector<std::string> _tipDatas;
};
