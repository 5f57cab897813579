#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Enum.hpp"

// A button of a notice. The system calls the method on the scene object when it is pressed.
struct NoticeAction {
  std::string Identifier;
  std::string Title;
  std::string Icon;
  bool Foreground = true;
  std::string TargetObject;
  std::string HandlerMethod;
};

struct LocalNotice {
  std::int32_t Id = 0;
  std::int64_t DelayMs = 0;
  std::int64_t RepeatMs = 0;  // 0 for a notice that comes once
  std::string Title;
  std::string Message;
  std::int32_t Badge = 0;
  bool Sound = true;
  std::string SoundName;
  bool Vibrate = true;
  bool Lights = true;
  std::string BigIcon;
  std::string SmallIcon = "notify_icon_small";
  std::int32_t Color = 0;  // 0xRRGGBB
  std::string Channel = "default";
  std::vector<NoticeAction> Actions;
};

struct NoticeChannel {
  ENUM_MEMBER(Importance, std::int32_t, None, Min, Low, Default, High, Max)

  std::string Identifier;
  std::string Name;
  std::string Description;
  Importance Weight = Importance::Default;
  std::string SoundName;
  bool Lights = true;
  std::int32_t LightColor = 0;  // 0xRRGGBB
  bool Vibrate = true;
  std::vector<std::int64_t> VibrationPattern;
};

// Notices that the system shows at their time, also while the game doesn't run. This base class shows none.
class LocalNotifications {
 public:
  virtual ~LocalNotifications() = default;

  virtual void Set(const LocalNotice&) {}
  virtual void CancelPending(std::int32_t) {}
  virtual void ClearShowing() {}
  virtual void Create(const NoticeChannel&) {}
  virtual void SetIconBadgeCount(std::int32_t) {}
};
