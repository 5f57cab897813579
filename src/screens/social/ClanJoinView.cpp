/*
 * Lets the player look for a clan or found one, on two pages behind tabs. For a search the popup
 * turns its controls into a parameter for ClanJoinViewModel, and the join page answers that
 * model's signals with a waiting text or with rows. A tap on a row opens the clan's profile. The
 * create page checks money and input before it passes the wish to ClanMainViewModel. Tabs and
 * search buttons share the time of the last touch, which holds back taps that follow too quickly.
 */
#include "screens/social/ClanJoinView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/PerRuntime.hpp"
#include "engine/Time.hpp"
#include "engine/text/Verbatim.hpp"
#include "gameclient/LeagueModel.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/PriceType.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "screens/social/ClanMainViewModel.hpp"
#include "screens/social/ClanProfilePopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Balance.hpp"
#include "tables/rows/Presentation.hpp"
#include "ui/UiGolfUserProfile.hpp"

COMPONENT(ClanListElement, "Clan/Found")
COMPONENT(ClanSearchPopupView, "Clan/SearchPopup")
COMPONENT(ClanJoinView, "Clan/Join")
COMPONENT(ClanCreateView, "Clan/Create")
COMPONENT(ClanJoinOrCreateView, "Clan/JoinOrCreate")

// --- Clans that were found

void ClanListElement::OnWake() {
  Listen(button->Clicked, [this] {
    if (_clan != 0) TheModels().SafeResolve<ClanProfilePopupViewModel>()->SetData(_clan);
  });
}

void ClanListElement::UpdateItemData(const Ptr<PinewickCommon::tblClan>& clan) {
  _clan = clan->ClanId;
  clanIcon->InitByString(clan->IconIndex.OrEmpty());
  clanName->SetText(Verbatim(clan->Name.OrEmpty()));
  point->SetText(std::to_string(clan->Point));
  members->SetParameter("0", clan->CurrentMember);
  members->SetParameter("1", clan->MaxMember);
  if (const auto& pictures = CommonResourceContainer::Instance()) {
    nationImage->Sprite = pictures->GetNationFlagIcon(clan->Country.OrEmpty());
    clanLeagueIcon->Sprite = pictures->GetClanLeagueIcon(clan->LeagueGrade);
  }
}

// --- What to look for

void ClanSearchPopupView::OnWake() {
  const auto leagues = TheTables().LeagueDatas();
  // Without the league table, 1 stands in for the last league.
  minLeague->Setup(leagues ? leagues->lastLeagueIdx() : 1, &ClanOptionsBoard::LeagueTerm);
  nationChangePopup->SetActive(false);
  Listen(internationalToggle->Changed, [this](bool) { showWhetherNationCounts(); });
  Listen(nationButton->Clicked, [this] { nationChangePopup->Show(_countryCode); });
  Listen(nationChangePopup->WhenConfirmButtonClicked, [this](const std::string& code) { setNation(code); });
  Listen(defaultButton->Clicked, &ClanSearchPopupView::ResetSearchParam);
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(searchButton->Clicked, [this] {
    SetActive(false);
    TheModels().SafeResolve<ClanJoinViewModel>()->OnClickSearchButton(Read());
  });
  // The player's own country is the first choice, but it doesn't count yet: ResetSearchParam turns
  // the international toggle on.
  setNation(TheUser().CountryCode.OrEmpty());
  ResetSearchParam();
}

void ClanSearchPopupView::setNation(const std::string& code) {
  _countryCode = code;
  UiGolfUserProfile::ShowFlag(*nationFlag, code);
  nationName->SetTerm(ClanOptionsBoard::NationTerm(code));
}

void ClanSearchPopupView::showWhetherNationCounts() {
  const bool counts = !internationalToggle->IsOn();
  nationButton->SetInteractable(counts);
  nationFlag->Color = nationName->Color = counts ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1};
}

// Leaves _countryCode alone, so a nation chosen earlier is only greyed out and counts again once
// the international toggle is off.
void ClanSearchPopupView::ResetSearchParam() {
  const PinewickCommon::ClanSearchParamter any = ClanJoinViewModel::DefaultParam();
  nameInput->SetText(any.Name.OrEmpty());
  fullClans->SetOn(any.IncludeFullClan);
  inviteOnlyClans->SetOn(any.IncludeInvliteClan);
  availableClans->SetOn(false);
  minLeague->Set(any.MinLeageGrade);
  internationalToggle->SetOn(true);
  // Called directly, so the colours don't depend on whether SetOn reports a change.
  showWhetherNationCounts();
}

PinewickCommon::ClanSearchParamter ClanSearchPopupView::Read() const {
  // Starts from the defaults, because two values are set only on a condition: Country when the
  // international toggle is off, and JoinCondition, with the player's own league grade, when
  // availableClans is on.
  PinewickCommon::ClanSearchParamter wanted = ClanJoinViewModel::DefaultParam();
  wanted.Name = nameInput->Text();
  if (!internationalToggle->IsOn()) wanted.Country = _countryCode;
  wanted.IncludeFullClan = fullClans->IsOn();
  wanted.IncludeInvliteClan = inviteOnlyClans->IsOn();
  wanted.MinLeageGrade = std::uint8_t(minLeague->Value());
  if (availableClans->IsOn()) {
    wanted.JoinCondition = std::uint8_t(TheUser().leagueModel.GetLeagueGrade());
  }
  return wanted;
}

// --- Joining

void ClanJoinView::OnAwake() {
  searchPopup->SetActive(false);
  // Renewing and searching pass the same gate, so either does nothing within 0.7 seconds of the
  // other or of a change of tab.
  Listen(renewButton->Clicked, [this] {
    if (ClanJoinOrCreateView::CanButtonClick(0.7)) Model->OnClickRefresh();
  });
  Listen(searchButton->Clicked, [this] {
    if (ClanJoinOrCreateView::CanButtonClick(0.7)) searchPopup->SetActive(true);
  });
  Listen(Model->RefreshButtonInteractive(), [this](bool isIdle) { renewButton->SetInteractable(isIdle); });
  Listen(Model->WhenClanListChanged, &ClanJoinView::showClans);
  Listen(Model->WhenSearchButtonClicked, &ClanJoinView::showSearch);
  // The model may already hold clans when this page wakes, and they are shown at once. An empty
  // list counts here as a search still under way, not as one without a match.
  Model->ClanList().empty() ? showSearch() : showClans();
}

void ClanJoinView::showSearch() {
  // Old rows go first, so that they don't stand beside the waiting text.
  scrollRect->SetItems(std::vector<Ptr<PinewickCommon::tblClan>>());
  searchResultText->SetActive(true);
  searchResultText->SetTerm("CLAN_SEARCH_ERROR_WAIT_RESPONSE");
}

void ClanJoinView::showClans() {
  std::vector<Ptr<PinewickCommon::tblClan>> clans;
  // Each row gets a copy, so that it doesn't point into the model's list, which another search may
  // change.
  for (const PinewickCommon::tblClan& clan : Model->ClanList())
    clans.push_back(Ptr<PinewickCommon::tblClan>::Make(clan));
  scrollRect->Show(baseElement, clans);
  scrollRect->JumpTo(0);
  searchResultText->SetActive(clans.empty());
  searchResultText->SetTerm("CLAN_SEARCH_ERROR_NO_MATCH");
}

// --- Founding one

bool ClanCreateView::canPay() {
  // CLAN_CREATE_PRICE_GOLD holds the price in either currency; the price type decides whether it
  // is compared with gold or gems. Without a balance row, or with another type, the answer is no.
  const auto balance = TheTables().TbBalance();
  if (!balance) return false;
  const PersonalUserData& user = TheUser();
  const auto money = PinewickGame::PriceType(balance->CLAN_CREATE_PRICE_TYPE);
  if (money == PinewickGame::PriceType::Gold) return user.Gold >= balance->CLAN_CREATE_PRICE_GOLD;
  return money == PinewickGame::PriceType::Gem && user.Gem >= balance->CLAN_CREATE_PRICE_GOLD;
}

void ClanCreateView::OnWake() {
  Listen(clanNameInput->Changed, [this](const auto&) { checkName(); });
  Listen(createButton->Clicked, &ClanCreateView::create);
  // Any reply, even a refusal, ends the wait that create began: checkName enables the button again
  // if there is a name, and colours the price by the money now left.
  Listen(Replies<PinewickGame::CreateClanRes>(), [this](const auto&) { checkName(); });
}

void ClanCreateView::checkName() {
  // Only an empty name disables the button. Too little money just turns the price red, and create
  // checks it at the tap.
  createButton->SetInteractable(!clanNameInput->Text().empty());
  const auto balance = TheTables().Balance();
  priceText->SetText(tblStringEx::ToKMB(balance->CLAN_CREATE_PRICE_GOLD));
  priceText->Color = canPay() ? Color{1, 1, 1, 1} : Color{1, 0, 0, 1};
  const bool isGem = balance->CLAN_CREATE_PRICE_TYPE == Number(PinewickGame::PriceType::Gem);
  priceIcon->Sprite = {isGem ? "gem" : "coin"};
}

void ClanCreateView::create() {
  const auto balance = TheTables().Balance();
  const auto money = PinewickGame::PriceType(balance->CLAN_CREATE_PRICE_TYPE);
  if (!ShopConfirmPopupViewModel::CheckCurrency(money, balance->CLAN_CREATE_PRICE_GOLD)) return;
  PinewickCommon::CreateClanParameter wanted = options->Read();
  wanted.Name = clanNameInput->Text();
  if (wanted.InvalidParameter()) return;
  // Disabled only after all checks, so that an early return leaves it usable. From here on it
  // waits for the reply, and a second tap can't ask for another clan.
  createButton->SetInteractable(false);
  TheModels().SafeResolve<ClanMainViewModel>()->OnClanCreateButtonClicked(wanted);
}

static double& lastTouched() {
  // Kept outside the views, because ClanJoinView asks through a static method. Starting at -1000
  // lets the very first tap through: at 0.2 seconds, 1000.2 have passed.
  static PerRuntime<double> time{-1000};
  return *time;
}

bool ClanJoinOrCreateView::CanButtonClick(double seconds) {
  // A refused tap doesn't renew the time, so tapping on doesn't lengthen the wait: with 0.7, taps
  // at 10.0, 10.5 and 10.8 give yes, no, yes. An accepted call counts as a touch, so ask once for
  // each tap.
  if (Time::SinceStart() - lastTouched() < seconds) return false;
  lastTouched() = Time::SinceStart();
  return true;
}

void ClanJoinOrCreateView::OnWake() {
  Listen(joinTab->Clicked, [this] { show(true); });
  Listen(createTab->Clicked, [this] { show(false); });
  show(true);
}

// Looks for clans anew. The player's own search stays while he goes from one page to the other.
void ClanJoinOrCreateView::OnEnable() {
  const auto search = TheModels().SafeResolve<ClanJoinViewModel>();
  // The reset has to come first, so that the refresh no longer uses the last search. Changing tabs
  // doesn't lead here, since show switches only the pages inside this view.
  search->ResetSearchOption();
  search->OnClickRefresh();
}

void ClanJoinOrCreateView::show(bool isJoining) {
  // A change of tab counts as a touch too, so a quick second tap that lands on a button of the
  // join page is ignored.
  lastTouched() = Time::SinceStart();
  // The tab of the open page is disabled, and the other one leads away from it.
  joinTab->SetInteractable(!isJoining);
  createTab->SetInteractable(isJoining);
  joinView->SetActive(isJoining);
  createView->SetActive(!isJoining);
}
