#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "screens/competition/ChallengeMedals.hpp"

class SwingInfoEx;

// The rules of a stage while it is played.
namespace ChallengeRules {
// Shots that a medal allows. A mission about one shot is decided by that.
std::int32_t MakeShotCount(std::int32_t missionType, const golf::TbChallenge& row, std::size_t medal);
// Whether a shot counts for a mission about how well the ball is struck.
bool Advances(const golf::TbMission& mission, const SwingInfoEx& shot);
}  // namespace ChallengeRules

// A change into a challenge's match or its result leaves its cover to them. Takes it away once the new scene is there.
void UncoverChallenge();

// What the player must do on this stage, how it goes, and how many shots are left. It stands over the course in place
// of the list of players; a tap tells of the medals.
class InGameChallengeView : public Component {
 public:
  Ref<Button> missionButton;
  Ref<Label> title;
  Ref<Label> shotCount;  // left "0", par "1"
  Ref<SceneObject> infoRoot;
  ChallengeMedalViews medals;
  Ref<Button> infoCloseButton;
  FIELDS(missionButton, title, shotCount, infoRoot, medals, infoCloseButton)

  void OnWake() override;
  void OnStart() override { UncoverChallenge(); }

 private:
  void OnMyStageInfoChanged();
  void OnShot(const SwingInfoEx& shot);
  void RefreshProgressTitle();

  ChallengeMission _current;  // the first medal that the player doesn't have
  std::size_t _medal = 0;
  std::string _goal;  // how often the shot of the gold medal is wanted
  std::int32_t _left = 0;
  std::int32_t progressValue = 0;  // shots that counted
  Subscription _shots;
};
