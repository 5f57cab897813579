#pragma once

#include "engine/PerRuntime.hpp"
#include "hud/UIResultBoard.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "ui/SceneBase.hpp"

// Shows over the finished hole how a match ended.
class SceneResult : public SceneBase {
 public:
  using ResultBoardType = UIResultBoard::ResultBoardType;
  using Packet = Ptr<PinewickRTNetClass::NtEndGame>;

  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::RESULT; }
  void OnLoad() override;
  void OnReady() override;
  void OnExit() override;

  // Both come before the state is entered. The results are sorted by rank, and the player gets his gold.
  void SetResult(const Packet& packet);
  void SetResultBoardType(ResultBoardType type);
  // Whoever comes nearest to the pin decides.
  void GotoNearPinMatching();

  static inline PerRuntime<Packet> lastEndGame;  // stays after the exit
  const Packet& EndGamePacket() const { return endGame; }

 private:
  using Results = std::vector<Maybe<PinewickRTNetClass::ZRGameResult>>;
  static void sort(Results& results);
  static void UpdateLocalData(const Results& results);

  Packet endGame;
  ResultBoardType mResultBoardType = ResultBoardType::HoleOutFail;
  bool moveNearPin = false;
};
