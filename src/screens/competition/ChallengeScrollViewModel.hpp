#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/OrderedMap.hpp"
#include "engine/Ptr.hpp"
#include "engine/Signal.hpp"
#include "engine/ui/Sprite.hpp"
#include "protocol/game/ChallengeRecords.hpp"
#include "ui/ViewModel.hpp"

namespace golf {
struct TbChallenge;
}

namespace ChallengeStageExtensions {
inline constexpr std::int32_t maxMission = 3;  // a medal for each
inline bool IsMissionClear(const PinewickGame::ChallengeStage& stage) { return stage.Mission == maxMission; }
inline bool IsGetAllReward(const PinewickGame::ChallengeStage& stage) { return stage.Rewarded == maxMission; }
}  // namespace ChallengeStageExtensions

// A stage, and how far the player has come in it.
class ChallengeCellData {
 public:
  ChallengeCellData(Ptr<golf::TbChallenge> row, PinewickGame::ChallengeStage stage);

  const Ptr<golf::TbChallenge> TbChallenge;
  const std::string StageHoleInfoText;  // empty when no course has the stage's hole
  PinewickGame::ChallengeStage MyData;
  void Update(const PinewickGame::ChallengeStage& stage);
  Signal<PinewickGame::ChallengeStage> WhenMyDataChanged;
};

// The stages of the challenge mode and the player's medals. This model outlives the home screen, so that the map can
// show after a match what that has opened.
class ChallengeScrollViewModel : public ViewModel {
 public:
  using Stages = OrderedMap<std::int32_t, PinewickGame::ChallengeStage>;
  using Cells = std::vector<Ptr<ChallengeCellData>>;

  ChallengeScrollViewModel();

  // Takes the stages that the server knows. The stage behind the last one with a medal is open as well.
  void SetData(const Maybe<std::vector<Maybe<PinewickGame::ChallengeStage>>>& stages);
  Signal<Stages> WhenSetMyDatas;
  Stages MyDatas;   // the stages that are open
  Cells CellDatas;  // all stages, in the order of the table
  Property<std::int32_t> MaxStageIndex;

  int IndexOf(std::int32_t stage) const;  // 0 for a stage that isn't in the table
  void ScrollTo(int index) { WhenScrollTo.Raise(index); }
  Signal<int> WhenScrollTo;

  // How far the player had come when he went into a match; -1 for nothing to compare with.
  std::int32_t SavedMaxStageIndex = -1;
  void SaveMaxStageIndex() { SavedMaxStageIndex = MaxStageIndex; }
  // True once for each stage that has opened since that match.
  bool TakeNewlyOpened(std::int32_t stage);

  // The pictures of the courses on the stages' cards.
  const SpriteAtlas ChallengeAtlas;

  void Dispose() override { _answers.Clear(); }

 private:
  Subscriptions _answers;
};
