/*
 * Shows the clan league: the ranking of the running season, the rewards of the leagues, the result
 * of a finished season, and marks for news on the home menu. UiClanLeaguePage asks the server when
 * it is enabled, and the reply sets the countdown and the list; the countdown's end asks again.
 * UiClanMenu checks the rank at start and, when the season has changed, fetches the result as the
 * tab is opened. The last rank seen is kept in Preferences and shared by the page and the menu, so
 * each compares with what the other may have stored.
 */
#include "screens/social/UiClanLeaguePage.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Tasks.hpp"
#include "engine/host/Host.hpp"
#include "engine/host/Preferences.hpp"
#include "engine/text/Text.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/EnumerableExtention.hpp"
#include "gameclient/ApplicationRefreshChecker.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "screens/home/UiHomeMenuSelector.hpp"
#include "screens/home/UiMenuRedDotManager.hpp"
#include "screens/rewards/OpenBoxRewardItemsViewModel.hpp"
#include "screens/rewards/RewardDetails.hpp"
#include "screens/social/ClanChatViewModel.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "screens/social/ClanProfilePopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Leagues.hpp"
#include "ui/UiGolfUserProfile.hpp"
#include "ui/UiUtils.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(UiClanLeagueView, "Clan/LeagueClan")
COMPONENT(UiClanRewardView, "Clan/LeagueBonus")
COMPONENT(UiClanLeaguePage, "Clan/League")
COMPONENT(UiClanLeagueChangeBoard, "Clan/SeasonPopup")
COMPONENT(UiClanLeaguePromotionBoard, "Clan/SeasonResult")
COMPONENT(UiClanLeagueInfoView, "Clan/LeagueInfo")
COMPONENT(UiClanLeagueRewardPopup, "Clan/LeaguesPopup")
COMPONENT(UiClanLeagueArrow, "Clan/RankArrow")
COMPONENT(UiClanMenu)
HOME_POPUP(UiClanMenu)

using PinewickCommon::ClanRank;
using State = ClanLeagueViewData::State;

static constexpr Color Rising{0, 1, 0, 1}, Falling{1, 0, 0, 1}, Staying{0.3f, 0.36f, 0.42f, 1};

// The key contains the clan's id, so another clan starts without a saved rank; -1 stands for that.
static std::int32_t seenRank() { return Host<Preferences>().GetInt(UiClanMenu::GetRankKey(), -1); }

// An unknown league hides the name and a missing picture hides the crest, so nothing is left over
// from the league shown before.
void ShowClanLeague(std::int32_t league, Label& name, Image& crest) {
  const auto row = TheTables().ClanLeagueDatas.Find(league);
  const auto& pictures = CommonResourceContainer::Instance();
  name.SetActive(bool(row));
  if (row) name.SetTerm(row->ClanLeagueName.OrEmpty());
  crest.Sprite = row && pictures ? pictures->GetClanLeagueIcon(league) : Sprite();
  crest.SetActive(bool(crest.Sprite));
}

// --- The ranking

ClanLeagueViewData::List ClanLeagueViewData::ListOf(const std::vector<ClanRank>& clans, std::int32_t lastRising,
                                                    std::int32_t lastStaying) {
  List list;
  // Expects the clans in order of rank. A divider goes in before the first clan past a limit, and
  // a limit of 0 means no divider: with lastRising 2 and lastStaying 4, ranks 1 to 5 become 1, 2,
  // promotion, 3, 4, demotion, 5.
  bool needsPromotion = lastRising != 0, needsDemotion = lastStaying != 0;
  const auto line = [&](State state) { list.push_back(Ptr<ClanLeagueViewData>::Make(state)); };
  for (const ClanRank& clan : clans) {
    if (needsPromotion && clan.Rank > lastRising) needsPromotion = false, line(State::Promotion);
    if (needsDemotion && clan.Rank > lastStaying) needsDemotion = false, line(State::Demotion);
    list.push_back(Ptr<ClanLeagueViewData>::Make(State::Clan, clan));
  }
  // If no clan lies past the limit, the loop has placed no promotion line, so it closes the list.
  // With lastRising 3 and two clans it comes after the second.
  if (needsPromotion && !clans.empty()) line(State::Promotion);
  return list;
}

int ClanLeagueViewData::PlaceOfMine(const List& list) {
  int place = 0;
  for (const auto& one : list) {
    if (one->state != State::Clan) continue;
    if (TheUser().IsMyClanId(one->clanRank.ClanId)) return place;
    ++place;
  }
  return 0;
}

void UiClanLeagueView::OnWake() {
  Listen(button->Clicked, [this] {
    // Rows are reused, so the id is looked up at the tap and not fixed when the handler is made; 0
    // stands for no clan.
    if (_clan != 0) TheModels().SafeResolve<ClanProfilePopupViewModel>()->SetData(_clan);
  });
}

void UiClanLeagueView::UpdateItemData(const Ptr<ClanLeagueViewData>& data) {
  const bool isClan = data->state == State::Clan;
  const ClanRank& clan = data->clanRank;
  _clan = clan.ClanId;
  clanFrame->SetActive(isClan);
  frame->Sprite = {isClan && TheUser().IsMyClanId(clan.ClanId) ? "chat_own" : "card"};
  dividerText->SetActive(!isClan);
  dividerText->SetTerm(data->state == State::Promotion ? "HOME_LEAGUE_TAB_MYLEAGUE_PROMOTION"
                                                       : "HOME_LEAGUE_TAB_MYLEAGUE_DEMOTION");
  if (!isClan) return;
  const auto& pictures = CommonResourceContainer::Instance();
  if (pictures) leagueLabel->Sprite = pictures->GetClanLeagueFrame(clan.Grade);
  rank->SetText(std::to_string(clan.Rank));
  clanIcon->InitByString(clan.IconIndex.OrEmpty());
  UiGolfUserProfile::ShowFlag(*nationIcon, clan.Country.OrEmpty());
  clanName->SetText(Verbatim(clan.Name.OrEmpty()));
  point->SetText(std::to_string(clan.Point));
  members->SetText(FormatText("{0}/{1}", clan.CurrentMember, clan.MaxMember));
  // A smaller rank is better, so a negative difference is a rise: from 7 to 4 gives -3 and shows
  // as "▲3" in green. Without an earlier rank, such as the -1 of seenRank, the label is hidden.
  const std::int32_t fallen = clan.Rank - data->previousRank;
  movement->SetActive(data->previousRank > 0);
  movement->SetText(fallen == 0 ? "–" : FormatText(fallen < 0 ? "▲{0}" : "▼{0}", std::abs(fallen)));
  movement->Color = fallen == 0 ? Staying : fallen < 0 ? Rising : Falling;
}

void UiClanRewardView::Initialize(std::int32_t league) {
  const auto row = TheTables().ClanLeagueDatas.Find(league);
  // A pointer to a member picks the column, so one rule serves the four labels: a bonus of 0 or a
  // missing row hides the label, or shows "-" where showsMissing is set.
  const auto show = [&](Label& label, const std::string& format, std::int32_t golf::TbClanLeague::*column) {
    const std::int32_t bonus = row ? (*row).*column : 0;
    label.SetActive(bonus != 0 || showsMissing);
    label.SetText(bonus == 0 ? "-" : FormatText(format, bonus));
  };
  show(*memberPlus, "{0}", &golf::TbClanLeague::ClanMemberPlus);
  show(*trophies, "+" + GameText("PERCENT"), &golf::TbClanLeague::AddThrophies);
  show(*chestGems, "+" + GameText("PERCENT"), &golf::TbClanLeague::BuffChestGem);
  show(*clubBags, "{0}", &golf::TbClanLeague::ClubBag);
}

void UiClanLeagueInfoView::UpdateItemData(const Ptr<golf::TbClanLeague>& league) {
  ShowClanLeague(league->ClanLeagueIdX, *leagueName, *leagueIcon);
  const auto type = std::size_t(league->ClanLeagueType);
  // The type comes from the table and indexes an array, so one beyond its end keeps the colour
  // already there. A negative type turns into a huge size_t and fails the same test.
  if (type < leagueTypeColor.size()) leagueName->Color = leagueTypeColor[type];
  uiClanRewardView->Initialize(league->ClanLeagueIdX);
  frame->Sprite = {league->ClanLeagueIdX == TheUser().clanInfo.OrEmpty().LeagueGrade ? "today" : "soft"};
  // Locked while the league is closed or its opening season lies ahead: with opening season 5 and
  // current season 4 the lock shows. UiClanLeaguePage::take stores the current season.
  lockIcon->SetActive(!league->ClanLeagueOpen || TheUser().ClanLeagueSeason < league->ClanLeagueOpenSeason);
}

void UiClanLeagueRewardPopup::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
}

void UiClanLeagueRewardPopup::OnEnable() {
  const auto table = TheTables().ClanLeagueDatas();
  std::vector<Ptr<golf::TbClanLeague>> rows;
  for (const auto& [index, row] : table ? *table : Table<golf::TbClanLeague>()) rows.push_back(row);
  std::ranges::reverse(rows);
  leagues->Show(itemBase, rows);
}

// --- The page

void UiClanLeaguePage::OnWake() {
  uiClanLeagueRewardPopup->SetActive(false);
  Listen(infoButton->Clicked, [this] {
    // The popup gets the whole screen, as this page has only a part of it.
    uiClanLeagueRewardPopup->Object().SetParent(UIHomeBase::AboveTabs(*this), false);
    uiClanLeagueRewardPopup->SetActive(true);
  });
  Listen(_season.Remaining, [this](std::int64_t seconds) {
    if (seconds > 0) showTime(seconds);
  });
  Listen(Replies<PinewickGame::ClanRanksRes>(), [this](const auto& reply) {
    if (!reply.Message) return;
    reply.IsOk() ? take(*reply.Message) : NetworkPopups::Refused(*reply.Result);
  });
}

void UiClanLeaguePage::OnEnable() {
  showLeague();
  noClansText->SetActive(false);
  restTimerText->SetActive(false);
  SendPacket();
}

void UiClanLeaguePage::OnDisable() {
  _season.Stop();
  // The popup may have been moved out of this page, and then hiding the page wouldn't hide it.
  if (uiClanLeagueRewardPopup) uiClanLeagueRewardPopup->SetActive(false);
}

void UiClanLeaguePage::SendPacket() {
  uiClanLeagueScrollView->SetActive(false);
  PinewickGame::ClanRanksReq request;
  request.ClanId = TheUser().ClanId;
  TheNetwork().RequestProtocolToGameServer(request);
}

void UiClanLeaguePage::showLeague() const {
  const std::int32_t league = TheUser().clanInfo.OrEmpty().LeagueGrade;
  ShowClanLeague(league, *leagueName, *leagueIcon);
  uiClanRewardView->Initialize(league);
}

void UiClanLeaguePage::showTime(std::int64_t seconds) const {
  constexpr int units = 3;
  const std::string left = UiUtils::TimeLeft(TimeSpan::FromSeconds(double(seconds)), units);
  _isRunning ? timerText->SetText(FormatText(GameText("CLAN_LEAGUE_ENDTIME"), left))
             : restTimerText->SetText(FormatText(GameText("CLAN_LEAGUE_NEXT"), left));
}

void UiClanLeaguePage::take(const PinewickGame::ClanRanksRes& answer) {
  TheUser().ClanLeagueSeason = answer.Season;
  showLeague();
  // Season 0 or a negative end time means that no season is running. Season 3 with 3600 seconds
  // left counts those down; with -1 the time to the next season is counted instead.
  _isRunning = answer.SeasonEndRemainSec >= 0 && answer.Season != 0;
  const std::int32_t remains = _isRunning ? answer.SeasonEndRemainSec : answer.NextSeasonStartRemainSec;
  // The texts set here stand when there is no time to count; otherwise showTime replaces the one
  // that fits _isRunning.
  timerText->SetText(GameText("PREMIUMPASS_TIMER_ENDSEASON"));
  restTimerText->SetActive(!_isRunning);
  restTimerText->SetText(GameText("CLAN_LEAGUE_END_SETTLE_01"));
  _season.Stop();
  // A reply can arrive after the page was closed, when OnDisable has already run and wouldn't stop
  // a new countdown. With 0 seconds none starts either, so the page doesn't ask the server again
  // at once.
  if (remains > 0 && IsActive()) {
    _season.Start(remains, [this] {
      ClanMainViewModel::SendGetClanInfoReq(TheUser().ClanId);  // the clan's league and points stand above the ranking
      SendPacket();
    });
    showTime(remains);
  }
  uiClanLeagueScrollView->SetActive(_isRunning);
  noClansText->SetActive(_isRunning && answer.ClanRanks.OrEmpty().empty());
  if (_isRunning) showClans(answer);
}

void UiClanLeaguePage::showClans(const PinewickGame::ClanRanksRes& answer) const {
  // A DemotionMaxRank of 0 is passed on as a limit of 0, which keeps the demotion divider out.
  const auto list = ClanLeagueViewData::ListOf(Present(answer.ClanRanks), answer.PromotionMaxRank,
                                               answer.DemotionMaxRank != 0 ? answer.MaintenanceMaxRank : 0);
  for (const auto& one : list) {
    if (one->state != State::Clan || !TheUser().IsMyClanId(one->clanRank.ClanId)) continue;
    // Read before the new rank is written, or the movement would come out as 0. On the next visit
    // the comparison starts from the rank saved here.
    one->previousRank = seenRank();
    Host<Preferences>().SetInt(UiClanMenu::GetRankKey(), one->clanRank.Rank);
  }
  uiClanLeagueScrollView->Show(itemBase, list);
  uiClanLeagueScrollView->JumpTo(ClanLeagueViewData::PlaceOfMine(list));
}

// --- The end of a season

void UiClanLeagueChangeBoard::OnWake() {
  Listen(okButton->Clicked, &UiClanLeagueChangeBoard::OnClickOkButton);
  Listen(closeButton->Clicked, &UiClanLeagueChangeBoard::ClosePopup);
  Own(TheUser().ClanId.SubscribeToChanges([this](std::int64_t clan) {
    if (clan == 0 && IsActive()) ClosePopup();
  }));
}

// Runs in two steps: the ranking until OK is tapped, then the promotion board. The close button
// stays hidden in the first step, so the player gets to see the result, and an empty ranking goes
// straight to the second. Currency is credited on arrival, while a chest waits in _chest until the
// board closes.
void UiClanLeagueChangeBoard::Initialize(const PinewickGame::ClanLeagueChangeRes& answer) {
  SetActive(true);
  ranking->SetActive(true);
  promotionBoard->SetActive(false);
  closeButton->SetActive(false);
  ShowClanLeague(answer.PrevLeagueGrade, *leagueName, *leagueIcon);
  const auto list = ClanLeagueViewData::ListOf(Present(answer.Ranks), answer.PromotionMaxRank, answer.DemotionMaxRank);
  uiClanLeagueScrollView->Show(itemBase, list);
  uiClanLeagueScrollView->JumpTo(ClanLeagueViewData::PlaceOfMine(list));
  promotionBoard->Initialize(answer.PrevLeagueGrade, answer.NextLeagueGrade);
  if (list.empty()) OnClickOkButton();
  _reward = answer.RewardItem;
  _chest = answer.ChestItem;
  if (answer.CurrencyResult) PlayerGoods::Take(*answer.CurrencyResult);
}

void UiClanLeagueChangeBoard::OnClickOkButton() {
  ranking->SetActive(false);
  promotionBoard->SetActive(true);
  closeButton->SetActive(true);
}

// An unchanged league keeps the text's colour and hides the arrow. The arrow reads ranks, where
// less is better, so the leagues go in swapped: from league 3 to 4 it gets now 3 and before 4, and
// points up.
void UiClanLeaguePromotionBoard::Initialize(std::int32_t before, std::int32_t now) {
  ShowClanLeague(now, *leagueName, *leagueIcon);
  uiClanRewardView->Initialize(now);
  changeText->SetTerm(now > before   ? "LEAGUEUP_TAB_PROMOTION"
                      : now < before ? "LEAGUEUP_TAB_DEMITION"
                                     : "LEAGUEUP_TAB_MAINTAIN");
  if (now != before) changeText->Color = now > before ? Rising : Falling;
  // Before and now change places: a higher league is better, a higher rank isn't.
  uiClanLeagueArrow->Initialize(before, now);
}

void UiClanLeagueChangeBoard::ClosePopup() {
  SetActive(false);
  const bool isChest = _reward && REWARD_TYPE(_reward->ItemType) == REWARD_TYPE::BOX;
  // A chest is opened when the reward is a BOX, the chest itself was sent along and its row is in
  // the table; otherwise closing ends here.
  const auto row = isChest && _chest ? TheTables().ChestDatas.Find(_reward->ItemSubtype) : nullptr;
  if (!row) return;
  TheUser().ClanLeagueChangeRewardBoxGrade = row->ChestGrade;
  // The chest is taken out of the member, so closing a second time doesn't open it again.
  TheModels().SafeResolve<OpenBoxRewardItemsViewModel>()->OnGetItemClanLeagueChangeChest(std::exchange(_chest, {}));
}

// --- From the home screen

std::string UiClanMenu::GetRankKey() { return "RankSaveKey" + std::to_string(TheUser().ClanId.Get()); }

void UiClanMenu::OnStart() {
  const auto chat = TheModels().SafeResolve<ClanChatViewModel>();
  const auto isOpen = [] {
    const auto& menu = UiHomeMenuSelector::Instance();
    return menu && menu->CurrentMenu() == MenuType::Event;
  };
  Own(Every(60, [chat, isOpen] {
    // While the tab is open this timer doesn't ask; its purpose is to find new lines that deserve
    // a mark on the menu.
    if (!isOpen()) chat->ReqeustClanChatListData();
  }));
  Listen(chat->WhenNewChatUpdated, [this, isOpen] {
    _hasNewChat = !isOpen();
    showBadge();
  });
  const auto& menu = UiHomeMenuSelector::Instance();
  const Ref<UiHomeMenuSelector_Item> item = menu ? menu->ItemOf(MenuType::Event) : nullptr;
  if (item) {
    _uiClanLeagueArrow = arrowTemplate.Make(&item->Object());
    _uiClanLeagueArrow->SetActive(false);
  }
  // The handlers are in place before the requests below go out, so the replies find them.
  listenToServer();
  Listen(TheUser().ClanId, [this](std::int64_t) {
    // News of the former clan means nothing for the new one, so both marks and the arrow go.
    _isSeasonChanged = _hasNewChat = false;
    if (_uiClanLeagueArrow) _uiClanLeagueArrow->SetActive(false);
    showBadge();
  });
  if (const std::int64_t clan = TheUser().ClanId; clan != 0) {
    chat->ReqeustClanChatListData();
    PinewickGame::ClanRankCheckReq request;
    request.ClanId = clan;
    TheNetwork().RequestProtocolToGameServer(request);
  }
  if (menu) {
    Listen(menu->WhenMenuItemSelected, [this](MenuType type) {
      if (type == MenuType::Event) whenTabIsOpened();
    });
  }
}

void UiClanMenu::listenToServer() {
  Listen(Replies<PinewickGame::ClanRankCheckRes>(), [this](const auto& reply) {
    if (!reply.Message) return;
    reply.IsOk() ? takeRank(*reply.Message) : NetworkPopups::Refused(*reply.Result);
  });
  Listen(Replies<PinewickGame::ClanLeagueChangeRes>(), [this](const auto& reply) {
    // whenTabIsOpened cleared the flag when it sent the request, so a failed reply sets it again.
    // This stands before the test for a message, or a reply without one would drop the news.
    _isSeasonChanged = !reply.IsOk() && TheUser().ClanId != 0;  // the next tap on the tab asks again
    showBadge();
    if (!reply.Message) return;
    if (!reply.IsOk()) return NetworkPopups::Refused(*reply.Result);
    if (!_uiClanLeagueChangeBoard) _uiClanLeagueChangeBoard = uiClanLeagueChangeBoardTemplate.Make(Object().Parent());
    _uiClanLeagueChangeBoard->Initialize(*reply.Message);
  });
}

void UiClanMenu::takeRank(const PinewickGame::ClanRankCheckRes& answer) {
  _isSeasonChanged = answer.IsSeasonChanged;
  showBadge();
  if (_isSeasonChanged || !answer.Rank) return;
  const std::int32_t now = answer.Rank->Rank, before = seenRank();
  // Without a saved rank the current one stands in for it, so Initialize gets equal numbers and
  // hides the arrow. From 5 to 2 it points up, and 2 is saved for the next time.
  if (_uiClanLeagueArrow) _uiClanLeagueArrow->Initialize(now, before == -1 ? now : before);
  Host<Preferences>().SetInt(GetRankKey(), now);
}

void UiClanLeagueArrow::Initialize(std::int32_t now, std::int32_t before) {
  SetActive(now != before);
  arrow->SetText(now < before ? "▲" : "▼");
  arrow->Color = now < before ? Rising : Falling;
}

void UiClanMenu::showBadge() const {
  const auto badges = SceneObject::FindFirst<UiMenuRedDotManager>();
  if (badges) badges->SetRedDotCount(MenuType::Event, int(_hasNewChat) + int(_isSeasonChanged));
}

void UiClanMenu::whenTabIsOpened() {
  _hasNewChat = false;
  if (_uiClanLeagueArrow) _uiClanLeagueArrow->SetActive(false);
  // Clearing the flag as it is read keeps a second tap from asking again while the answer is under
  // way.
  if (std::exchange(_isSeasonChanged, false)) {
    TheNetwork().RequestProtocolToGameServer(PinewickGame::ClanLeagueChangeReq());
  }
  showBadge();
}
