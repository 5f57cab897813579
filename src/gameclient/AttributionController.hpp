#pragma once

#include <cstdint>
#include <string>

#include "foundation/SingletonMono.hpp"

// Tells the attribution service of milestones and of purchases with real money.
class AttributionController : public SingletonMono<AttributionController> {
 public:
  // After each sign-in.
  void Init(std::int64_t uid);
  // Hears from now on what is bought.
  void SubscribeNetworkManager();

  // With what was known of the player before. The tour that opened, or 0.
  std::int32_t Tour_open(std::int32_t prevTrophyMax, std::int32_t curTrophyMax, const std::string& prevNickName,
                         const std::string& curNickName);
  void Tutorial_completion_01_half();
  void Tutorial_completion_02_all();
  void Firstgame_completion(bool isReward);

  void OnWake() override;

 private:
  Subscriptions _disposables;
  bool _isInit = false;
};
