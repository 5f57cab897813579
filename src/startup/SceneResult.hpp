#pragma once

#include "engine/PerRuntime.hpp"
#include "hud/UIResultBoard.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "startup/SceneBase.hpp"

// The state of the game that shows how a match ended.
class SceneResult : public SceneBase {
 public:
  using ResultBoardType = UIResultBoard::ResultBoardType;

  SCENE_TYPE GetSceneType() const override { return SCENE_TYPE::RESULT; }

  // Both come before the state is entered.
  void SetResult(const Ptr<PinewickRTNetClass::NtEndGame>& packet) { lastEndGame = packet; }
  void SetResultBoardType(ResultBoardType type) { mResultBoardType = type; }

  static inline PerRuntime<Ptr<PinewickRTNetClass::NtEndGame>> lastEndGame;
  ResultBoardType mResultBoardType = ResultBoardType::HoleOutFail;
};
