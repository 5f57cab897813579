#pragma once

#include <string>
#include <vector>

#include "engine/shows/Tween.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/BattleEnums.hpp"

class Player;
class UiGolfUserProfile;
class UiObservingScrollView;

// One thing that the watched player has to reckon with: his club, his ball, or the wind.
class UiObservingUserInfo : public Component {
 public:
  Ref<Label> name;
  Ref<Image> spriteFrame;
  Ref<Label> windDecRatio;
  FIELDS(name, spriteFrame, windDecRatio)

  void InitNormal(const std::string& text, const Sprite& icon);
  void InitWind(const std::string& text, const std::string& reduction);  // empty for none
};

// The panel that tells of the player whom this one watches, and leads to the next one.
class UiObservingInfo : public Component {
 public:
  Ref<SceneObject> userSelectBoard;
  Ref<UiObservingUserInfo> clubInfo, ballInfo, windInfo;
  Ref<Label> userName;
  Ref<UiGolfUserProfile> userProfile;
  Ref<Label> shotCountText;
  Ref<Button> nextButton;
  Ref<UiObservingScrollView> players;  // to choose from
  Ref<SceneObject> topImage;           // where others play beside the one who is watched
  FIELDS(userSelectBoard, clubInfo, ballInfo, windInfo, userName, userProfile, shotCountText, nextButton, players,
         topImage)

  void ShowObservingUi(bool show);
  void OnClickButton();
  void UpdateObservingUserInfo(std::int64_t player);
  void ClubTypeChanged(PinewickRTNetClass::CLUB_TYPE club);
  void BallTypeChanged(std::int32_t ball);
  void WhenWindChanged(float wind, float resistance);  // the wind as it is felt, and the resistance in percent
  void SetShotCounts(std::int32_t shots);

  void OnStart() override;
  void OnFrame() override;

 private:
  void watch(std::int64_t player) const;
  void offerChoice() const;
  void showPlayers() const;

  Ptr<Player> _currentPlayer;
  std::int32_t _shownClub = 0;
};

// The time that is left of the round.
class UiObservingInfoTimerView : public Component {
 public:
  Ref<Image> circleBg;      // fills up while the time runs out
  Ref<SceneObject> needle;  // goes round once
  Ref<Label> secondsText;
  FIELDS(circleBg, needle, secondsText)

  virtual void StopTimer() { _isStopped = true; }
  virtual void SetTimerText(std::int32_t seconds);
  // The number on the clock: one more than the whole seconds that are left.
  static std::int32_t SecondsLeft(float fullTime, float passed);

  void OnFrame() override;

 protected:
  bool _isStopped = false;

 private:
  std::int32_t _seconds = 0;
};

// Where all play at once: it shows only near the end, and counts the last seconds large.
class UiObservingInfoFreeForAllTimerView : public UiObservingInfoTimerView {
 public:
  Ref<Image> timerIcon;
  Ref<Label> bigTimerText;
  float warningTime = 10;
  FIELDS_OF(UiObservingInfoTimerView, timerIcon, bigTimerText, warningTime)

  void StopTimer() override;
  void SetTimerText(std::int32_t seconds) override;

  void OnStart() override;

 private:
  void clear();

  std::int32_t _completed = 0;  // players who are done with the hole
  Tween _pops;
};

// Controls that don't react while another player is watched, and so aren't there.
class UINotReactionInObserving : public Component {
 public:
  std::vector<Ref<SceneObject>> uiElements;
  FIELDS(uiElements)

  void ReactionOnOff(bool on);

  void OnStart() override;
};
