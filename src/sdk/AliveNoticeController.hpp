#pragma once

#include <set>
#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

namespace NorvikGame {
struct AliveRes;
}

// Shows what the common server announces to everybody, with the time that is left until it happens. A notice that the
// player has closed doesn't come back.
class AliveNoticeController : public Component {
 public:
  Ref<SceneObject> root;
  Ref<Label> title;
  Ref<Label> mainText;
  Ref<Label> subText;
  Ref<Button> closebutton;  // missing on an urgent notice
  std::string timerFormat = "{0}<br>\n \\n \n\r{1:hh}:{1:mm}:{1:ss}";
  Color urgentColor{1, 0, 0, 1};
  Color normalColor{1, 235 / 255.0f, 4 / 255.0f, 1};
  FIELDS(root, title, mainText, subText, closebutton, timerFormat, urgentColor, normalColor)

  void OnWake() override;
  void OnStart() override;
  void OnDisable() override {
    _timerDisposable.End();
    _folding.End();
  }

 private:
  void show(const NorvikGame::AliveRes& notice);
  void writeTime(TimeSpan left);
  void fold(bool isFolded);

  std::set<std::int32_t> _seqContainer;  // notices that were shown
  std::string _sub;
  TimeSpan _endTime;
  Subscription _timerDisposable, _folding;
};
