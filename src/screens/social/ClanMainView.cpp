/*
 * Draws the clan's tab on the home screen, with the page of the player's own clan, the profile of
 * any clan and the popup for the clan's options. The pages read the record of the player's clan
 * from the shared ClanMainViewModel and draw it again when that model signals a change. Opening
 * the tab asks the server for the record. Once the model has it, the title that covers the page
 * closes, and only then are the chat lines requested. A change of the player's clan number swaps
 * the page for joining with the clan's own page.
 */
#include "screens/social/ClanMainView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "engine/ui/ButtonRole.hpp"
#include "foundation/config/GolfServiceOptionManager.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Leagues.hpp"
#include "ui/PopupManager.hpp"

COMPONENT(UiClanInfoChangePopup, "Clan/SettingsPopup")
COMPONENT(ClanProfilePopupView, "Clan/ProfilePopup")
COMPONENT(ClanProfilePopupViewLink)
HOME_POPUP(ClanProfilePopupViewLink)
COMPONENT(ClanMainPageView, "Clan/Main")
COMPONENT(UiMenu_Event, "Home/Clan")
HOME_TAB(UiMenu_Event, Event)

using PinewickCommon::eClanMemberGrade;
using PinewickCommon::eJoinType;

static Ptr<ClanMainViewModel> model() { return TheModels().SafeResolve<ClanMainViewModel>(); }
static Ptr<ClanChatViewModel> chat() { return TheModels().SafeResolve<ClanChatViewModel>(); }

// --- Its options

void UiClanInfoChangePopup::OnWake() {
  Listen(welcomeInput->Changed, [this](const auto&) {
    welcomeLength->SetText(FormatText("{0}/{1}", TextLength(welcomeInput->Text()), welcomeInput->CharacterLimit));
  });
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(saveButton->Clicked, &UiClanInfoChangePopup::save);
  // Any reply closes the popup, a refusal too; ClanMainViewModel deals with the refusal.
  Listen(Replies<PinewickGame::ChangeClanOptionRes>(), [this](const auto&) { SetActive(false); });
  Listen(Replies<PinewickGame::GetClanInfoRes>(), [this](const auto&) {
    // Only the first reply after the popup has opened fills the fields again, because a later one
    // would overwrite what the player has typed since.
    if (std::exchange(_isLoading, false)) show();
  });
}

// Shows the known record at once and then waits for a newer one. The request isn't sent here: the
// settings button of ClanMainPageView sends it right after it has activated this popup.
void UiClanInfoChangePopup::OnEnable() {
  show();
  _isLoading = true;
}

void UiClanInfoChangePopup::show() {
  const auto& info = model()->MyClanInfo();
  if (!info || !info->Clan) return;
  options->Show(*info->Clan);
  const std::string welcome = info->Clan->WelComeMent.OrEmpty();
  // A clan without a welcome gets the standard text in the field, and save() then sends that text
  // as the clan's own.
  welcomeInput->SetText(welcome.empty() ? GameText("CLAN_JOIN_WELCOME_TEXT") : welcome);
}

void UiClanInfoChangePopup::save() {
  const auto& info = model()->MyClanInfo();
  if (!info || !info->Clan) return;
  PinewickGame::ChangeClanOptionReq request;
  request.ClanId = info->Clan->ClanId;
  PinewickCommon::CreateClanParameter& wanted = request.Option.Emplace(options->Read());
  // The options board doesn't decide the name, so the request repeats the present one. While the
  // parameters are invalid nothing is sent and the popup stays open.
  wanted.Name = info->Clan->Name;
  wanted.WelComeMent = welcomeInput->Text();
  if (!wanted.InvalidParameter()) TheNetwork().RequestProtocolToGameServer(request);
}

// --- Any clan

void ClanProfilePopupView::OnAwake() {
  ShowWithModel(Object());
  Listen(Model->Clan, [this](const auto& info) {
    if (info) show(*info);
  });
  // The player may be taken into the clan while this popup is open.
  Listen(TheUser().ClanId, [this](std::int64_t) {
    if (const auto& info = Model->Clan.Get()) showButtons(*info->Clan);
  });
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(joinReqbutton->Clicked, &ClanProfilePopupView::join);
  Listen(leaveReqbutton->Clicked, [] { model()->AskToLeave(); });
}

void ClanProfilePopupView::show(const PinewickGame::GetClanInfoRes& info) {
  const PinewickCommon::tblClan& clan = *info.Clan;
  uiClanIcon->InitByString(clan.IconIndex.OrEmpty());
  clanName->SetText(Verbatim(clan.Name.OrEmpty()));
  clanDesc->SetText(Verbatim(clan.Notice.OrEmpty()));
  locationText->SetTerm(ClanOptionsBoard::NationTerm(clan.Country.OrEmpty()));
  ShowClanLeague(clan.LeagueGrade, *leagueNameText, *clanLeagueIcon);
  // Without the container the labels are still filled in, and the two pictures stay as they were.
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    locationImage->Sprite = pictures->GetNationFlagIcon(clan.Country.OrEmpty());
    // JoinCondition is the league that a player needs, whereas LeagueGrade above is the clan's
    // own.
    leeagueImage->Sprite = pictures->GetLeagueGradeIcon(clan.JoinCondition);
  }
  joinType->SetTerm(ClanOptionsBoard::JoinTypeTerm(clan.JoinType));
  leagueText->SetTerm(ClanOptionsBoard::LeagueTerm(clan.JoinCondition));
  memberParam->SetParameter("0", clan.CurrentMember);
  memberParam->SetParameter("1", clan.MaxMember);
  scrollRect->Show(baseCell, ClanMemberElementCellData::ListOf(info.MemberList));
  scrollRect->JumpTo(0);
  showButtons(clan);
}

// A member of another clan sees neither button.
void ClanProfilePopupView::showButtons(const PinewickCommon::tblClan& clan) {
  leaveReqbutton->SetActive(TheUser().IsMyClanId(clan.ClanId));
  joinReqbutton->SetActive(TheUser().ClanId == 0);
  const auto type = eJoinType(clan.JoinType);
  const bool isOff = !isGoodEnough(clan);
  // A league that is too low keeps the button tappable whatever the join type is, since the tap
  // has to reach join() for the explanation. If the clan asks for league 3 and takes players by
  // invitation only, a player in league 2 can tap the dead-looking button, while one in league 3
  // can't tap it at all.
  joinReqbutton->SetInteractable(isOff || (type != eJoinType::None && type != eJoinType::InviteOnly));
  joinReqbutton->Object().GetOrAdd<ButtonRole>().IsOff = isOff;  // the button looks dead, but a tap tells why
}

// Whether the player's league is high enough for the clan. A player who was in no league yet counts for the lowest.
bool ClanProfilePopupView::isGoodEnough(const PinewickCommon::tblClan& clan) {
  // Grade 0 is raised to 1, so it passes a JoinCondition of 1 but not one of 2.
  return std::max(TheUser().leagueModel.GetLeagueGrade(), 1) >= clan.JoinCondition;
}

void ClanProfilePopupView::join() {
  const PinewickCommon::tblClan& clan = *Model->Clan.Get()->Clan;
  // Taps on the dead-looking button end here without a request. The server's own refusal for this
  // reason leads to the same message.
  if (!isGoodEnough(clan)) return NetworkPopups::Tell("COMMON_NOTICE_POPUP_TITLE", "CLAN_JOIN_ERROR_NOT_CONDITION");
  ClanMainViewModel::SendApplyReq(clan.ClanId);
}

// --- The player's clan

void ClanMainPageView::OnWake() {
  Listen(model()->WhenClanInfoChanged, &ClanMainPageView::show);
  for (std::size_t i = 0; i < tabs.size(); ++i) Listen(tabs[i]->Clicked, [this, i] { showTab(i); });
  Listen(clanButton->Clicked, [] { TheModels().SafeResolve<ClanProfilePopupViewModel>()->SetData(TheUser().ClanId); });
  Listen(chat()->ChatRedDotCount(), [this](std::int32_t lines) { chatRedDot->Initialize(lines); });
  Listen(settingButton->Clicked, [this] {
    settingsPopup->SetActive(true);
    ClanMainViewModel::SendGetClanInfoReq(TheUser().ClanId);  // another leader may have saved others since
  });
  Listen(requestJoinListButton->Clicked, [this] { requestsPopup->SetActive(true); });
  Listen(btnRankingInfo->Clicked, [this] {
    contributionPopup->SetActive(true);
    PinewickGame::ClanLastSeasonMemberContributionReq request;
    request.ClanId = TheUser().ClanId;
    TheNetwork().RequestProtocolToGameServer(request);
  });
  Listen(Replies<PinewickGame::GetClanInfoRes>(), [this](const auto&) { endTitle(); });
  closePopups();
  show();
}

void ClanMainPageView::OnEnable() {
  showTab(0);
  showTitle();
}

// --- The title

void ClanMainPageView::showTitle() {
  // A closing that still runs would go on shrinking the ground, and a finished one has left it
  // flat, so the tween is stopped and the scale set back to 1 before the title is seen again.
  _opening.Kill();
  const auto& info = model()->MyClanInfo();
  const bool isKnown = info && info->Clan;
  openingEvent->SetActive(true);
  openingGround->SetLocalScale(Vector3::One());
  // Reading the flag clears it, so a newly made clan is welcomed once.
  welcomeObject->SetActive(std::exchange(model()->IsJustMade, false));
  openingIcon->SetActive(isKnown);
  clanNameText->SetActive(isKnown);
  if (!isKnown) return;
  openingIcon->InitByString(info->Clan->IconIndex.OrEmpty());
  clanNameText->SetText(Verbatim(info->Clan->Name.OrEmpty()));
}

// Closes the clan's title once its record is there.
void ClanMainPageView::endTitle() {
  // The record is looked up in the model and not in the reply, so the title stays for as long as
  // the model has none.
  const bool isKnown = model()->MyClanInfo() && model()->MyClanInfo()->Clan;
  // Each GetClanInfoRes leads here, so one that comes while the title is closing or already gone
  // must change nothing.
  if (_opening || !isKnown || !openingEvent->IsActiveSelf()) return;
  // A title opened before the record was known has its badge and name hidden; they are filled in
  // now, so that the player sees them before it closes.
  if (!clanNameText->IsActive()) showTitle();
  _opening = ScaleTo(*openingGround, {1, 0, 1}, titleOpenSpeed).SetEase(Ease::Linear).OnComplete([this] {
    openingEvent->SetActive(false);
    chat()->ReqeustClanChatListData();
  });
}

// --- The page

void ClanMainPageView::closePopups() {
  // The popups are of different classes, so they are turned into references to their common base
  // for one loop. A reference that isn't set is skipped.
  for (const auto& popup :
       {Ref<Component>(memberPopup), Ref<Component>(requestsPopup), Ref<Component>(contributionPopup),
        Ref<Component>(settingsPopup), Ref<Component>(medalDescription)}) {
    if (popup) popup->SetActive(false);
  }
}

// A title cut short here starts whole the next time, because OnEnable calls showTitle, which sets
// the scale back.
void ClanMainPageView::OnDisable() {
  _opening.Kill();
  closePopups();
}

void ClanMainPageView::showTab(std::size_t tab) {
  // The open tab is the one that can't be tapped. Tab 0 has the members, 1 the chat and 2 the
  // league.
  for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->SetInteractable(i != tab);
  memberScroll->SetActive(tab == 0);
  chatPage->SetActive(tab == 1);
  leaguePage->SetActive(tab == 2);
}

void ClanMainPageView::show() {
  const auto& info = model()->MyClanInfo();
  // The model also signals a change when it forgets the record. The page then goes back under its
  // title until a new record comes.
  if (!info || !info->Clan) return showTitle();
  const PinewickCommon::tblClan& clan = *info->Clan;
  icon->InitByString(clan.IconIndex.OrEmpty());
  clanName->SetText(Verbatim(clan.Name.OrEmpty()));
  ShowClanLeague(clan.LeagueGrade, *clanLeagueName, *clanLeagueIcon);
  const auto members = ClanMemberElementCellData::ListOf(info->MemberList);
  // The members are counted from the list that is shown below, while the profile popup takes the
  // number from the clan's CurrentMember.
  memberParam->SetParameter("0", members.size());
  memberParam->SetParameter("1", clan.MaxMember);
  textLastSeasonPoint->SetParameter("0", clan.LastSeasonPoint);
  btnRankingInfo->SetInteractable(clan.LastSeasonPoint > 0);
  memberScroll->Show(baseCell, members);
  memberScroll->JumpTo(0);
  const ClanMainViewModel::Member* me = model()->Me();
  // A player who isn't found in the member list counts as grade 0.
  const std::int32_t grade = me != nullptr ? me->Grade : 0;
  // The settings need a grade above SeniorMember, the requests to join only one above Member.
  settingButton->SetActive(grade > Number(eClanMemberGrade::SeniorMember));
  const bool isAsked = grade > Number(eClanMemberGrade::Member);
  requestJoinListButton->SetActive(isAsked);
  // Requests may be in the record of a player who can't answer them; his dot gets 0 all the same.
  redDot->Initialize(isAsked ? int(info->RequireList.OrEmpty().size()) : 0);
}

// --- The tab

static bool isOff() { return PinewickOption::GolfServiceOptionManager::FindInt("ClanOff") != 0; }

// Shows or hides the bar with the tabs. The pages of the clan have its place, too.
static void showBar(bool show) {
  if (const auto& bar = UiHomeMenuSelector::Instance()) bar->Show(show);
}

void UiMenu_Event::OnWake() {
  Listen(exitButton->Clicked, [] {
    if (const auto& menu = UiHomeMenuSelector::Instance()) menu->OnMenuItemSelected(MenuType::Home);
  });
  // This swaps the pages when ClanMainViewModel sets the number after the player has joined,
  // founded or left a clan.
  Listen(TheUser().ClanId, [this](std::int64_t) { choose(); });
  Listen(model()->WhenKickFromClan, [this] {
    const auto& menu = UiHomeMenuSelector::Instance();
    // The signal may come while another tab is open, and then the player is left where he is.
    if (IsActive() && menu) menu->OnMenuItemSelected(MenuType::Home);
  });
}

// Exactly one of the three is active: the notice when clans are off, else the page for joining
// when the number is 0, else the clan's page.
void UiMenu_Event::choose() {
  commingSoon->SetActive(isOff());
  joinOrCreateView->SetActive(!isOff() && TheUser().ClanId == 0);
  mainPageView->SetActive(!isOff() && TheUser().ClanId != 0);
}

void UiMenu_Event::OnMenuSelected() {
  UiMenu_Base::OnMenuSelected();
  showBar(false);
  choose();  // clans may have been switched off since the last visit
  // While the model is visible, it tells of a kick in a popup before it raises its signal.
  model()->SetVisible(true);
  // For a player in no clan the number is 0 and nothing is sent. Otherwise the reply lets endTitle
  // uncover the page.
  ClanMainViewModel::SendGetClanInfoReq(TheUser().ClanId);
}

void UiMenu_Event::OnMenuDeselect() {
  if (cheatRoot) cheatRoot->OnMessage("AllObjectOff", {});
  showBar(true);
  model()->SetVisible(false);
  UiMenu_Base::OnMenuDeselect();
}
