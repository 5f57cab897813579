#pragma once

#include "engine/ui/Button.hpp"
#include "engine/ui/InputField.hpp"

// Fills the map of the challenge mode with stages that nobody has played. The next answer of the game server ends it.
// An empty field stands for a usual value.
class ChallengeScrollViewTester : public Component {
 public:
  Ref<InputField> medalsOfStages;  // "332": three stages, the last one with a medal missing
  Ref<InputField> ticketCount, retryCount;
  Ref<InputField> retrySec;            // until the next free try; only meanwhile tickets or gems are asked for
  Ref<InputField> closedSec, openSec;  // until the season ends, and until the next one begins
  Ref<Button> showStages, answerPlayerInfo;
  FIELDS(medalsOfStages, ticketCount, retryCount, retrySec, closedSec, openSec, showStages, answerPlayerInfo)

  void ShowStages();
  // Answers as if the server had told of the player's tickets; nothing is sent.
  void SendChallengePlayerInfoReq();

  void OnWake() override;

 private:
  Subscription _answer;
};
