/*
 * Takes what the server answers and writes it into the one player state, by two ways. The static
 * handlers write straight into TheUser(), while OnInstance subscribes the player object to the
 * network's signals and to its own ClanId. A GetBagStateRes uses both: its handler only raises
 * WhenReceiveRes, whose listener in OnInstance passes it to onBagState. A new clan starts the same
 * round, since onClan asks for the bags.
 */
#include "engine/Scenes.hpp"
#include "engine/host/Host.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/AnswerHandler.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/GameHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/Reward.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Chests.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/FreeRewards.hpp"
#include "protocol/game/Missions.hpp"
#include "protocol/game/Profile.hpp"
#include "protocol/game/ShopPurchase.hpp"
#include "protocol/game/UserData.hpp"
#include "serialization/Codec.hpp"

// Brings the player's state up to date with answers, whoever asked for them.

using namespace PinewickGame;

static const AnswerHandler<ChangeCountryRes> country([](const auto& answer, const auto&) {
  if (IsOk(answer->Result)) TheUser().CountryCode = answer->Country;
});

static const AnswerHandler<TourStarDataRes> tourStars([](const auto& answer, const auto&) {
  if (!IsOk(answer->Result)) return;
  // A missing list counts as empty, so the key record below is taken even when no tour has news.
  for (const auto& [tour, star] : answer->TourStars.OrEmpty()) TheUser().UpdateTourStar(tour, star);
  TheUser().UpdateChestKey(answer->TourStarChestKey);
});

static const AnswerHandler<TourStarChestKeyRefreshRes> chestKey([](const auto& answer, const auto&) {
  TheUser().UpdateChestKey(answer->TourStarChestKey);
});

static const AnswerHandler<SaveModeOpenDisplayRes> flags([](const auto& answer, const auto&) {
  // The answer replaces the whole mask and isn't merged into it: with 5 held and 4 answered, 4 is
  // left.
  if (IsOk(answer->Result)) TheUser().serverBitMaskFlag = answer->DisplayNo;
});

static const AnswerHandler<FreeRewardCountRes> freeRewards([](const auto& answer, const auto&) {
  if (IsOk(answer->Result)) TheUser().rewardCount = answer;
});

static const AnswerHandler<ChoiceGolfBagSlotRes> bagInUse([](const auto& answer, const auto&) {
  if (IsOk(answer->Result)) TheUser().SetSelectedBag(answer->GolfBagSlot);
});

static const AnswerHandler<GetBagStateRes> bags([](const auto& answer, const auto&) {
  TheNetwork().WhenReceiveRes.Raise(answer);
});

// A clan lends bags.
static const AnswerHandler<ApplyClanRes> clanApplication([](const auto& answer, const auto&) {
  if (IsOk(answer->Result)) TheUser().SetGolfBagSlotCount(answer->PlayerBagSlotCount);
});
static const AnswerHandler<InviteClanAnswerRes> clanInvitation([](const auto& answer, const auto&) {
  TheUser().SetGolfBagSlotCount(answer->PlayerBagSlotCount);
});
static const AnswerHandler<ClanLeagueChangeRes> clanLeague([](const auto& answer, const auto&) {
  TheUser().SetGolfBagSlotCount(answer->PlayerBagSlotCount);
});

void PersonalUserData::OnInstance() {
  ClientNetworkManager& network = TheNetwork();
  const auto takeFrame = [this](const auto& answer) { onNewFrame(answer->RewardType, answer->RewardSubType); };

  // These handlers capture this, so their subscriptions are kept in a member. Gold and gems arrive
  // as new totals and replace the old ones, whereas UpdateGold adds a change.
  _answers += network.WhenGoldChanged.Subscribe([this](std::int64_t gold) { Gold = gold; });
  _answers += network.WhenGemChanged.Subscribe([this](std::int32_t gems) { Gem = gems; });
  _answers += network.WhenReceiveTournamentPlayInfo.Subscribe([this](const auto& info) { tournamentPlayInfo = info; });
  _answers += network.WhenReceiveChoiceBallRes.Subscribe([this](const auto& answer) { ChoiceBall = answer->BallIdx; });
  _answers += network.WhenReceiveMissionComboClearByCurrencyRes.Subscribe(takeFrame);
  _answers += network.WhenReceiveMissionComboRewardRes.Subscribe(takeFrame);
  _answers += network.WhenReceiveRes.Subscribe([this](const auto& answer) {
    // Answers of several kinds come through this one signal. As gives nothing for a kind that
    // doesn't match, so at most one of the two parts does its work.
    if (const auto state = answer.template As<GetBagStateRes>()) onBagState(*state);
    const auto chest = answer.template As<GetItemTourStarChestRes>();
    if (!chest || !IsOk(chest->Result)) return;
    UpdateTourStar(chest->TourId, chest->NextTourStar);
    UpdateChestKey(chest->TourStarChestKey);
  });
  _answers += network.WhenReceiveShopProductBuy.Subscribe([this](const auto& answer) {
    // Only the purchase of a bag carries a bag state in AdditionalInfo. For another item the text
    // must not be decoded as one.
    if (answer->ShopIdx != BagShopIndex || !answer->AdditionalInfo) return;
    onBagState(Decode<GetBagStateRes>(*answer->AdditionalInfo));
  });
  _answers += ClanId.Subscribe([this](std::int64_t clan) { onClan(clan); });
}

void PersonalUserData::onClan(std::int64_t clan) {
  // The old value is swapped out before the return below, so leaving also counts: 0 to 7 is new, 7
  // to 9 is not, and 7 to 0 to 9 is new again.
  const bool isNew = std::exchange(_lastClan, clan) == 0;
  if (clan == 0) return SetMyClanInfo({});
  const SCENE_TYPE scene = Host<GameHost>().Scene();
  if (scene == SCENE_TYPE::HOME || scene == SCENE_TYPE::GAME || scene == SCENE_TYPE::RESULT) {
    GetClanInfoReq request;
    request.ClanId = clan;
    TheNetwork().RequestProtocolToGameServer(request);
  }
  // The clan may lend bags.
  if (isNew) TheNetwork().RequestOnce(GetBagStateReq());
}

void PersonalUserData::onBagState(const GetBagStateRes& answer) {
  // A missing slot record counts as 0 slots. An error or such an answer leaves the bags as they
  // are, so clubs and slots change together or not at all.
  if (IsError(answer.Result) || answer.GolfBagSlot.OrEmpty().SlotCount == 0) return;
  GolfBag = answer.GolfBagItems;
  SetGolfBagSlot(answer.GolfBagSlot);
}

void PersonalUserData::onNewFrame(std::int32_t rewardType, std::int32_t frame) {
  if (rewardType != Number(REWARD_TYPE::ProfileFrame)) return;
  // The old frame has to be kept before the next line overwrites it: going from 4 to 9 leaves 4
  // here.
  ProfileFramePrefIdx = ProfileFrameIdx;
  ProfileFrameIdx = frame;
}
