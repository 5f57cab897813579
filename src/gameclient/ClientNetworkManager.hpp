#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Ref.hpp"
#include "foundation/Singleton.hpp"
#include "gameclient/GameRequests.hpp"
#include "gameclient/ServerSignal.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/game/GameFwd.hpp"

namespace Pinewick {
class GolfClient;
struct ReqAndRes;
}  // namespace Pinewick
namespace PinewickCommon {
struct ChestItem;
struct GolfBagItem;
struct PinChest;
struct UserItem;
}  // namespace PinewickCommon
namespace PinewickGame {
enum class PlayState : std::int32_t;
enum class ProtocolId : std::int32_t;
}  // namespace PinewickGame
namespace golf {
class ISceneWebProcessor;
}

// A request to the game server that nothing more will come of. Without an answer the server was silent, its answer
// couldn't be read, or the request was dropped.
struct RequestEnd {
  Ptr<PinewickGame::Protocol> Request;
  Ptr<PinewickGame::ProtocolRes> Answer;
};

// The client's front to the game server: everybody asks through it. To hear what comes of a request, see Replies.hpp;
// what an answer changes for the whole client is in the AnswerHandler of its feature.
class ClientNetworkManager : public Singleton<ClientNetworkManager>, public GameRequests {
 public:
  using ProtocolId = PinewickGame::ProtocolId;
  using Inventory = Maybe<std::vector<Maybe<PinewickCommon::UserItem>>>;

  ClientNetworkManager();
  ~ClientNetworkManager() override;

  // --- The line
  // Opens a new one, with a handshake. The callback runs when the server has accepted it.
  void InitializeGameServer(Callback<> onReady);
  // Switches it on or off. What was on its way then is dropped.
  void Enable(bool enabled);
  void StopAlivePing();
  void SetPlayerStatus(PinewickGame::PlayState state);  // told to the server with every sign of life

  // --- Asking. The request is copied, so the sender can use it again at once. With the connecting mask the player
  // can't touch anything until it has ended. Without a line, or while it is switched off, the request is dropped.
  // With `isRetry` the player only wants what he has asked for before.
  void RequestProtocolToGameServer(const PinewickGame::Protocol& request, bool useConnectingMask = true,
                                   bool isRetry = false);
  // Does nothing while a request of the same kind is on its way.
  void RequestOnce(const PinewickGame::Protocol& request);
  ServerSignal<RequestEnd> WhenRequestEnded;
  ServerSignal<> WhenAsked;  // for something new
  // Tells the player of failures itself, until a scene does that.
  void ResetLoginWebProcess();
  void ClearLoginWebProcess();
  // Holds the connecting mask without a request.
  void MaskForcedOnOff(bool on);

  // --- What a scene hears of all requests: answers, requests that have used up their retries, and error codes. It may
  // register before there is a line.
  [[nodiscard]] Subscription RegisterWebClientProcessingEvent(
      std::function<void(const Ptr<Pinewick::ReqAndRes>&)> listener) const;
  [[nodiscard]] Subscription RegisterWebClientRetry(
      std::function<void(const Ptr<PinewickGame::Protocol>&)> listener) const;
  [[nodiscard]] Subscription RegisterWebClientErrorOccurred(std::function<void(const std::int32_t&)> listener) const;

  // --- Into a match (ClientNetworkBattle.cpp)
  // The mode that is being set up or played.
  PinewickCommon::ZRGameMode gameMode = PinewickCommon::ZRGameMode::NONE;
  PinewickCommon::ZRGameMode GameMode() const;  // a developer can play another

  // Asks for a match on a tour. False when nothing was asked: the player can't pay, and is told so, or another request
  // for a match is on its way.
  bool RequestBattleServerConnect(std::int32_t tour);
  void RequestBattleServerConnectForTrainingByAdvertisement(std::int32_t tour);
  void RequestBattleServerConnectForNearpinChallenge(std::int32_t tour, std::int32_t season, std::uint8_t day,
                                                     std::int32_t level, bool useBuyCount);
  void RequestBattleServerConnectToChallenge(std::int32_t stage);
  void RequestBattleServerReconnect();  // only into a match that still runs
  bool IsEnoughEntreeFee(std::int32_t tour) const;

  // The server has answered. When there is no match the player is told why, and the callback runs once he has read it.
  void MatchToGameServer(const PinewickGame::BattleConnectRes& answer, const PinewickGame::BattleConnectReq& request,
                         const Callback<>& whenItFails);
  void ReconnetToGameServer(const PinewickGame::BattleConnectRes& answer, const Callback<>& whenItFails);
  void ReconnetToGameServer();  // to where the last match was
  void TournamentMaintenanceCallBack();

  void MoveMatchingScene();
  void MoveHomeScene();
  // Leads to the place where gold is sold. Only from the home screen.
  void GotoShopAndGold();
  void GotoShopAndGem();

  // Tells that the player's data has come and that no match waits for him.
  void WhenUserDataLoadReceiveNormal(const Ptr<PinewickGame::UserDataLoadRes>& answer);

  // --- The fate of a request, by its protocol. It is about to go out with the connecting mask on; its answer is being
  // processed, with the exchange after it; it has used up its retries; the line was switched off.
  ServerSignal<ProtocolId> WhenPacketSend;
  ServerSignal<ProtocolId> WhenProcessingPacket;
  ServerSignal<Ptr<Pinewick::ReqAndRes>> WhenProcessPacketRAR;
  ServerSignal<ProtocolId> WhenRetryFailed;
  ServerSignal<> WhenDisable;

  // --- What the answers bring. Their handlers raise these.
  ServerSignal<Ptr<PinewickGame::ProtocolRes>> WhenReceiveRes;  // of a kind that has no handler
  ServerSignal<Ptr<PinewickGame::ShortUserDataLoadRes>> WhenShortUserData;
  ServerSignal<> WhenUserDataLoadComplete;
  ServerSignal<Ptr<PinewickGame::UserDataLoadRes>> WhenUpdateUserData;
  ServerSignal<> WhenLeagueRankDivisionReceived;
  ServerSignal<Ptr<PinewickGame::GetLeagueRankResultRes>> WhenLeagueRankResultReceived;
  ServerSignal<> WhenLeaguewhenLeagueRankClosedReceived;
  ServerSignal<Ptr<PinewickGame::BattleResultLoadRes>> WhenReceiveBattleResultLoadRes;
  ServerSignal<std::int64_t> WhenGoldChanged;
  ServerSignal<std::int32_t> WhenGemChanged;
  ServerSignal<Inventory> WhenInvenChanged;
  ServerSignal<Maybe<PinewickCommon::UserItem>> WhenClubUpdate;
  ServerSignal<Maybe<PinewickCommon::UserItem>> WhenClubUpgradeUpdate;
  ServerSignal<Ptr<PinewickGame::FittingClubRes>> WhenFittingClubRes;
  ServerSignal<Maybe<PinewickCommon::GolfBagItem>> WhenSetGolfBagClub;
  ServerSignal<Ptr<PinewickGame::UnlockTourChestRes>> WhenUnlockTourChest;
  ServerSignal<Maybe<PinewickCommon::ChestItem>> WhenGetItemFromChest;
  ServerSignal<Maybe<std::vector<Maybe<PinewickGame::TourChest>>>> WhenChestSlotChanged;
  ServerSignal<std::int16_t> WhenRecvUsedChestGrade;
  ServerSignal<Maybe<PinewickCommon::PinChest>> WhenGetItemPinChest;
  ServerSignal<Maybe<std::vector<Maybe<PinewickGame::FreeChest>>>> WhenGetItemFreeChest;
  ServerSignal<Ptr<PinewickGame::TournamentJoinRes>> WhenReceiveTournamentJoin;
  ServerSignal<> WhenReceiveTournamentJoiFail;
  ServerSignal<Ptr<PinewickGame::TournamentPlayInfoRes>> WhenReceiveTournamentPlayInfo;
  ServerSignal<Ptr<PinewickGame::ChallengePlayerInfoRes>> WhenReceiveChallengePlayerInfo;
  ServerSignal<Ptr<PinewickGame::ChallengeRewardRes>> WhenReceiveChallengeReward;
  ServerSignal<Ptr<PinewickGame::TournamentOtherPlayerInfoRes>, std::int64_t> WhenReceiveTournamentOtherPlayerInfo;
  ServerSignal<Ptr<PinewickGame::PlayerProfileRes>, std::int64_t> WhenReceiveProfileOtherPlayer;
  ServerSignal<Ptr<PinewickGame::AchievementInfoRes>> WhenReceiveAchievementInfo;
  ServerSignal<Ptr<PinewickGame::GetGlobalRankRes>> WhenGetGlobalRank;
  ServerSignal<Ptr<PinewickGame::AchievementRewardRes>> WhanReceiveAchievementReward;
  ServerSignal<Ptr<PinewickGame::GetItemTrophyChestRes>, Ptr<PinewickGame::GetItemTrophyChestReq>>
      WhanReceiveGetItemTrophyChestRes;
  ServerSignal<Ptr<PinewickGame::ShopProductsRes>> WhenReceiveShopProducts;
  ServerSignal<Ptr<PinewickGame::ShopProductBuyRes>> WhenReceiveShopProductBuy;
  ServerSignal<Ptr<PinewickGame::ShopProductBuyRes>> WhenReceiveShopProductBuyError;
  ServerSignal<Maybe<PinewickGame::ShopSpecialDealInfo>> WhenReceiveShopSpecialDealResetRes;
  ServerSignal<Ptr<PinewickGame::ShopSpecialDealBuyRes>> WhenReceiveShopSpecialDealBuyRes;
  ServerSignal<Ptr<PinewickGame::ShopTourDealBuyRes>> WhenReceiveShopTourDealBuyRes;
  ServerSignal<Ptr<PinewickGame::ShopBeginnerPackageBuyRes>> WhenReceiveShopBeginnerDealBuyRes;
  ServerSignal<Ptr<PinewickGame::MailListRes>> WhenReceiveMailListRes;
  ServerSignal<Ptr<PinewickGame::MailItemReceiveRes>, Ptr<PinewickGame::MailItemReceiveReq>, bool>
      WhenMailItemReceiveRes;
  ServerSignal<Ptr<PinewickGame::ChoiceBallRes>> WhenReceiveChoiceBallRes;
  ServerSignal<Ptr<PinewickGame::PremiumPassDataRes>> WhenReceivepremiumPassDataRes;
  ServerSignal<Ptr<PinewickGame::PremiumPassBuyRes>> WhenReceivePremiumPassBuyRes;
  ServerSignal<Ptr<PinewickGame::PremiumPassPointBuyRes>> WhenReceivePremiumPassPointBuyRes;
  ServerSignal<Ptr<PinewickGame::PremiumPassTierRewardItemRes>, Ptr<PinewickGame::PremiumPassTierRewardItemReq>>
      WhenPremiumPassTierRewardItemRes;
  ServerSignal<Ptr<PinewickGame::PremiumPassSeasonRes>> WhenReceivePremiumPassSeasonRes;
  ServerSignal<Ptr<PinewickGame::PremiumPassQuestRefreshRes>> WhenReceivePremiumPassQuestRefreshRes;
  ServerSignal<Ptr<PinewickGame::ChangeNickNameRes>> WhenReceiveChangeNickNameRes;
  ServerSignal<Ptr<PinewickGame::TournamentRewardRes>> WhenReceiveTournamentRewardRes;
  ServerSignal<Ptr<PinewickGame::ChangePhotoRes>> WhenReceiveChangePhotoRes;
  ServerSignal<Ptr<PinewickGame::MissionComboRewardRes>> WhenReceiveMissionComboRewardRes;
  ServerSignal<Ptr<PinewickGame::TournamentRankRewardRes>> WhenReceiveTournamentRankRewardRes;
  ServerSignal<Ptr<PinewickGame::GetRewardShopWeeklyPackageRes>> WhenReceiveGetRewardShopWeeklyPackageRes;
  ServerSignal<Ptr<PinewickGame::MissionComboClearByCurrencyRes>> WhenReceiveMissionComboClearByCurrencyRes;
  ServerSignal<Ptr<PinewickGame::LeagueUpdateGradeRes>> WhenReceiveLeagueUpdateGradeRes;
  ServerSignal<Ptr<PinewickGame::GemUseEventInfosRes>> WhenReceiveGemUseEventInfosRes;
  ServerSignal<Ptr<PinewickGame::GemUseEventRewardRes>> WhenReceiveGemUseEventRewardRes;
  ServerSignal<Ptr<PinewickGame::BuyClanItemRes>> WhenReceiveBuyClanItemRes;
  ServerSignal<Ptr<PinewickGame::GetClanItemRes>> WhenReceiveGetClanItemRes;

 private:
  void connect(const Callback<>& onReady);
  void OnProcessing(const Ptr<Pinewick::ReqAndRes>& exchange);
  void process(const Ptr<Pinewick::ReqAndRes>& exchange);
  void retryFailed(const Ptr<PinewickGame::Protocol>& request);
  void drop(const Ptr<PinewickGame::Protocol>& request);
  void release(PinewickGame::ProtocolId request);
  bool PrepareRequestBattleServerConnect(std::int32_t tour);
  bool requestMatch(std::int32_t tour, PinewickGame::BattleConnectReq request);
  bool MatchStart(const PinewickGame::BattleConnectRes& answer, const PinewickGame::BattleConnectReq& request);

  Ref<Pinewick::GolfClient> _golfClient;
  Ptr<golf::ISceneWebProcessor> _loginWebProcess;
  Subscriptions _line;
  ServerSignal<Ptr<Pinewick::ReqAndRes>> _answered;
  ServerSignal<Ptr<PinewickGame::Protocol>> _gaveUp;
  ServerSignal<std::int32_t> _failed;
  std::multiset<PinewickGame::ProtocolId> _onTheirWay;
  bool _isConnectingToBattleServer = false;
};

inline ClientNetworkManager& TheNetwork() { return ClientNetworkManager::Instance(); }
