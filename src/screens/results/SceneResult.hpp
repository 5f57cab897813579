#pragma once

#include "match/ResultState.hpp"
#include "protocol/battle/GameResult.hpp"
#include "screens/results/UIResultBoard.hpp"

// Shows over the finished hole how a match ended.
class SceneResult : public ResultState {
 public:
  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::RESULT; }
  void OnLoad() override;
  void OnExit() override;
  void ProcessPacket(const Ptr<PinewickRTNetClass::GolfDataBase>& packet) override { PatchMatchToRejoin(packet); }

  void SetResult(const Packet& packet) override;
  void SetResultBoardType(ResultBoardType type) override;
  // Goes on with the contest near the pin, which decides a tie.
  void GotoNearPinMatching();

  const Packet& EndGamePacket() const { return _endGame; }

 private:
  using Results = std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>;
  static void sort(Results& results);
  static void UpdateLocalData(const Results& results);

  Packet _endGame;
  ResultBoardType _resultBoardType = ResultBoardType::HoleOutFail;
  bool _moveNearPin = false;
};
