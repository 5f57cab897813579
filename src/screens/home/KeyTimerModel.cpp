/*
 * Runs two countdowns, one to the next chest key and one to the next key for a video. Times from
 * the server enter through SetRemainTimeSec and startAdTimer. When the key countdown reaches zero,
 * whenKeyHasCome adds the key on the client and awaitKey goes on to the next one, without asking
 * the server. A bought pass sets a new time from its reply, while the end of a pass makes the
 * model request one.
 */
#include "screens/home/KeyTimerModel.hpp"

#include "engine/Stream.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/PremiumPassState.hpp"
#include "protocol/game/PremiumPass.hpp"
#include "protocol/game/UserData.hpp"
#include "screens/rewards/FreeRewards.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/BalanceEx.hpp"
#include "tables/lookups/PremiumPass.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/SceneParts.hpp"

SCENE_MODEL(KeyTimerModel)

using PinewickCommon::FreeRewardType;

static Ptr<const golf::tb_Balance> balance() { return TheTables().Balance(); }

KeyTimerModel::KeyTimerModel() {
  PersonalUserData& user = TheUser();
  _subscriptions += user.WhenChestKeyUpdated.Subscribe(
      [this, &user] { SetRemainTimeSec(user.ChestKey().OrEmpty().NextRefreshRemainSec, user.KeyCount); });
  _subscriptions += Replies<PinewickGame::FreeRewardCountRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) startAdTimer(FreeRewards::RemainSec(*reply.Message, FreeRewardType::KeyAdReward));
  });
  _subscriptions += Replies<PinewickGame::GetFreeBaseRewardRes>().Subscribe([this](const auto& reply) {
    if (FreeRewards::IsClaimOf(FreeRewardType::KeyAdReward, reply)) startAdTimer(reply.Message->RemainResetSec);
  });
  listenToPass();
}
KeyTimerModel::~KeyTimerModel() = default;

void KeyTimerModel::Dispose() {
  _subscriptions.Clear();
  _key.Stop();
  _video.Stop();
}

// Starts and ends the effect of a pass, which makes keys come faster. Once it has ended, only the server knows how long
// the next one takes.
void KeyTimerModel::listenToPass() {
  PersonalUserData& user = TheUser();
  _subscriptions += Replies<PinewickGame::PremiumPassBuyRes>().Subscribe([this](const auto& reply) {
    // A negative time leaves the running countdown alone, and 0 stops it.
    if (reply.IsOk() && reply.Message->ChestKeyRemainTime >= 0) SetRemainTimeSec(reply.Message->ChestKeyRemainTime, 0);
  });
  _subscriptions +=
      Stream(user.PremiumPassState).Pairs().Subscribe([this, &user](PremiumPassState before, PremiumPassState now) {
        // Neither a change away from Max nor one to Open counts as an end. The request goes out
        // only while a key is on its way and the player has a type of pass.
        const bool hasEnded = before != PremiumPassState::Max && now != PremiumPassState::Open;
        if (!hasEnded || RemainSec <= 0 || user.PremiumPassType == PinewickCommon::ePrimiumPassType::NONE) return;
        TheNetwork().RequestProtocolToGameServer(PinewickGame::TourStarChestKeyRefreshReq());
      });
}

void KeyTimerModel::SetRemainTimeSec(std::int32_t seconds, std::int32_t keyCount) {
  // A time from the server counts from now, and awaitKey adds the seconds to this moment.
  _keyComes = Time::Real();
  awaitKey(seconds, keyCount);
}

// Counts from when the last key came, or was heard of. That may be a while ago, when the game was paused.
void KeyTimerModel::awaitKey(std::int32_t seconds, std::int32_t keyCount) {
  const bool isComing = seconds > 0 && keyCount < balance()->TOUR_BOX_KEY_MAX;
  // Adds to the time at which the last key was due, not to the present. If a key was due at 1000
  // and the next takes 600 seconds, a game that resumes at 1250 waits 1600 - 1250 = 350 seconds,
  // so the pause isn't lost.
  _keyComes = _keyComes + TimeSpan::FromSeconds(seconds);
  _key.Stop();
  SetVisible(isComing);
  if (!isComing) return;
  _key.Start(_keyComes - Time::Real(), [this](int left) {
    RemainSec = left;
    if (left == 0) whenKeyHasCome();
  });
}

void KeyTimerModel::whenKeyHasCome() {
  PersonalUserData& user = TheUser();
  // Keeps the count from before the new key, so it has to be set before KeyCount rises.
  user.PrefKeyCount = user.KeyCount;
  user.KeyCount = user.KeyCount + 1;
  WhenTimerIsOver.Raise();
  // Passes the raised count, so the chain ends once the limit is reached. This runs within the
  // callback of _key, and awaitKey restarts that same countdown.
  awaitKey(BalanceEx::KeySeconds(*balance(), GetKeyTimerFactor(user.PremiumPassType)), user.KeyCount);
}

float KeyTimerModel::GetKeyTimerFactor(PinewickCommon::ePrimiumPassType pass) {
  const auto effects = TheTables().PremiumpassPassiveEffectEx();
  // Without the table of effects the factor is 1, the full waiting time.
  return effects ? effects->KeyTime(pass) : 1;
}

void KeyTimerModel::startAdTimer(std::int32_t seconds) {
  _video.Start(TimeSpan::FromSeconds(seconds), [this](int left) { RemainAdSec = left; });
}
