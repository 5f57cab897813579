#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/Button.hpp"
#include "engine/ui/Label.hpp"
#include "protocol/common/Items.hpp"

// A bubble at the way home that tells what waits there: a full pin chest, a new tour.
class UiResultGoHomeButton : public Component {
 public:
  ENUM_MEMBER(AlarmType, std::int32_t, PinChestFullAlarm, TourOpenAlarm)
  // Stored for a player from the opening of a tour until he has seen it at home.
  static constexpr const char* TourOpenAlarmKey = "TourOpenAlarmKey";

  Ref<Button> bubbleObject;
  std::vector<Ref<SceneObject>> alarmObjects{2};  // by their type
  Ref<Label> pinChestAlarmText;
  FIELDS(bubbleObject, alarmObjects, pinChestAlarmText)

  // Shows the bubble once the server has told of the match. `prefTrophyMaxNum` is the most trophies before it.
  void CheckAlarm(bool reward, std::int32_t prefTrophyMaxNum);
  void OnClickPinAlarmButton();

  void OnWake() override;
  void OnFrame() override;

 private:
  void whenKnown(const char* source, bool isOk, const Maybe<PinewickCommon::PinChest>& pins, std::int32_t trophyMax);
  Routine tell();
  Routine tell(AlarmType alarm);

  bool _bReward = false;
  bool _isTold = false;  // whether there is something to tell: until the player takes the chest
  std::int32_t _trophyMaxBefore = 0;
  bool _receiveUserdata = false;
  bool _receivePinChest = false;  // the pin chest was opened meanwhile
  std::vector<AlarmType> _directionList;
};
