#pragma once

#include "hud/UIResultBoard.hpp"
#include "protocol/battle/ResultPackets.hpp"
#include "ui/SceneBases.hpp"

// The root of the result scene. Its camera goes round the hole.
class UIResultSceneBase : public UISceneBase {
 public:
  void OpenResultWindow(const Ptr<PinewickRTNetClass::NtEndGame>&, UIResultBoard::ResultBoardType, Vector3, bool) {}
};
