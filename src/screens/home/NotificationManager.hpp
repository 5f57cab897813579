#pragma once

#include <cstdint>
#include <string>

#include "engine/Enum.hpp"
#include "foundation/SingletonMono.hpp"

// Reminds the player of the game while he doesn't play: the keys are full again, a deal is new, it has been a while. He
// can switch off each kind of reminder.
class NotificationManager : public SingletonMono<NotificationManager> {
 public:
  // The number is the notice's id and its row in the table.
  ENUM_MEMBER(PushType, std::int32_t, KEY_MAX = 1, REQUEST_CONNECTION1, REQUEST_CONNECTION2, REQUEST_CONNECTION3,
              SPECIAL_PRICEDEAL_RESET, FREE_REWARD_RESET, COUNT)

  void Initialize();

  // Sets a reminder, in place of the last one of its kind.
  static void SetNotificationByType(PushType type, std::int32_t seconds);
  static void CancelUserNotification(PushType type);
  static void RegisterConnectionLocalPushes();
  static void RemoveLocalConnectionPush();
  static bool PushUseCheck(PushType type);  // whether the game sends this kind at all

  void OnPause(bool paused) override;

 private:
  static void schedule(PushType type, std::int32_t seconds);
  void onKeyCount(std::int32_t count);

  bool _isAppPauesed = false;
};
