#include "screens/home/UiJackpotNoti.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/LocalPlayer.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "screens/home/SceneHome.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(UiJackpotNoti)

void UiJackpotNoti::OnStart() { Listen(MessageAlarmManager::Instance().WhenNewAllMessage, &UiJackpotNoti::show); }

void UiJackpotNoti::show(const MessageAlarmManager::Message& message) {
  // Each message has to be completed, or the ones after it would wait for ever.
  MessageAlarmManager::Instance().CompleteMessage(5);
  const auto jackpot = message.As<PinewickCommon::GolfTourRouletteJackpotMessage>();
  if (!jackpot || !SceneHome::isHome) return;
  const PinewickCommon::UserSocialDetail& winner = jackpot->UserSocialDetail.OrEmpty();
  if (LocalPlayer::Instance().Is(winner.Suid)) return;
  jackpotUser->SetUserSocialDetail(winner);
  jackpotAmount->SetText(FormatText("{0:n0}", jackpot->JackpotGem));
  jackpotTourno->SetText(FormatText("TOUR {0}", jackpot->Tour));
  jackpotUserId->SetText(Verbatim(winner.Nickname.OrEmpty()));
  _next = EveryFrame([this] { appear(); });
  appear();
}

void UiJackpotNoti::appear() {
  if (Layout::IsPopupOpen() || !_turn.Take()) return;
  jackpotNoti->Restart();
  _next = After(jackpotNoti->Seconds * float(jackpotNoti->Loops), [this] { _turn.Leave(); });
}
