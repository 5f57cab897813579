/*
 * Schedules local notices and connects the device to push messages. The sending methods convert
 * times to milliseconds and meet in one helper that settles the id, while the text-id variants
 * parse the id and then use the plain ones. Permission answers and push registration are passed
 * through the ThreadSafeDispatcher.
 */
#include "sdk/Notification.hpp"

#include <cmath>

#include "engine/Guard.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/ParseText.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "sdk/Attribution.hpp"
#include "sdk/PushMessaging.hpp"
#include "sdk/RuntimePermissions.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "sdk/WebClient.hpp"

namespace Norvik {
namespace {

constexpr const char* PostNotifications = "android.permission.POST_NOTIFICATIONS";
// From this Android API level on, the player has to allow notices at runtime; below it
// RequestPermissions answers Granted without asking.
constexpr std::int32_t FirstLevelThatAsks = 33;

// Only whole seconds count, as in the platform's service.
std::int64_t toMilliseconds(TimeSpan span) { return span.Ticks / TimeSpan::TicksPerSecond * 1000; }

// Red ends up in the highest of three bytes: shares of 1, 0.5 and 0 give 255, 128 and 0, so
// 0xFF8000. The shares have to lie between 0 and 1, or they spill into a neighbouring byte.
std::int32_t toRgb(Color color) {
  const auto part = [](float share) { return std::int32_t(std::lround(share * 255)); };
  return part(color.r) << 16 | part(color.g) << 8 | part(color.b);
}

std::int32_t send(LocalNotice& notice) {
  // An id of 0 counts as none. The id is settled before Set, so the caller gets the one under
  // which the notice was handed over and can cancel it.
  if (notice.Id == 0) notice.Id = ThreadSafeRandom::Next();
  Host<LocalNotifications>().Set(notice);
  return notice.Id;
}

void registerToken(const std::string& token) {
  Host<Attribution>().SetPushToken(token);
  if (const auto client = WebClient::GetInstance()) client->RequestFcmRegister(token);
}

}  // namespace

std::int32_t Notification::SendNotification(LocalNotice notice, TimeSpan delay) {
  notice.DelayMs = toMilliseconds(delay);
  return send(notice);
}

std::int32_t Notification::SendRepeatingNotification(LocalNotice notice, TimeSpan delay, TimeSpan every) {
  notice.DelayMs = toMilliseconds(delay);
  // Cut to whole seconds: 1.9 seconds give 1000, and less than one second gives 0, which stands
  // for a notice that comes once.
  notice.RepeatMs = toMilliseconds(every);
  return send(notice);
}

void Notification::CancelNotification(std::int32_t id) { Host<LocalNotifications>().CancelPending(id); }
void Notification::ClearNotifications() { Host<LocalNotifications>().ClearShowing(); }
void Notification::CreateChannel(const NoticeChannel& channel) { Host<LocalNotifications>().Create(channel); }
void Notification::SetAppIconBadgeCount(std::int32_t count) { Host<LocalNotifications>().SetIconBadgeCount(count); }

void Notification::ScheduleUserNotification(const std::string& id, const std::string& title, const std::string& body,
                                            std::int32_t badge, std::int32_t seconds, Color color,
                                            const ScheduleResult& callback) {
  // A text that isn't a number skips the guarded part, and the callback then gets false together
  // with the id as it was given.
  const auto number = TryParseNumber<std::int32_t>(id);
  const bool isScheduled =
      number && Guarded("notification", [&] {
        LocalNotice notice{.Id = *number, .Title = title, .Message = body, .Badge = badge, .Color = toRgb(color)};
        SendNotification(notice, TimeSpan{seconds * TimeSpan::TicksPerSecond});
      });
  callback(isScheduled, id);
}

void Notification::CancelUserNotification(const std::string& id) {
  if (const auto number = TryParseNumber<std::int32_t>(id)) CancelNotification(*number);
}

void Notification::RequestPermissions(const PermissionResult& callback) {
  // Both ways out of this method use this function, so the callback runs through the dispatcher
  // even when nobody is asked. Denied and DeniedForGood both become false.
  const auto answer = [callback](PermissionAnswer given) {
    ThreadSafeDispatcher::Instance()->Invoke([=] { callback(given == PermissionAnswer::Granted); });
  };
  RuntimePermissions& permissions = Host<RuntimePermissions>();
  if (Host<DeviceFacts>().SdkLevel < FirstLevelThatAsks || permissions.IsGranted(PostNotifications)) {
    return answer(PermissionAnswer::Granted);
  }
  permissions.Request(PostNotifications, answer);
}

void Notification::RegisterPushNotificationDevice() {
  ThreadSafeDispatcher::Instance()->Invoke([] {
    PushMessaging& service = Host<PushMessaging>();
    if (!service.IsAvailable()) return Log::Info("push messages aren't available");
    ThreadSafeDispatcher& dispatcher = *ThreadSafeDispatcher::Instance();
    // Subscribes before asking for the token, so that an address which arrives in the meantime
    // isn't missed.
    dispatcher.Own(service.TokenReceived.Subscribe(registerToken));
    dispatcher.GetFCMToken();
  });
}

}  // namespace Norvik
