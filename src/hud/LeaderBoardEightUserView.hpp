#pragma once

#include "engine/maths/Curve.hpp"
#include "hud/LeaderBoardUserView.hpp"

class LeaderBoardUserDistanceView;

// The score of a finished hole against its par.
class ScoreCard : public Component {
 public:
  Ref<Image> image;
  Ref<Label> score;
  Sprite albatross{"score_albatross"}, normal{"score_normal"};
  FIELDS(image, score, albatross, normal)

  void SetScore(std::int32_t shots);
};

// A player where all play at once: with a rank among those who needed as many shots, and the distance of the ball.
class LeaderBoardEightUserView : public LeaderBoardUserView {
 public:
  Ref<SceneObject> myBg, otherBg;
  Ref<Label> timeText;      // the distance to the pin, where that counts
  Ref<Label> timeRankText;  // the place by time among players with as many shots
  Ref<LeaderBoardUserDistanceView> distanceView;
  Ref<ScoreCard> scoreCard;
  Color holeOutColor{0.996f, 0.95f, 0.43f, 1};
  Curve scaleCurve = Curve::EaseInOut(0, 1.25f, 1, 1);  // of a row that moves up
  FIELDS_OF(LeaderBoardUserView, myBg, otherBg, timeText, timeRankText, distanceView, scoreCard, holeOutColor,
            scaleCurve)

  void Initialize(const Ptr<Player>& player, bool isMine) override;
  void SetShotCount(std::int32_t count) override;
  std::string GetShotCountText(std::int32_t count) const override;
  void SetHoleOutIcon(std::int32_t shots) override;
  // The hole is over, but not because the ball is in the cup.
  void SetNotHoled(std::int32_t shots);
  void SetRetired() override;
  void SetHoleShotcount(std::int32_t shots);
  // How long after the fastest of those with as many shots, and the place among them, from 0.
  void SetTotalPlayTime(std::int64_t milliseconds, std::int32_t timeRank);
  void ClearTimeText() { timeText->SetText(""); }

  // To the pin, where the nearest wins; 0 where it doesn't, and for a ball in the cup.
  void ShowDistance();
  static float DistanceToHole(std::int64_t uid);

  void OnFrame() override;

 private:
  void whenGameEnds();
  void rankUp();

  bool _isRetired = false;
  int _index = -1;
  Tween _pulse;
};

class LeaderBoardPracticeUserView : public LeaderBoardEightUserView {
 public:
  std::string GetShotCountText(std::int32_t count) const override;
};
