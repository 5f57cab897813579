#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Template.hpp"
#include "engine/ui/Button.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Label.hpp"
#include "screens/competition/ChallengeMedals.hpp"

class SwingInfoEx;

// The rules by which a stage is judged while it is played.
namespace ChallengeRules {
// How many shots a medal allows. A mission about a single shot allows one.
std::int32_t MakeShotCount(std::int32_t missionType, const golf::TbChallenge& row, std::size_t medal);
// Whether a shot counts for a mission about how well the ball is struck.
bool Advances(const golf::TbMission& mission, const SwingInfoEx& shot);
}  // namespace ChallengeRules

// Uncovers the screen when the new scene is there. Changes into a challenge's match or result leave that to them.
void UncoverChallenge();

// A number on the display for each shot that the mission allows.
class InGameChallengeShotCounterElement : public Component {
 public:
  Ref<Image> coverImage, currentImage;
  Ref<Label> indexText;
  Color fontColor{1, 0.82f, 0.11f, 1};  // colour of a shot to come
  FIELDS(coverImage, currentImage, indexText, fontColor)

  void SetIndex(std::int32_t index, std::int32_t current);
};

class InGameChallengeShotCounterView : public Component {
 public:
  Template<InGameChallengeShotCounterElement> baseElement;
  FIELDS(baseElement)

  void Show(std::int32_t shots, std::int32_t current);

 private:
  std::vector<Ref<InGameChallengeShotCounterElement>> _marks;
};

// Tells during a match what the player must do on this stage, how that goes, and how many shots are left. It stands
// over the course in place of the list of players; a tap tells of the medals. Before the first shot all is introduced.
class InGameChallengeView : public Component {
 public:
  Ref<Button> missionButton;
  Ref<Label> title;
  Ref<Label> shotCount;  // the parameter "0" is the shots left, "1" the par
  Ref<SceneObject> infoRoot;
  ChallengeMedalViews medals;
  Ref<Button> infoCloseButton;
  Ref<InGameChallengeShotCounterView> marks;
  Ref<SceneObject> introduction;
  Ref<Label> descText;
  float introductionDelay = 3;  // seconds; the course is introduced before
  FIELDS(missionButton, title, shotCount, infoRoot, medals, infoCloseButton, marks, introduction, descText,
         introductionDelay)

  void OnWake() override;
  void OnStart() override { UncoverChallenge(); }

 private:
  void onMyStageInfoChanged();
  void leave();
  void onShot(const SwingInfoEx& shot);
  void showShots();
  void refreshProgressTitle();

  ChallengeMission _current;  // the first medal that the player doesn't have
  std::size_t _medal = 0;
  std::string _goal;                // how many such shots the gold medal takes
  std::int32_t _allowed = 0;        // shots that this medal allows
  std::int32_t _progressValue = 0;  // shots that counted
  Subscription _shots, _introduction;
};
