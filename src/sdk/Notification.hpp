#pragma once

#include <string>

#include "engine/Callback.hpp"
#include "engine/DateTime.hpp"
#include "engine/maths/Vector.hpp"
#include "sdk/LocalNotifications.hpp"

namespace Norvik {

// Reaches the player while he doesn't play: by notices of the device itself, and by messages from the server.
class Notification {
 public:
  using PermissionResult = Callback<bool>;
  using ScheduleResult = Callback<bool, std::string>;

  // --- Both give the notice's id: its own, or a random one when it has none.
  static std::int32_t SendNotification(LocalNotice notice, TimeSpan delay);
  static std::int32_t SendRepeatingNotification(LocalNotice notice, TimeSpan delay, TimeSpan every);
  static void CancelNotification(std::int32_t id);
  static void ClearNotifications();
  static void CreateChannel(const NoticeChannel& channel);
  static void SetAppIconBadgeCount(std::int32_t count);

  // Plans a notice. The id is a number written as a text; for any other text nothing is planned.
  static void ScheduleUserNotification(const std::string& id, const std::string& title, const std::string& body,
                                       std::int32_t badge, std::int32_t seconds, Color color,
                                       const ScheduleResult& callback);
  static void CancelUserNotification(const std::string& id);

  static void RequestPermissions(const PermissionResult& callback);
  // Tells the common server how this device can be reached, now and whenever that changes.
  static void RegisterPushNotificationDevice();
};

}  // namespace Norvik
