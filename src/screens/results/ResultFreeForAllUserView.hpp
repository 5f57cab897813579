#pragma once

#include <array>
#include <string>

#include "foundation/config/TimeDisplaySetting.hpp"
#include "screens/results/ResultUserView.hpp"

class UiClanIconView;

// A row where many have played at once: strokes of all rounds and the time, and everything that was won.
class ResultFreeForAllUserView : public ResultUserView {
 public:
  Ref<SceneObject> myBg;  // stands behind the row of this device's player
  Ref<SceneObject> notHoleOutObject;
  Ref<Label> shotsUnit;  // the word below their number
  Ref<Label> trophyRewardText, goldRewardText, starRewardText, clanRewardText;
  Ref<Label> timerText;  // the player's place among those with as many strokes
  Ref<Label> holeOutTime;
  Ref<Label> gotoNearPinText;
  Ref<Label> nearPinYardText;
  Ref<SceneObject> goldBuffObject, starBuffObject;
  Ref<Image> starIcon;
  Sprite tournamentStar{"t_star_icon"};
  Ref<UiClanIconView> uiClanIconView;
  std::array<Color, 3> shotCountcolors{Color{0.97f, 0.95f, 0.34f, 1}, Color{0.93f, 0.59f, 0.26f, 1},
                                       Color{1, 0.44f, 0.26f, 1}};
  Color plusColor{1, 1, 1, 1}, minusColor{1, 0.27f, 0, 1};  // colours for trophies
  FIELDS_OF(ResultUserView, myBg, notHoleOutObject, shotsUnit, trophyRewardText, goldRewardText, starRewardText,
            clanRewardText, timerText, holeOutTime, gotoNearPinText, nearPinYardText, goldBuffObject, starBuffObject,
            starIcon, tournamentStar, uiClanIconView, shotCountcolors, plusColor, minusColor)

  std::int32_t RewardStar() const { return _rewardStar; }  // stars for the tour's chest
  Ref<SceneObject> StarTransform() const { return starRewardText->Object(); }

  void SetRank(const Rank& rank) override;
  void SetBottomText2(std::int64_t amount, Color color) override;
  void SetShotCountColor(const std::vector<std::int32_t>& counts, std::int32_t mine) override;
  void SetPrepareNearPin() override;
  void SetMaskText(const std::string& text) override;

  void OnWake() override;

 protected:
  void SetPlayerBasicInfo(const UserSocialDetail& player) override;
  void SetResultInfo(const ZRGameResult* result) override;
  void SetBottomText1ShotCount(std::int32_t shots, bool isHoleOut) override;
  void SetBottomText1ShotCount(const ZRGameResult& result) override;
  void SetNearPinDistance(float distance, const Results& others) override;

 private:
  void showTime(double time);
  std::int32_t _rewardStar = 0;
};
