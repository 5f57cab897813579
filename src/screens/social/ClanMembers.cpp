/*
 * Draws a clan's members and join requests as rows, and the popups that act on one of them. ListOf
 * turns the server's members into ranked rows, and a tap on a row leads to the member popup or to
 * the player's profile. Everything here reads the one ClanMainViewModel, for the clan's info and
 * for who is online, and sends its requests through that class's static methods. Nothing edits the
 * clan locally. Popups keep a copy or the id of the person they show, while the request list is
 * drawn again when the model reports a change.
 */
#include "screens/social/ClanMembers.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Tasks.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/Layout.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/shop/ShopChestPopupViewModel.hpp"
#include "screens/social/AgoText.hpp"
#include "screens/social/ClanMainView.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Clans.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/AskToLose.hpp"
#include "ui/PopupManager.hpp"
#include "ui/TapGuard.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ClanMemberElementCell, "Clan/Member")
COMPONENT(ClanMemberProfileView, "Clan/MemberPopup")
COMPONENT(ClanJoinRequestElementCell, "Clan/Request")
COMPONENT(ClanJoinYesNoPopupView, "Clan/RequestPopup")
COMPONENT(ClanJoinRequestPopupView, "Clan/RequestsPopup")
COMPONENT(ClanContributionRankPopupView, "Clan/ContributionPopup")

using PinewickCommon::eClanMemberGrade;

static Ptr<ClanMainViewModel> clan() { return TheModels().SafeResolve<ClanMainViewModel>(); }

// --- In a list

std::vector<Ptr<ClanMemberElementCellData>> ClanMemberElementCellData::ListOf(
    const Maybe<std::vector<Maybe<PinewickCommon::CompatibleClanMember>>>& members, std::int32_t clanPoint) {
  // The rank is just the place in the given order, as nothing is sorted here. The size is read
  // before the row is added, so the first member gets 1 and the third gets 3.
  std::vector<Ptr<ClanMemberElementCellData>> list;
  for (const auto& member : Present(members)) {
    list.push_back(Ptr<ClanMemberElementCellData>::Make(member, std::int32_t(list.size()) + 1, clanPoint));
  }
  return list;
}

// The handlers look at _member and _chest when the tap comes, not when they are set up, because a
// row is reused for other members.
void ClanMemberElementCell::OnWake() {
  // In the own clan a tap shows what the player can do about a member. In the ranking of a season that is over it opens
  // the member's profile.
  Listen(button->Clicked, [this] {
    if (!_member) return;
    // A ClanPoint below 0 marks a list without shares, which is what ListOf gives by default. A
    // season ranking carries 0 or more and so goes on to the profile request, even when it lies
    // under the clan page.
    const auto page = Object().Above<ClanMainPageView>();
    if (page && _member->ClanPoint < 0) return page->memberPopup->Show(_member->Data);
    ClientNetworkManager::RequestProfileOtherPlayer(_member->Data.Social.OrEmpty().Suid);
  });
  Listen(chestButton->Clicked, [this] {
    if (_chest) TheModels().SafeResolve<ShopChestPopupViewModel>()->SetChestForView(_chest);
  });
  Listen(medalButton->Clicked, [this] {
    const auto page = Object().Above<ClanMainPageView>();
    // The history is used without a test here. UpdateItemData keeps that sound by showing the
    // medal button only when a medal picture was found, and that needs a history.
    if (_member && page) page->medalDescription->Initialize(*_member->Data.LastTournamentHistory, medalImge->Object());
  });
  // Who is online can change while the row keeps the same member, so the marks are worked out
  // again at intervals instead of only in UpdateItemData.
  Own(Every(
      5, [this] { checkOnline(); }, Span::Real));
}

// Stores the member first, since checkOnline and showChest at the end read _member and not the
// argument.
void ClanMemberElementCell::UpdateItemData(const Ptr<ClanMemberElementCellData>& member) {
  _member = member;
  const PinewickCommon::CompatibleClanMember& data = member->Data;
  const PinewickCommon::UserSocialDetail& card = data.Social.OrEmpty();
  profile->SetUserSocialDetail(card);
  profile->SetTrophy(data.Trophy);
  rank->SetText(std::to_string(member->Rank));
  memberName->SetText(Verbatim(card.Nickname.OrEmpty()));
  memberText->SetTerm(ClanMemberProfileView::ClanMemberGradeToTerm(data.Grade));
  // Grades count from 1 and the colours from 0, so grade 1 takes gradeColors[0] and grade 4 takes
  // gradeColors[3]. The test keeps any other grade from reading outside the array.
  if (data.Grade >= 1 && data.Grade <= gradeColors.size()) memberText->Color = gradeColors[data.Grade - 1u];
  uiClanIconView->Initiailze(card.ClanInfo);
  point->SetText(std::to_string(data.Point));
  contributionPercentText->SetActive(member->ClanPoint >= 1);
  // At least 1 point in total keeps the division away from zero, and the floats keep the fraction:
  // 30 points of 120 give 0.25, shown as 25. The label is hidden for lists without a total.
  if (member->ClanPoint >= 1) {
    contributionPercentText->SetText(
        FormatText(GameText("PERCENT"), Math::ToInt(float(data.Point) / float(member->ClanPoint) * 100)));
  }
  const auto& pictures = CommonResourceContainer::Instance();
  const auto& medal = data.LastTournamentHistory;
  // Without a history or the shared pictures the sprite stays empty, and the two lines below then
  // hide both the picture and its button.
  medalImge->Sprite = medal && pictures ? pictures->GetMedalSprite(medal->Grade, medal->Step, medal->Rank) : Sprite();
  medalImge->SetActive(bool(medalImge->Sprite));
  medalButton->SetActive(bool(medalImge->Sprite));
  isMe->SetActive(TheUser().IsMyID(card.Suid));
  checkOnline();
  showChest();
}

// May run from the timer before the row has been given a member, hence the first test. The player
// himself counts as online even if the model's set doesn't hold him.
void ClanMemberElementCell::checkOnline() {
  if (!_member) return;
  const std::int64_t id = _member->Data.Social.OrEmpty().Suid;
  const bool isOnline = clan()->IsConnectMember(id) || TheUser().IsMyID(id);
  // Of other clans nobody tells who is online.
  const bool isKnown = TheUser().IsMyClanId(_member->Data.ClanId);
  online->SetEnabled(isOnline && isKnown);
  offline->SetEnabled(!isOnline && isKnown);
}

// The league comes from the player's own clan, the rank from the row. A member with no points gets
// no chest whatever his rank. _chest is set back to null then, so that a reused row can't open the
// chest of the member before.
void ClanMemberElementCell::showChest() {
  const auto prizes = TheTables().ClanLeagueRewardExDatas();
  const std::int32_t league = TheUser().clanInfo.OrEmpty().LeagueGrade;
  _chest = _member->Data.Point >= 1 && prizes ? prizes->GetTbChest(league, _member->Rank) : nullptr;
  chestButton->SetActive(bool(_chest));
  if (_chest) chestButton->Image().Sprite = TbChestExtension::GetSprite(*_chest);
}

// --- One of them

std::string ClanMemberProfileView::ClanMemberGradeToTerm(std::int32_t grade) {
  // A number that is none of the four grades ends in the default and gives an empty term.
  switch (eClanMemberGrade(grade)) {
    case eClanMemberGrade::Member:
      return "CLAN_MEMBERS_PROFILE_MEMBERS_POSITION";
    case eClanMemberGrade::SeniorMember:
      return "CLAN_MEMBERS_PROFILE_VICE_CAPTAIN_POSITION";
    case eClanMemberGrade::CoOwner:
      return "CLAN_MEMBERS_PROFILE_CAPTAIN_POSITION";
    case eClanMemberGrade::Owner:
      return "CLAN_MEMBERS_PROFILE_MASTER_POSITION";
    default:
      return "";
  }
}

void ClanMemberProfileView::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(profileButton->Clicked,
         [this] { ClientNetworkManager::RequestProfileOtherPlayer(_member.Social.OrEmpty().Suid); });
  Listen(prevButton->Clicked, [this] { showOther(-1); });
  Listen(nextButton->Clicked, [this] { showOther(1); });
  Listen(upButton->Clicked, [this] {
    // One step up from CoOwner is Owner, so promoting a CoOwner hands over the clan and needs its
    // own question.
    const bool isTransfer = _member.Grade == Number(eClanMemberGrade::CoOwner);
    // The member is copied into the callback. The request then concerns the one the question was
    // about, even if _member has changed before the answer.
    ask(GameText(isTransfer ? "CLAN_MASTER_CHANGE" : "CLAN_MEMBER_PROMOTE"),
        [member = _member] { ClanMainViewModel::SendGradeReq(member, 1); });
  });
  Listen(downButton->Clicked, [this] {
    ask(GameText("CLAN_MEMBER_DEMOTE"), [member = _member] { ClanMainViewModel::SendGradeReq(member, -1); });
  });
  Listen(kickButton->Clicked, [this] {
    const PinewickCommon::UserSocialDetail& card = _member.Social.OrEmpty();
    AskToLose(GameText("CLAN_MAIL_BOX_POPUP_TITLE"),
              FormatText(GameText("CLAN_MEMBER_KICK"), Verbatim(card.Nickname.OrEmpty()), _member.Point),
              closing([id = card.Suid] { ClanMainViewModel::SendKickReq(id); }));
  });
  Listen(leaveButton->Clicked, [this] { clan()->AskToLeave(closing({})); });
}

// Looks the shown member up by id in the current list, because the list may have changed since
// Show. If he has left it, the popup stays as it is.
void ClanMemberProfileView::showOther(int step) {
  if (!clan()->MyClanInfo()) return;
  const std::vector<Member> members = Present(clan()->MyClanInfo()->MemberList);
  const auto idOf = [](const Member& member) { return member.Social.OrEmpty().Suid; };
  const auto now = std::ranges::find(members, idOf(_member), idOf);
  if (now == members.end()) return;
  const int count = int(members.size());
  // Adding count before the remainder makes the list go round, as % in C++ keeps a negative sign.
  // With 5 members, stepping back from place 0 gives (0 - 1 + 5) % 5 = 4, the last one.
  Show(members[std::size_t((int(now - members.begin()) + step + count) % count)]);
}

void ClanMemberProfileView::ask(const std::string& question, Callback<> yes) {
  PopupManager::Instance()->ShowYesNoPopUp(GameText("CLAN_MAIL_BOX_POPUP_TITLE"), question, {},
                                           closing(std::move(yes)));
}

// Wraps an action so that a yes first hides this popup and then runs it. The popup is held by a
// Ref and tested, since it may be gone when the answer comes; the action runs either way.
Callback<> ClanMemberProfileView::closing(Callback<> then) {
  return [self = Ref(*this), then] {
    if (self) self->SetActive(false);
    then();
  };
}

void ClanMemberProfileView::Show(const Member& member) {
  _member = member;
  SetActive(true);
  const PinewickCommon::UserSocialDetail& card = member.Social.OrEmpty();
  profile->SetUserSocialDetail(card);
  profile->SetTrophy(member.Trophy);
  memberName->SetText(Verbatim(card.Nickname.OrEmpty()));
  memberGrade->SetTerm(ClanMemberGradeToTerm(member.Grade));
  // The total is 0 while no clan info is there, and the share is then set to 0 instead of
  // dividing. Otherwise it is rounded: 2 points of 3 show as 67.
  const std::int32_t all = clan()->MyClanInfo() ? clan()->MyClanInfo()->Clan.OrEmpty().Point : 0;
  pointText->SetText(FormatText("{0}/{1}", member.Point, all));
  pointRateParam->SetParameter("0", all == 0 ? 0 : Math::RoundToInt(float(member.Point) / float(all) * 100));
  const bool isOnline = clan()->IsConnectMember(card.Suid) || TheUser().IsMyID(card.Suid);
  onLineObj->SetEnabled(isOnline);
  offLineObj->SetEnabled(!isOnline);
  const auto away = std::int64_t((Time::UtcNow() - member.LastUpdateDate).TotalSeconds());
  lastConnect->SetText(isOnline ? GameText("FRIEND_PLAYSTATE_INGAME") : AgoText(away));
  showButtons();
}

// Whether the clan's leader has stayed away for long. Then anybody can remove him; the server decides.
bool ClanMemberProfileView::isAbsentOwner() const {
  constexpr double days = 40;
  // TotalDays counts fractions, so 39.9 days are not enough and 40.0 are.
  return _member.Grade == Number(eClanMemberGrade::Owner) &&
         (Time::UtcNow() - _member.LastUpdateDate).TotalDays() >= days;
}

void ClanMemberProfileView::showButtons() {
  const ClanMainViewModel::Member* me = clan()->Me();
  const bool isMe = TheUser().IsMyID(_member.Social.OrEmpty().Suid);
  // 0 stands for having no say: the player looks at himself, or isn't in the member list. It lies
  // below the grades, so the promote, demote and kick buttons all stay hidden.
  const std::int32_t own = me != nullptr && !isMe ? me->Grade : 0;
  const bool isBelow = _member.Grade < own;
  // Only a CoOwner or Owner can change grades, and only of somebody strictly below. A SeniorMember
  // looking at a plain Member therefore gets the kick button alone, and two CoOwners can do
  // nothing to each other.
  const bool isLed = isBelow && own > Number(eClanMemberGrade::SeniorMember);
  leaveButton->SetActive(isMe);
  upButton->SetActive(isLed);
  downButton->SetActive(isLed);
  downButton->SetInteractable(_member.Grade > Number(eClanMemberGrade::Member));
  // With an absent owner isBelow is false, so the second test is what lets even a plain member see
  // this button.
  kickButton->SetActive(own > 0 && (isBelow || isAbsentOwner()));
  // The buttons of a leader need another row. The others stay under the finger.
  Layout::Place(Object(),
                isLed ? "center 0 -34 504 412 | center 0 -34 900 304" : "center 0 0 504 344 | center 0 0 900 236");
}

// --- Who asks to join

void ClanJoinRequestElementCell::OnWake() {
  Listen(button->Clicked, [this] {
    // One guard is shared by all rows, so quick taps on two requests don't both open the popup. It
    // is asked last, when there is something to show.
    static PerRuntime<TapGuard> taps{TapGuard(1)};
    const auto list = Object().Above<ClanJoinRequestPopupView>();
    if (_request && list && taps->Accept()) list->messageBoxPopup->SetData(*_request);
  });
}

void ClanJoinRequestElementCell::UpdateItemData(const Ptr<PinewickCommon::CompatibleClanRequireJoin>& request) {
  _request = request;
  profile->SetUserSocialDetail(request->Social.OrEmpty());
  profile->SetTrophy(request->Trophy);
  memberName->SetText(Verbatim(request->Social.OrEmpty().Nickname.OrEmpty()));
  // A request made 22 and a half hours ago shows 01:30 in white, one made 23 and a half hours ago
  // 00:30 in red. In the first hour after the end the hours cut to 0 and the minutes are held at
  // 0, which reads 00:00.
  const TimeSpan left = request->CreateDate + TimeSpan{TimeSpan::TicksPerDay} - Time::UtcNow();
  restTime->SetText(FormatText("{0:D2}:{1:D2}", int(left.TotalHours()), std::max(left.Minutes(), 0)));
  restTime->Color = left.TotalHours() >= 1 ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
}

void ClanJoinYesNoPopupView::OnWake() {
  Listen(acceptButton->Clicked, [this] { answer(true); });
  Listen(declineButton->Clicked, [this] { answer(false); });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void ClanJoinYesNoPopupView::SetData(const PinewickCommon::CompatibleClanRequireJoin& request) {
  const PinewickCommon::UserSocialDetail& card = request.Social.OrEmpty();
  _player = card.Suid;
  profile->SetUserSocialDetail(card);
  profile->SetTrophy(request.Trophy);
  nameText->SetText(Verbatim(card.Nickname.OrEmpty()));
  SetActive(true);
}

// Closes the popup whatever follows, and sends nothing if the clan info is missing.
void ClanJoinYesNoPopupView::answer(bool isAccept) {
  SetActive(false);
  const auto& info = clan()->MyClanInfo();
  if (!info) return;
  // Only accepting needs a free place, so a full clan can still decline. With 30 members of 30 the
  // player is told at once, without asking the server.
  if (isAccept && info->MemberList.OrEmpty().size() >= info->Clan.OrEmpty().MaxMember) {
    return NetworkPopups::Tell("ERROR", "CLAN_JOIN_ACCEPT_ERROR_FULL_MEMBER");
  }
  ClanMainViewModel::SendRequireClanJoinAccpetReq(_player, isAccept);
}

void ClanJoinRequestPopupView::OnWake() {
  messageBoxPopup->SetActive(false);
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  // The signal only tells of later changes, so show is also called once for what is known already.
  Listen(clan()->WhenClanInfoChanged, &ClanJoinRequestPopupView::show);
  show();
}

// Rebuilds the whole list from the model. Without clan info it is empty too, and the same hint
// appears.
void ClanJoinRequestPopupView::show() {
  std::vector<Ptr<PinewickCommon::CompatibleClanRequireJoin>> requests;
  if (const auto& info = clan()->MyClanInfo()) {
    for (const auto& request : Present(info->RequireList)) {
      requests.push_back(Ptr<PinewickCommon::CompatibleClanRequireJoin>::Make(request));
    }
  }
  emptyObject->SetActive(requests.empty());
  scrollRect->Show(baseElement, requests);
}

void ClanContributionRankPopupView::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(Replies<PinewickGame::ClanLastSeasonMemberContributionRes>(), [this](const auto& reply) {
    // A refused reply, or one without a contribution, leaves the list as it was.
    if (!reply.IsOk() || !reply.Message->Contribution) return;
    const PinewickCommon::ClanMemberContribution& contribution = *reply.Message->Contribution;
    // Passing the clan's total makes the rows show shares, and makes a tap open the profile.
    memberScroll->Show(baseCell, ClanMemberElementCellData::ListOf(contribution.Members, contribution.ClanPoint));
  });
}
