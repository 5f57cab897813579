/*
 * Lets the player edit a clan's badge, nation, notice, way of joining and lowest league, and hands
 * them over as one parameter through Read. Show or ShowDefault fills the controls, which then hold
 * the values until Read collects them, and nothing here sends anything. The nation popup keeps its
 * own choice and brings it back by a signal only when confirmed. The steppers need Setup before
 * Set can hold a value above 1, so OnWake sets them up first and then fills in the clan again.
 */
#include "screens/social/ClanOptionsBoard.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/text/Letters.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/NetworkPopups.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/UIHomeBase.hpp"
#include "tables/BadWordChecker.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/Clans.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Presentation.hpp"

COMPONENT(ClanStepper, "Clan/Stepper")
COMPONENT(ClanNationChangeViewCell, "Clan/Nation")
COMPONENT(ClanNationChangeBoard, "Clan/NationPopup")
COMPONENT(ClanOptionsBoard, "Clan/Options")

static Sprite flagOf(const std::string& nation) {
  // Gives an empty sprite while the shared pictures aren't there.
  const auto& pictures = CommonResourceContainer::Instance();
  return pictures ? pictures->GetNationFlagIcon(nation) : Sprite();
}

// Moves a popup to the middle of the page, as the board has only a part of that.
static void leaveBoard(const Component& popup) { popup.Object().SetParent(UIHomeBase::AboveTabs(popup), false); }

// --- Steps

void ClanStepper::OnWake() {
  // The arrows may ask for a value outside the range, as Set brings it back. With 3 values, the
  // right arrow on 3 asks for 4 and stays at 3, so the choice doesn't go round.
  Listen(leftButton->Clicked, [this] { Set(_value - 1); });
  Listen(rightButton->Clicked, [this] { Set(_value + 1); });
}

// Keeps at least one value, because std::clamp needs its lower bound not above the upper one.
// Setting the present value again fits it to the new range and shows its new term.
void ClanStepper::Setup(std::int32_t last, std::function<std::string(std::int32_t)> termOf) {
  _last = std::max(last, 1);
  _termOf = std::move(termOf);
  Set(_value);
}

// Before Setup the last value is 1, so any value becomes 1 and no text is set.
void ClanStepper::Set(std::int32_t value) {
  _value = std::clamp(value, 1, _last);
  if (_termOf) valueText->SetTerm(_termOf(_value));
}

// --- Nations

void ClanNationChangeViewCell::OnWake() {
  Listen(button->Clicked, [this] {
    const auto board = Object().Above<ClanNationChangeBoard>();
    if (_nation && board) board->Select(_nation->NationCode.OrEmpty());
  });
}

void ClanNationChangeViewCell::UpdateItemData(const Ptr<golf::TbNationList>& nation) {
  _nation = nation;
  flagIcon->Sprite = flagOf(nation->NationCode.OrEmpty());
  nationName->SetTerm(nation->NameKey.OrEmpty());
  const auto board = Object().Above<ClanNationChangeBoard>();
  // The frame follows the board's choice and not a state of the row. Select only has to store the
  // code and refresh the list to move it.
  selectedFrame->SetActive(board && EqualIgnoringCase(nation->NationCode.OrEmpty(), board->Current()));
}

void ClanNationChangeBoard::OnWake() {
  Listen(closeButton->Clicked, [this] { SetActive(false); });
  Listen(confirmButton->Clicked, [this] {
    SetActive(false);
    // An empty list has no place 0 to read, so it brings an empty code, which SetNation takes as
    // the player's own nation. A code that isn't in the list brings the first row's nation.
    WhenConfirmButtonClicked.Raise(_nations.empty() ? "" : _nations[chosen()]->NationCode.OrEmpty());
  });
  const auto table = TheTables().TbNationList();
  for (const auto& [index, row] : table ? *table : Table<golf::TbNationList>()) _nations.push_back(row);
  // Pairs compare their first part first and false comes before true, so "global" leads and the
  // rest follow by their translated names. That also makes it the fallback of chosen, if the table
  // has it.
  std::ranges::stable_sort(_nations, {}, [](const auto& row) {
    const bool isEverywhere = EqualIgnoringCase(row->NationCode.OrEmpty(), "global");
    return std::pair(!isEverywhere, OrderOf(GameText(row->NameKey.OrEmpty())));
  });
}

void ClanNationChangeBoard::Show(const std::string& code) {
  leaveBoard(*this);
  SetActive(true);
  // Must be set before the list is shown, since the rows compare themselves with it and chosen
  // finds the place to jump to by it.
  _savedCode = code.empty() ? TheUser().CountryCode.OrEmpty() : code;
  infiniteScroll->Show(itemBase, _nations);
  infiniteScroll->JumpTo(int(chosen()));
}

std::size_t ClanNationChangeBoard::chosen() const {
  const auto found = std::ranges::find_if(
      _nations, [this](const auto& row) { return EqualIgnoringCase(row->NationCode.OrEmpty(), _savedCode); });
  return found == _nations.end() ? 0 : std::size_t(found - _nations.begin());
}

void ClanNationChangeBoard::Select(const std::string& code) {
  _savedCode = code;
  infiniteScroll->Refresh();
}

// --- The options

std::string ClanOptionsBoard::JoinTypeTerm(std::int32_t joinType) {
  using PinewickCommon::eJoinType;
  switch (eJoinType(joinType)) {
    case eJoinType::Public:
      return "CLAN_CREATE_SETTING_TYPE_NO_CONDITION";
    case eJoinType::Accept:
      return "CLAN_CREATE_SETTING_TYPE_AFTER_APPROVAL";
    case eJoinType::InviteOnly:
      return "CLAN_CREATE_SETTING_TYPE_INVITE_ONLY";
    default:
      return "";
  }
}

std::string ClanOptionsBoard::LeagueTerm(std::int32_t league) {
  const auto row = TheTables().LeagueEx.Find(league);
  return row ? row->LeagueName.OrEmpty() : "";
}

// Goes through the whole table, ignoring case, and takes the first match. A missing table counts
// as an empty one.
std::string ClanOptionsBoard::NationTerm(std::string_view code) {
  const auto nations = TheTables().TbNationList();
  for (const auto& [index, row] : nations ? *nations : Table<golf::TbNationList>()) {
    if (EqualIgnoringCase(row->NationCode.OrEmpty(), code)) return row->NameKey.OrEmpty();
  }
  return "";
}

bool ClanOptionsBoard::IsDecent(const std::string& text) {
  const bool isDecent = !BadWordChecker::Contains(text);
  if (!isDecent) NetworkPopups::Tell("ERROR", "CLAN_ERROR_MESSAGE_NOTALLOWNAMETEXT");
  return isDecent;
}

void ClanOptionsBoard::OnWake() {
  const auto leagues = TheTables().LeagueDatas();
  // InviteOnly serves as the number of choices here, as the stepper offers 1 up to its value.
  joinType->Setup(Number(PinewickCommon::eJoinType::InviteOnly), &ClanOptionsBoard::JoinTypeTerm);
  // Without the league table there is just the one value 1.
  minLeague->Setup(leagues ? leagues->lastLeagueIdx() : 1, &ClanOptionsBoard::LeagueTerm);
  uiClanIconMakePopup->SetActive(false);
  nationChangePopup->SetActive(false);
  const auto countLetters = [this] {
    noticeLength->SetText(FormatText("{0}/{1}", TextLength(noticeInput->Text()), noticeInput->CharacterLimit));
  };
  Listen(noticeInput->Changed, [countLetters](const auto&) { countLetters(); });
  // The field reports only changes, so the count for the text it starts with has to be written
  // here.
  countLetters();
  Listen(nationButton->Clicked, [this] { nationChangePopup->Show(_countryCode); });
  Listen(nationChangePopup->WhenConfirmButtonClicked, [this](const std::string& code) { SetNation(code); });
  Listen(clanIconMakeButton->Clicked, [this] {
    uiClanIconMakePopup->RegisterClanIconSaveEvent([self = Ref(*this)](const SelectedClanIconInfo& badge) {
      if (self) self->createdClanIcon->InitByString(badge.GetClanIconString());
    });
    leaveBoard(*uiClanIconMakePopup);
    uiClanIconMakePopup->OpenPopup();
    // The badge editor starts from the badge on the board, which may differ from the saved one.
    uiClanIconMakePopup->InitByString(createdClanIcon->GetIconString());
  });
  // Show may have run before the steppers had their ranges, which would have cut its values to 1.
  // Running it again here restores them. The copy keeps the argument apart from _shown, which Show
  // writes.
  if (const auto shown = _shown) {
    Show(*shown);
  } else {
    ShowDefault();
  }
}

// leaveBoard may have moved both popups out from under this board, so hiding the board would not
// hide them.
void ClanOptionsBoard::OnDisable() {
  if (uiClanIconMakePopup) uiClanIconMakePopup->SetActive(false);
  if (nationChangePopup) nationChangePopup->SetActive(false);
}

// Stores the nation that an empty code stands for, not the empty code, so Read and the nation
// popup get the real one.
void ClanOptionsBoard::SetNation(const std::string& code) {
  _countryCode = code.empty() ? TheUser().CountryCode.OrEmpty() : code;
  flagImage->Sprite = flagOf(_countryCode);
  nationName->SetTerm(NationTerm(_countryCode));
}

// Sets the nation before the test, so it is there even when the icon table is missing. The notice
// and the steppers are left alone.
void ClanOptionsBoard::ShowDefault() {
  SetNation("");
  const auto icons = TheTables().ClanIconsEx();
  const auto& pictures = CommonResourceContainer::Instance();
  if (!icons) return;
  constexpr Color white{1, 1, 1, 1};
  // The palette's first colour is used twice in the badge, or white if there is no palette.
  const bool hasColors = pictures && !pictures->clanIconColors.colors.empty();
  const Color color = hasColors ? pictures->clanIconColors.colors.front() : white;
  createdClanIcon->InitByString(
      SelectedClanIconInfo{icons->defaultIconIdx, icons->defauiltBgIdx, color, color, white}.GetClanIconString());
}

// Remembers the clan for OnWake. The steppers fit its numbers to their ranges, so a JoinType of 0
// shows as 1.
void ClanOptionsBoard::Show(const PinewickCommon::tblClan& clan) {
  _shown = clan;
  createdClanIcon->InitByString(clan.IconIndex.OrEmpty());
  SetNation(clan.Country.OrEmpty());
  noticeInput->SetText(clan.Notice.OrEmpty());
  joinType->Set(clan.JoinType);
  minLeague->Set(clan.JoinCondition);
}

PinewickCommon::CreateClanParameter ClanOptionsBoard::Read() const {
  PinewickCommon::CreateClanParameter options;
  options.IconIndex = createdClanIcon->GetIconString();
  options.Country = _countryCode;
  options.JoinType = PinewickCommon::eJoinType(joinType->Value());
  // The stepper keeps this between 1 and the last league, so the narrower type holds it as long as
  // there are no more than 255.
  options.JoinCondition = std::uint8_t(minLeague->Value());
  options.Notice = noticeInput->Text();
  return options;
}
