#pragma once

#include "engine/Fields.hpp"
#include "engine/shows/TweenAnimation.hpp"
#include "engine/ui/Label.hpp"
#include "gameclient/MessageAlarmManager.hpp"
#include "ui/NewsPlace.hpp"

class UiGolfUserProfile;

// Tells on the home screen who has won the jackpot of a tour's roulette. Until the player is on its first page the news
// waits: elsewhere it would lie over what he reads.
class UiJackpotNoti : public Component {
 public:
  Ref<TweenAnimation> jackpotNoti;
  Ref<UiGolfUserProfile> jackpotUser;
  Ref<Label> jackpotAmount, jackpotTourno, jackpotUserId;
  FIELDS(jackpotNoti, jackpotUser, jackpotAmount, jackpotTourno, jackpotUserId)

  void OnStart() override;

 private:
  void show(const MessageAlarmManager::Message& message);
  void appear();
  void leave();

  NewsPlace _turn;
  Subscription _next;
};
