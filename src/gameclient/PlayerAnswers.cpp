#include "engine/Scenes.hpp"
#include "engine/host/Host.hpp"
#include "foundation/ResultEnumExtention.hpp"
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

// What the player's state takes from answers, whoever asked for them.

using namespace PinewickGame;

// Answers of one kind that have no handler. `function` also hears those that refuse.
template <class Answer>
static Subscription on(std::function<void(const Answer&)> function) {
  return ClientNetworkManager::Instance().WhenReceiveRes.Subscribe([function](const Ptr<ProtocolRes>& answer) {
    if (const auto message = answer.As<Answer>()) function(*message);
  });
}

template <class Answer>
static Subscription onOk(std::function<void(const Answer&)> function) {
  return on<Answer>([function](const Answer& answer) {
    if (IsOk(answer.Result)) function(answer);
  });
}

void PersonalUserData::OnInstance() {
  ClientNetworkManager& network = ClientNetworkManager::Instance();
  const auto takeBags = [this](const auto& answer) { SetGolfBagSlotCount(answer.PlayerBagSlotCount); };
  const auto takeFrame = [this](const auto& answer) { onNewFrame(answer->RewardType, answer->RewardSubType); };

  _answers += network.WhenGoldChanged.Subscribe([this](std::int64_t gold) { Gold = gold; });
  _answers += network.WhenGemChanged.Subscribe([this](std::int32_t gems) { Gem = gems; });
  _answers += network.WhenReceiveTournamentPlayInfo.Subscribe([this](const auto& info) { tournamentPlayInfo = info; });
  _answers += network.WhenReceiveChoiceBallRes.Subscribe([this](const auto& answer) { ChoiceBall = answer->BallIdx; });
  _answers += onOk<ChangeCountryRes>([this](const auto& answer) { CountryCode = answer.Country; });
  _answers += onOk<GetItemTourStarChestRes>([this](const auto& answer) {
    UpdateTourStar(answer.TourId, answer.NextTourStar);
    UpdateChestKey(answer.TourStarChestKey);
  });
  _answers += onOk<TourStarDataRes>([this](const auto& answer) {
    for (const auto& [tour, star] : answer.TourStars.OrEmpty()) UpdateTourStar(tour, star);
    UpdateChestKey(answer.TourStarChestKey);
  });
  _answers += onOk<SaveModeOpenDisplayRes>([this](const auto& answer) { serverBitMaskFlag = answer.DisplayNo; });
  _answers += network.WhenReceiveMissionComboClearByCurrencyRes.Subscribe(takeFrame);
  _answers += network.WhenReceiveMissionComboRewardRes.Subscribe(takeFrame);
  _answers += on<TourStarChestKeyRefreshRes>([this](const auto& answer) { UpdateChestKey(answer.TourStarChestKey); });
  _answers += onOk<ChoiceGolfBagSlotRes>([this](const auto& answer) { SetSelectedBag(answer.GolfBagSlot); });
  _answers +=
      onOk<FreeRewardCountRes>([this](const auto& answer) { rewardCount = Ptr<FreeRewardCountRes>::Make(answer); });
  _answers += ClanId.Subscribe([this](std::int64_t clan) { onClan(clan); });
  _answers += network.WhenReceiveShopProductBuy.Subscribe([this](const auto& answer) {
    if (answer->ShopIdx != BagShopIndex || !answer->AdditionalInfo) return;
    onBagState(Decode<GetBagStateRes>(*answer->AdditionalInfo));
  });
  _answers += onOk<ApplyClanRes>(takeBags);
  _answers += on<InviteClanAnswerRes>(takeBags);
  _answers += on<ClanLeagueChangeRes>(takeBags);
  _answers += on<GetBagStateRes>([this](const auto& answer) { onBagState(answer); });
}

void PersonalUserData::onClan(std::int64_t clan) {
  const bool isNew = std::exchange(_lastClan, clan) == 0;
  if (clan == 0) return SetMyClanInfo({});
  const SCENE_TYPE scene = Host<GameHost>().Scene();
  if (scene == SCENE_TYPE::HOME || scene == SCENE_TYPE::GAME || scene == SCENE_TYPE::RESULT) {
    GetClanInfoReq request;
    request.ClanId = clan;
    ClientNetworkManager::Instance().RequestProtocolToGameServer(request, false);
  }
  // The clan may lend bags.
  if (isNew) ClientNetworkManager::Instance().RequestOnce(GetBagStateReq());
}

void PersonalUserData::onBagState(const GetBagStateRes& answer) {
  if (IsError(answer.Result) || answer.GolfBagSlot.OrEmpty().SlotCount == 0) return;
  GolfBag = answer.GolfBagItems;
  SetGolfBagSlot(answer.GolfBagSlot);
}

void PersonalUserData::onNewFrame(std::int32_t rewardType, std::int32_t frame) {
  if (rewardType != Number(REWARD_TYPE::ProfileFrame)) return;
  ProfileFramePrefIdx = ProfileFrameIdx;
  ProfileFrameIdx = frame;
}
