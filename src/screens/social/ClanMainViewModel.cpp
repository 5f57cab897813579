/*
 * Keeps the record of the player's clan and turns the server's answers into user data, signals and
 * popups. Small senders make the requests, and the answers come back through the subscriptions
 * made in listen(). Answers that carry the player's clan are brought into the form of a
 * GetClanInfoRes and pass through takeInfo, which checks them and raises WhenClanInfoChanged. The
 * player's clan number is shared with the pages: a change of it swaps them and drops the record of
 * any other clan. After joining or founding a clan, the new record must therefore be stored before
 * the number is set.
 */
#include "screens/social/ClanMainViewModel.hpp"

#include <algorithm>
#include <map>

#include "engine/text/Text.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Connection.hpp"
#include "protocol/game/Result.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "ui/AskToLose.hpp"
#include "ui/PopupManager.hpp"
#include "ui/SceneControler.hpp"
#include "ui/SceneParts.hpp"
#include "ui/UiUtils.hpp"

HOME_MODEL(ClanMainViewModel)

using namespace PinewickGame;

static void ask(const Protocol& request) { TheNetwork().RequestProtocolToGameServer(request); }

ClanMainViewModel::ClanMainViewModel() {
  // The subscriptions come first, so that the reply to the request below finds a listener.
  listen();
  if (TheUser().ClanId != 0) SendGetClanInfoReq(TheUser().ClanId);
}
ClanMainViewModel::~ClanMainViewModel() = default;

// --- What is asked

void ClanMainViewModel::SendGetClanInfoReq(std::int64_t clan) {
  const auto& scenes = SceneControler::Instance();
  // Without a scene controller the scene counts as HOME, so the request still goes out. In scenes
  // other than these three it is dropped without notice.
  const SCENE_TYPE scene = scenes ? scenes->curScene() : SCENE_TYPE::HOME;
  const bool isSeen = scene == SCENE_TYPE::HOME || scene == SCENE_TYPE::GAME || scene == SCENE_TYPE::RESULT;
  if (clan == 0 || !isSeen) return;
  GetClanInfoReq request;
  request.ClanId = clan;
  ask(request);
}

void ClanMainViewModel::SendLeaveClanReq() {
  if (TheUser().ClanId == 0) return;
  LeaveClanReq request;
  request.ClanId = TheUser().ClanId;
  ask(request);
}

void ClanMainViewModel::AskToLeave(Callback<> left) const {
  // The question names the points of the player, or 0 while he isn't found in a record. Once he
  // agrees, the callback runs before the request is sent, so it doesn't mean that the server has
  // let him go.
  AskToLose(GameText("CLAN_MAIL_BOX_POPUP_TITLE"), FormatText(GameText("CLAN_LEAVE_QUESTION"), Me() ? Me()->Point : 0),
            [left] {
              left();
              SendLeaveClanReq();
            });
}

void ClanMainViewModel::SendKickReq(std::int64_t player) {
  KickClanMemberReq request;
  request.TargetPlayerId = player;
  request.ClanId = TheUser().ClanId;
  ask(request);
}

void ClanMainViewModel::SendRequireClanJoinAccpetReq(std::int64_t player, bool isAccept) {
  ClanRequireJoinAcceptReq request;
  request.TargetPlayerId = player;
  request.ClanId = TheUser().ClanId;
  request.Accept = isAccept;
  ask(request);
}

void ClanMainViewModel::SendGradeReq(const Member& member, int change) {
  ChangeClanMemberGradeReq request;
  request.TargetPlayerId = member.Social.OrEmpty().Suid;
  // The change is relative: grade 2 with a change of -1 asks for grade 1. The caller has to keep
  // the sum among the existing grades.
  request.Grade = PinewickCommon::eClanMemberGrade(member.Grade + change);
  request.ClanId = TheUser().ClanId;
  ask(request);
}

void ClanMainViewModel::SendApplyReq(std::int64_t clan) {
  if (TheUser().ClanId != 0) return;
  ApplyClanReq request;
  request.ClanId = clan;
  ask(request);
}

void ClanMainViewModel::OnClanCreateButtonClicked(const PinewickCommon::CreateClanParameter& parameter) const {
  // Here the player is told why nothing is sent, whereas SendApplyReq returns silently.
  if (TheUser().ClanId != 0) {
    return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_MAIL_BOX_JOIN_ERROR_OTHER_CLAN_JOIN");
  }
  CreateClanReq request;
  request.Parameter = parameter;
  ask(request);
}

// --- What comes back

void ClanMainViewModel::listen() {
  // Subscribes a handler that gets successful answers only. A refusal goes to MakeErrorPopup, and
  // a reply without a message is dropped. The type of the answer can't be deduced from the
  // handler, hence the explicit calls of operator() below.
  const auto on = [this]<class Answer>(auto handler) {
    _subscriptions += Replies<Answer>().Subscribe([handler](const auto& reply) {
      if (!reply.Message) return;
      reply.IsOk() ? handler(*reply.Message) : MakeErrorPopup(*reply.Result);
    });
  };
  // A failed answer of this kind is passed over without a popup.
  _subscriptions += Replies<AliveRes>().Subscribe([this](const auto& reply) {
    if (reply.IsOk()) takeAlive(*reply.Message);
  });
  _subscriptions += Replies<GetClanInfoRes>().Subscribe([this](const auto& reply) { takeInfo(reply.Message); });
  // Forgets the old clan when the player is in another one.
  _subscriptions += TheUser().ClanId.SubscribeToChanges([this](std::int64_t clan) {
    // A record that already belongs to the new number is kept, which takeCreated and takeApplied
    // rely on. After leaving, the number is 0 and the old record goes.
    if (!_clan || _clan->Clan.OrEmpty().ClanId == clan) return;
    _clan.Reset();
    WhenClanInfoChanged.Raise();
  });
  on.operator()<LeaveClanRes>([this](const auto&) {
    // Marks that the player went by himself, so that takeAlive doesn't take it for a kick.
    _leavedClan = true;
    TheUser().ClanId = 0;
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Home);
  });
  on.operator()<ChangeClanMemberGradeRes>([this](const auto& answer) { update(answer); });
  on.operator()<KickClanMemberRes>([this](const auto& answer) { update(answer); });
  on.operator()<ChangeClanOptionRes>([this](const auto& answer) { update(answer); });
  _subscriptions += Replies<CreateClanRes>().Subscribe([this](const auto& reply) {
    if (!reply.Message) return;
    if (reply.IsOk()) return takeCreated(*reply.Message);
    // A lack of gems is the one refusal that comes with a way out: the player is asked whether to
    // go to the shop.
    if (*reply.Result != Result::LackGem) return MakeErrorPopup(*reply.Result);
    PopupManager::Instance()->ShowYesNoPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"), GameText("NOT_ENOUGH_GEM_DESC"), {},
                                             [] { TheNetwork().GotoShopAndGem(); });
  });
  // Refusals are passed on here and in the next subscription too, because both handlers judge the
  // result in the answer themselves.
  _subscriptions += Replies<ApplyClanRes>().Subscribe([this](const auto& reply) {
    if (reply.Message) takeApplied(*reply.Message);
  });
  _subscriptions += Replies<ClanRequireJoinAcceptRes>().Subscribe([this](const auto& reply) {
    if (reply.Message) takeAccepted(*reply.Message);
  });
}

// Compares the server's clan number with the known one. If the known number is 7 and the answer
// says 0, the player was put out, unless he has left by himself. If it says 9, the members online
// are replaced, and setting the number drops the record of clan 7.
void ClanMainViewModel::takeAlive(const AliveRes& answer) {
  if (answer.ClanId != 0) {
    const auto& members = answer.ConnectionClanMember.OrEmpty();
    _online = {members.begin(), members.end()};
    _leavedClan = false;
  } else if (TheUser().ClanId != 0 && !_leavedClan) {
    tellKicked();
  }
  TheUser().ClanId = answer.ClanId;  // a new number asks for the clan's record
}

void ClanMainViewModel::tellKicked() {
  const auto leave = [] { TheModels().SafeResolve<ClanMainViewModel>()->WhenKickFromClan.Raise(); };
  // Out of sight of the clan's tab the signal is raised at once and no popup appears. Otherwise it
  // waits until the player has confirmed the message, so that the page doesn't vanish without a
  // reason.
  if (!Visible()) return leave();
  NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_KICKED_POPUP_USER_MESSAGE", leave);
}

void ClanMainViewModel::takeInfo(const Ptr<GetClanInfoRes>& answer) {
  // A record can be requested for any clan, so one of another clan must not become the player's.
  // For the same reason the clan number has to be set before this is called.
  if (!answer || !answer->Clan || !TheUser().IsMyClanId(answer->Clan->ClanId)) return;
  TheUser().SetMyClanInfo(answer->Clan);
  // Stored before the search, because Me() looks through the stored record.
  _clan = answer;
  const Member* me = Me();
  if (me != nullptr) TheUser().SetMyClanGrade(me->Grade);
  // An empty list tells nothing about the player. Only a list that has members but not him counts
  // as a kick.
  if (me == nullptr && !answer->MemberList.OrEmpty().empty()) tellKicked();
  WhenClanInfoChanged.Raise();
}

// Finds the player in the record by his id. The result is null without a record or when he isn't
// listed. It points into the record's list, so it must not be kept beyond the next change of the
// record.
const ClanMainViewModel::Member* ClanMainViewModel::Me() const {
  if (!_clan) return nullptr;
  for (const Maybe<Member>& one : _clan->MemberList.OrEmpty()) {
    if (one && one->Social.OrEmpty().Suid == TheUser().UID()) return &*one;
  }
  return nullptr;
}

// The answers to a new grade, a kick and changed options carry the same three parts, so they are
// repacked as a full record and go through the checks of takeInfo.
template <class Answer>
void ClanMainViewModel::update(const Answer& answer) {
  const auto info = Ptr<GetClanInfoRes>::Make();
  info->ClanId = answer.Clan.OrEmpty().ClanId;
  info->Clan = answer.Clan;
  info->MemberList = answer.MemberList;
  info->RequireList = answer.RequireList;
  takeInfo(info);
}

void ClanMainViewModel::takeCreated(const CreateClanRes& answer) {
  _leavedClan = false;
  const auto money = PriceType(TheTables().Balance()->CLAN_CREATE_PRICE_TYPE);
  // LastValue is what the player has left after paying, so it replaces the balance and isn't
  // subtracted. The table's price type says which balance it is.
  if (money == PriceType::Gold) TheUser().Gold = answer.LastValue;
  if (money == PriceType::Gem) TheUser().Gem = std::int32_t(answer.LastValue);
  const auto info = Ptr<GetClanInfoRes>::Make();
  info->ClanId = answer.Clan.OrEmpty().ClanId;
  info->Clan = answer.Clan;
  Member me = answer.Member.OrEmpty();
  PinewickCommon::UserSocialDetail& card = me.Social.Emplace();
  // Me() finds the player by this id. Without it, takeInfo would see a list of one member that
  // doesn't have him and report a kick.
  card.Suid = TheUser().UID();
  card.Nickname = TheUser().Nickname();
  card.PhotoUrl = TheUser().ProfileUrl;
  card.AuthPhotoUrl = TheUser().BasePhotoUrl;
  card.Nation = TheUser().CountryCode;
  card.PhotoFrameId = TheUser().ProfileFrameIdx;
  info->MemberList.Emplace().push_back(me);
  // Has to be set before the clan number, since that change opens the page whose title reads the
  // flag.
  IsJustMade = true;
  _clan = info;  // known before the page opens
  TheUser().ClanId = info->ClanId;
  takeInfo(info);
}

// Deals with the answer to a wish to join. An answer without a clan means that the player has only asked.
void ClanMainViewModel::takeApplied(const ApplyClanRes& answer) {
  if (answer.Result == Result::ClanJoinLimitTime) {
    const std::string time = UiUtils::TimeLeft(TimeSpan::FromSeconds(answer.JoinLimitReaminSecond));
    return PopupManager::Instance()->ShowConfirmPopUp(GameText("COMMON_NOTICE_POPUP_TITLE"),
                                                      FormatText(GameText("CLAN_REJOIN_ERROR_MESSAGE"), time));
  }
  if (answer.Result != Result::OK) return MakeErrorPopup(answer.Result);
  if (!answer.Clan) return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_JOIN_REQUESTED");
  const auto& menu = UiHomeMenuSelector::Instance();
  // On the clan's tab the change of pages shows the success by itself, so the message is for
  // players who are in another menu.
  if (menu && menu->CurrentMenu() != MenuType::Event) {
    NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_JOIN_SUCCESS");
  }
  _leavedClan = false;
  const auto info = Ptr<GetClanInfoRes>::Make();
  info->ClanId = answer.Clan->ClanId;
  info->Clan = answer.Clan;
  info->MemberList = answer.Member;
  _clan = info;  // known before the page opens
  TheUser().ClanId = info->ClanId;
  // The number has been set just before, as takeInfo would otherwise turn the record away.
  takeInfo(info);
}

// Deals with the answer when the player lets somebody in. Another member may have answered the request before, or it
// has run out.
void ClanMainViewModel::takeAccepted(const ClanRequireJoinAcceptRes& answer) {
  if (!_clan) return;
  if (answer.Result == Result::ClanMemberFull) {
    return NetworkPopups::Tell("ERROR", "CLAN_JOIN_ACCEPT_ERROR_FULL_MEMBER");
  }
  if (answer.Result == Result::RequireDataNotFound) {
    auto requests = _clan->RequireList.OrEmpty();
    const auto isIt = [&](const auto& one) { return one.OrEmpty().Social.OrEmpty().Suid == answer.TargetPlayerId; };
    // With requests from A and B, an answer for A leaves B, tells the reason and updates the page.
    // If A is no longer listed, nothing is removed and the player isn't told again.
    if (std::erase_if(requests, isIt) == 0) return;
    _clan->RequireList = requests;
    MakeErrorPopup(answer.Result);
  } else if (answer.Result != Result::OK) {
    return MakeErrorPopup(answer.Result);
  } else {
    _clan->RequireList = answer.RequireList;
    // An answer without a member list keeps the members known so far.
    if (answer.MemberList) _clan->MemberList = answer.MemberList;
  }
  // Reached after a success and after a request that was gone, the two cases that change the
  // record.
  WhenClanInfoChanged.Raise();
}

void ClanMainViewModel::MakeErrorPopup(Result result, Callback<> confirmed) {
  static const std::map<Result, const char*> reasons{
      {Result::NotExistClan, "CLAN_ERROR_MESSAGE_NOTEXISTCLAN"},
      {Result::AlreadyJoindClan, "CLAN_ERROR_MESSAGE_ALREADYJOINDCLAN"},
      {Result::ClanMemberFull, "CLAN_ERROR_MESSAGE_CLANMEMBERFULL"},
      {Result::NotEnoughAuthority, "CLAN_ERROR_MESSAGE_NOTENOUGHAUTHORITY"},
      {Result::NameDuplicate, "CLAN_CREATE_ERROR_EUQAL_NAME"},
      {Result::TargetMemberNotFound, "CLAN_ERROR_MESSAGE_TARGETMEMBERNOTFOUND"},
      {Result::NotAllowNameText, "CLAN_CREATE_ERROR_NAME_ERROR"},
      {Result::NotAllowNoticeText, "CLAN_ERROR_MESSAGE_NOTALLOWNOTICETEXT"},
      {Result::ClanRequestJoinFull, "CLAN_ERROR_MESSAGE_CLANREQUESTJOINFULL"},
      {Result::AlreadyJoinRequest, "CLAN_ERROR_MESSAGE_ALREADYJOINREQUEST"},
      {Result::TargetAlreadyJoindClan, "CLAN_ERROR_MESSAGE_TARGETALREADYJOINDCLAN"},
      {Result::ClanJoinConditionNotMatch, "CLAN_JOIN_ERROR_NOT_CONDITION"},
      {Result::TargetAlreadyInviteClan, "CLAN_ALREADY_SEND_INVITE_DESC"},
      {Result::TargetUserInviteNotAllow, "CLAN_INVITE_DENIAL"},
      {Result::RequireDataNotFound, "CLAN_ERROR_MESSAGE_REQUIREDATANOTFOUND"},
      {Result::LackGold, "NOT_ENOUGH_COIN_TITLE"},
  };
  // The server no longer counts the player as a member. He is told so only if he was still thought
  // to be in a clan, which is why the number is read before it is cleared. The callback given by
  // the caller isn't run in this case.
  if (result == Result::NotJoindClan) {
    if (TheUser().ClanId != 0) {
      NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_KICKED_POPUP_USER_MESSAGE",
                          [] { TheModels().SafeResolve<ClanMainViewModel>()->WhenKickFromClan.Raise(); });
    }
    TheUser().ClanId = 0;
    return;
  }
  // A result that the map doesn't have still gets a popup, made from the result itself.
  const auto reason = reasons.find(result);
  reason != reasons.end() ? NetworkPopups::Tell("ERROR", reason->second, std::move(confirmed))
                          : NetworkPopups::Refused(result, "ERROR", std::move(confirmed));
}
