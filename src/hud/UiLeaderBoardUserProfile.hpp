#pragma once

#include <cstdint>
#include <string>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"

class Player;
class UiGolfUserProfile;

// The player's own panel on the leaderboard: who he is, how many shots he has, and the clock of his shot. Its last
// seconds are counted down.
class UiLeaderBoardUserProfile : public Component {
 public:
  static constexpr float alarmStartTime = 10;  // seconds

  Ref<UiGolfUserProfile> uiGolfUserProfile;
  Ref<Label> userName;
  Ref<Label> shotCount;  // or the distance to the pin
  Ref<Image> timeFrame;  // fills as the time passes
  Ref<Label> timeText;
  Ref<Image> redFadeImage;
  Ref<Image> shotResultFrameImage;         // the score on this hole, against par
  Ref<SceneObject> goldEffectDestination;  // where gold for him flies to
  Color normalFrameColor{0.69f, 0.914f, 0.6f, 1}, alaramFrameColor{1, 0, 0, 1};
  FIELDS(uiGolfUserProfile, userName, shotCount, timeFrame, timeText, redFadeImage, shotResultFrameImage,
         goldEffectDestination, normalFrameColor, alaramFrameColor)

  void Initialize(const Player& player);
  void SetUserName(const std::string& name);
  void UpdateShotCount(std::int32_t count);
  void SetAcitveShotCount(bool show);
  // Ends with a final one.
  void UpdateDistanceToHole(float distance, bool isFinal);
  void SetHoleOutIcon(std::int32_t shots);

  void SetTurnMode(bool isMyTurn);
  void ShowTimeFrame(bool show) { timeFrame->SetActive(show); }
  // How much of the time has passed, and how many seconds are left.
  void UpdateTimeFrame(float share, float remaining);
  void ShowTimeEffect(bool show);
  void EndAlarm();  // of the last seconds

  void OnWake() override;

 private:
  void setTextColor(Color color);

  std::int64_t _userUid = 0;
  bool _isTimerAlarmMode = false, _fixPosition = false;
  std::int32_t _prefIntValue = -1;  // the second that is shown
  Tween _growing, _fading, _settling;
};
