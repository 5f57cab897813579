/*
 * Switches the reminders and clan invitations on and off, one by one or all together. Each
 * reminder is stored as soon as its switch changes, while the clan choice waits in _mayClansInvite
 * until the board is closed with its button. After each change checkTotalToggle() compares the
 * total switch with the single ones.
 */
#include "screens/home/UiPushOptionBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Presentation.hpp"

COMPONENT(UiOptionSwitch)
COMPONENT(UiPushOptionBoard, "Home/PushPopup")

using PushType = UiPushOptionBoard::PushType;
using Flag = ServerBitMaskFlagType;

// A reminder counts as on until the player turns it off.
static bool isOn(PushType kind) { return PlayerPrefEx::GetPersonalInt(EnumName(kind), 1) == 1; }

std::array<ToggleSlider*, 4> UiPushOptionBoard::single() const {
  return {keyToggle->toggle.Get(), specialDealToggle->toggle.Get(), freeRewardToggle->toggle.Get(),
          clanInviteToggle->toggle.Get()};
}

void UiPushOptionBoard::OnStart() {
  // Has to come first, since areAllOn() below reads it.
  _mayClansInvite = TheUser().HasBitMaskFlag(Flag::ALLOWCLANINVITE);
  const auto bind = [this](ToggleSlider& toggle, PushType kind) {
    toggle.ViewOnOff(isOn(kind));
    toggle.SetCallBack([this, kind] { SetPush(kind, true); }, [this, kind] { SetPush(kind, false); });
  };
  bind(*keyToggle->toggle, PushType::KEY_MAX);
  bind(*specialDealToggle->toggle, PushType::SPECIAL_PRICEDEAL_RESET);
  bind(*freeRewardToggle->toggle, PushType::FREE_REWARD_RESET);
  const auto allowClans = [this](bool allowed) {
    _mayClansInvite = allowed;
    checkTotalToggle();
  };
  clanInviteToggle->toggle->ViewOnOff(_mayClansInvite);
  clanInviteToggle->toggle->SetCallBack([allowClans] { allowClans(true); }, [allowClans] { allowClans(false); });
  totalToggle->toggle->ViewOnOff(areAllOn());
  const auto setAll = [this](bool on) {
    // Relies on SetIsOn() running each switch's callback, which stores the choice. On the way to
    // all on, the total may show off until the last switch has followed.
    for (ToggleSlider* toggle : single()) toggle->SetIsOn(on);
  };
  totalToggle->toggle->SetCallBack([setAll] { setAll(true); }, [setAll] { setAll(false); });
  Listen(closeButton->Clicked, &UiPushOptionBoard::ClosePopup);
}

void UiPushOptionBoard::SetPush(PushType kind, bool active) {
  PlayerPrefEx::SetPersonalInt(EnumName(kind), active);
  // What is already scheduled must go too, or it would still appear.
  if (!active) NotificationManager::CancelUserNotification(kind);
  checkTotalToggle();
}

void UiPushOptionBoard::SetAllPush(bool active) {
  // Needs the kinds to be numbered without gaps from KEY_MAX up to COUNT, which is itself left
  // out. Clan invitations aren't among them.
  for (std::int32_t kind = Number(PushType::KEY_MAX); kind < Number(PushType::COUNT); ++kind) {
    SetPush(PushType(kind), active);
  }
}

// Whether this reminder is on, for the question whether all are. Reminders that the table doesn't count, or that the
// game never sends, pass as on.
static bool isOnOrUncounted(PushType kind) {
  constexpr std::int32_t uncounted = 2;
  const auto row = TheTables().LocalPushes.Find(Number(kind));
  return !row || !row->PushUseCheck || row->PushType == uncounted || isOn(kind);
}

bool UiPushOptionBoard::areAllOn() const {
  constexpr PushType kinds[] = {PushType::KEY_MAX, PushType::SPECIAL_PRICEDEAL_RESET, PushType::FREE_REWARD_RESET};
  return _mayClansInvite && std::ranges::all_of(kinds, isOnOrUncounted);
}

void UiPushOptionBoard::checkTotalToggle() {
  // Only the look may change here. If the total's callback ran, turning one reminder off would
  // turn off all the others.
  if (totalToggle->toggle->isOn() != areAllOn()) totalToggle->toggle->ViewOnOff(areAllOn());
}

void UiPushOptionBoard::ClosePopup() {
  SetActive(false);
  PersonalUserData& user = TheUser();
  // The clan choice reaches the user's flags only here.
  _mayClansInvite ? user.AddBitMaskFlag(Flag::ALLOWCLANINVITE) : user.RemoveBitMaskFlag(Flag::ALLOWCLANINVITE);
}
