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
  _next = EveryFrame([this] { leave(); });
}

// When its show is over, or earlier with a player who goes on: it would lie over the modes, and take their taps.
void UiJackpotNoti::leave() {
  constexpr float shrinking = 0.2f;
  Tween show = jackpotNoti->Running();
  if (show && _turn.CanStay()) return;
  if (show) ScaleTo(jackpotNoti->Object(), {0, 0, 1}, shrinking);
  show.Kill();
  _turn.Leave();
  _next = {};
}
