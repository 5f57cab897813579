/*
 * Ties types of server answers to what the client does with them, by static handler objects that
 * nothing else here refers to by name. The usual path is to stop at a refused answer, then to
 * bring the user's data up to date, and last to raise a signal on the network manager for the
 * screens. Some results are picked out before the general check because they need a text or a
 * treatment of their own.
 */
#include "battle/VedivNorvikNetwork.hpp"
#include "engine/Runtime.hpp"
#include "engine/Tasks.hpp"
#include "foundation/ResultEnumExtention.hpp"
#include "gameclient/AnswerSteps.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "protocol/game/Clans.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Friends.hpp"
#include "protocol/game/Mail.hpp"
#include "protocol/game/Profile.hpp"
#include "screens/social/CommuicationPacketHandler.hpp"

using namespace PinewickGame;

// --- Friends

// Connects to the server that tells of friends and clan mates. It may not be up yet; then this asks again.
static const AnswerHandler<GetCommunityServerInfoRes> communityServer([](const auto& answer, const auto&) {
  const Ref<VedivNorvikNetwork>& community = VedivNorvikNetwork::Instance();
  if (!community) return;
  // The callback asks for the server's address again after two seconds. Its subscription is static
  // because the wait has to outlast the callback itself; a new wait takes the place of the one
  // before.
  const bool isThere = community->connect(Number(answer->Result), answer->Address.OrEmpty(), answer->Port, [] {
    static Subscription askAgain;
    askAgain = After(2, &ClientNetworkManager::SendGetCommunityServer);
  });
  if (!isThere) return;
  // Messages are passed on to the packet handler, which is set just when connect has reported
  // success.
  community->SetExternalPacketHandler(
      [](const auto& messages) { CommuicationPacketHandler::Instance().OnPacketRecieved(messages); });
});

static const AnswerHandler<RewardCongratulationRes> congratulation([](const auto& answer, const auto&) {
  // TotalGold is the new balance, so it replaces the old one and isn't added. A failed answer
  // changes nothing and tells nobody.
  if (IsOk(answer->Result)) TheUser().Gold = answer->TotalGold;
});

// --- Profiles

static const AnswerHandler<PlayerProfileRes> profile([](const auto& answer, const auto& request) {
  // The signal names the player by the id in the request. Without a request of this type there is
  // no id to pass on, and the answer is dropped.
  const auto asked = request.template As<PlayerProfileReq>();
  if (AnswerSteps::IsRefused(*answer) || !asked) return;
  TheNetwork().WhenReceiveProfileOtherPlayer.Raise(answer, asked->Suid);
});

static const AnswerHandler<ChangeNickNameRes> nickName([](const auto& answer, const auto&) {
  // The two errors about the name come ahead of the general check, so that the player reads what
  // is wrong with his choice.
  if (answer->Result == Result::ErrorInvalidNickName) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "OPTION_NICKNAME_ERROR_FALSE_TEXT");
  }
  if (answer->Result == Result::ErrorDuplicatedNickName) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "OPTION_NICKNAME_ALREADY_USING_DESC");
  }
  if (AnswerSteps::IsRefused(*answer)) return;
  // Name and gems are stored before the signal, so that a listener who reads the user finds the
  // new values.
  TheUser().UpdateNickName(answer->NickName.OrEmpty());
  TheUser().Gem = answer->Gem;
  TheNetwork().WhenReceiveChangeNickNameRes.Raise(answer);
});

static const AnswerHandler<ChangePhotoRes> photo([](const auto& answer, const auto&) {
  if (AnswerSteps::IsRefused(*answer)) return;
  TheUser().ProfileUrl = answer->PhotoUrl;
  TheNetwork().WhenReceiveChangePhotoRes.Raise(answer);
});

// --- Mail

static const PlainAnswer<MailListRes> mails(&ClientNetworkManager::WhenReceiveMailListRes);

// Takes what a mail brings. A mail that is gone is told as well, so that it leaves the list.
static const AnswerHandler<MailItemReceiveRes> mailItem([](const auto& answer, const auto& request) {
  // A missing mail passes this check although its result isn't a success. Listeners then get false
  // as the last argument of the signal and can tell it from a mail that was really taken.
  if (answer->Result != Result::MailNotExist && AnswerSteps::IsRefused(*answer)) return;
  for (const auto& item : answer->Items.OrEmpty()) AnswerSteps::TakeTickets(item);
  TheNetwork().WhenMailItemReceiveRes.Raise(answer, request.template As<MailItemReceiveReq>(), IsOk(answer->Result));
  // Tickets are booked before the signal, the inventory after it. A listener shouldn't count on
  // the inventory being up to date yet.
  AnswerSteps::TakeInventory(answer->Inventory);
});

// --- Badges of the clan

static const PlainAnswer<GetClanItemRes> clanItems(&ClientNetworkManager::WhenReceiveGetClanItemRes);

static const AnswerHandler<BuyClanItemRes> clanItemBuy([](const auto& answer, const auto&) {
  // A member without the right to buy gets a text of his own; other refusals are left to
  // IsRefused.
  if (answer->Result == Result::NotEnoughAuthority) {
    return NetworkPopups::Tell("ERROR", "CLAN_ERROR_MESSAGE_NOTENOUGHAUTHORITY");
  }
  if (!AnswerSteps::IsRefused(*answer)) TheNetwork().WhenReceiveBuyClanItemRes.Raise(answer);
});
