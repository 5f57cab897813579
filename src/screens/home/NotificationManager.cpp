/*
 * Sets local notifications and takes them back as the player's state changes. Initialize listens
 * to the key count and to server replies, while pausing and quitting set the reminders to come
 * back, which a return to the game removes. Whatever is set goes through schedule, which drops the
 * kinds that the table or the player has switched off. The number of a PushType is both its row
 * and its notification id, and its name is the key of the player's setting, so changing either
 * breaks the link to stored data.
 */
#include "screens/home/NotificationManager.hpp"

#include "engine/ComponentKind.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/Shop.hpp"
#include "protocol/game/UserData.hpp"
#include "screens/home/KeyTimerModel.hpp"
#include "screens/progress/PremiumPassModel.hpp"
#include "sdk/Notification.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Presentation.hpp"

COMPONENT(NotificationManager)

using Norvik::Notification;
using PushType = NotificationManager::PushType;
using enum NotificationManager::PushType;

namespace {

constexpr Color ReminderColor{1, 68 / 255.0f, 68 / 255.0f, 1};

// Null when the table isn't there or has no row for this type.
Ptr<const golf::TbLocalpush> rowOf(PushType type) {
  const auto rows = TheTables().LocalPushes();
  const auto* row = rows ? rows->Find(Number(type)) : nullptr;
  return row != nullptr ? *row : nullptr;
}

// Seconds until all keys are back, not just the next one. The factor shortens the wait with a
// pass. Without the balance table only the time to the next key is known, and that is returned.
std::int32_t allKeysTime(std::int32_t untilNextKey, float factor = 1) {
  const auto balance = TheTables().TbBalance();
  return balance ? BalanceEx::FullKeysSeconds(*balance, factor, untilNextKey) : untilNextKey;
}

bool hasNoKeys() { return TheUser().KeyCount == 0; }

}  // namespace

void NotificationManager::Initialize() {
  // Reminders set when the game was last paused or quit may still be waiting, and the player is
  // here now.
  RemoveLocalConnectionPush();
  Listen(Norvik::ThreadSafeDispatcher::WhenQuitting, [this] {
    // In a paused game OnPause has already set them.
    if (!_isAppPauesed) RegisterConnectionLocalPushes();
  });
  ClientNetworkManager& network = TheNetwork();
  Listen(TheUser().KeyCount, [this](std::int32_t count) { onKeyCount(count); });
  Listen(Replies<PinewickGame::TourStarChestKeyRefreshRes>(), [](const auto& reply) {
    // The reminder of full keys only runs while the player has none, as onKeyCount cancels it with
    // the first key.
    if (!reply.Message || !reply.Message->TourStarChestKey || !hasNoKeys()) return;
    schedule(KEY_MAX, allKeysTime(reply.Message->TourStarChestKey->NextRefreshRemainSec));
  });
  Listen(network.WhenReceivePremiumPassBuyRes, [](const auto& answer) {
    if (!hasNoKeys()) return;
    // Takes the factor of the pass just bought, by its shop index, and not the type stored with
    // the player.
    const float factor = KeyTimerModel::GetKeyTimerFactor(PremiumPassModel::PassOf(answer->ShopIdx));
    schedule(KEY_MAX, allKeysTime(answer->ChestKeyRemainTime, factor));
  });
  Listen(network.WhenReceiveShopSpecialDealResetRes, [](const auto& deal) {
    if (deal) SetNotificationByType(SPECIAL_PRICEDEAL_RESET, deal->ResetSec);
  });
  Listen(network.WhenReceiveShopProducts, [](const auto& answer) {
    if (answer->SpecialDeal) SetNotificationByType(SPECIAL_PRICEDEAL_RESET, answer->SpecialDeal->ResetSec);
  });
  Listen(Replies<PinewickGame::GetFreeBaseRewardRes>(), [](const auto& reply) {
    // Checked here although schedule refuses such times too: SetNotificationByType cancels first,
    // so a reply without a waiting time would remove the reminder that stands.
    if (!reply.IsOk() || reply.Message->RemainResetSec < 1 || !reply.Message->FreeRewardCount) return;
    if (reply.Message->FreeRewardCount->RewardType != PinewickCommon::FreeRewardType::BaseReward) return;
    SetNotificationByType(FREE_REWARD_RESET, reply.Message->RemainResetSec);
  });
}

void NotificationManager::OnPause(bool paused) {
  _isAppPauesed = paused;
  paused ? RegisterConnectionLocalPushes() : RemoveLocalConnectionPush();
}

void NotificationManager::onKeyCount(std::int32_t count) {
  if (count > 0) return CancelUserNotification(KEY_MAX);
  const PersonalUserData& player = TheUser();
  // Without the key data the time to the next key is unknown, so nothing is set.
  if (!player.ChestKey()) return;
  schedule(KEY_MAX, allKeysTime(player.ChestKey()->NextRefreshRemainSec,
                                KeyTimerModel::GetKeyTimerFactor(player.PremiumPassType)));
}

bool NotificationManager::PushUseCheck(PushType type) {
  const auto row = rowOf(type);
  return row && row->PushUseCheck;
}

void NotificationManager::schedule(PushType type, std::int32_t seconds) {
  // A kind the player has never touched counts as on, by the default of 1. PushUseCheck is false
  // for a missing row, which is why the row below is used without a check.
  if (seconds < 1 || !PushUseCheck(type) || PlayerPrefEx::GetPersonalInt(EnumName(type), 1) == 0) return;
  const auto row = rowOf(type);
  Notification::ScheduleUserNotification(std::to_string(Number(type)), GameText(row->PushTitle.OrEmpty()),
                                         GameText(row->PushDesc.OrEmpty()), -1, seconds, ReminderColor, {});
}

void NotificationManager::SetNotificationByType(PushType type, std::int32_t seconds) {
  CancelUserNotification(type);
  schedule(type, seconds);
}

void NotificationManager::CancelUserNotification(PushType type) {
  Notification::CancelUserNotification(std::to_string(Number(type)));
}

void NotificationManager::RegisterConnectionLocalPushes() {
  for (const PushType type : {REQUEST_CONNECTION1, REQUEST_CONNECTION2, REQUEST_CONNECTION3}) {
    // The table gives minutes and schedule takes seconds: 1440 becomes 86400.
    if (const auto row = rowOf(type)) schedule(type, row->SendDelayTime * 60);
  }
}

void NotificationManager::RemoveLocalConnectionPush() {
  for (const PushType type : {REQUEST_CONNECTION1, REQUEST_CONNECTION2, REQUEST_CONNECTION3}) {
    CancelUserNotification(type);
  }
}
