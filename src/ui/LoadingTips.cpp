/*
 * Chooses tips from the game's tables and shows them on a loading board or in a popup with pages.
 * ActiveTipBoard has the tips sorted into lists of ids once; layOut then picks a list by scene and
 * match mode, chooseTip takes an id from it, and show() fills the board. Forced tips go before
 * random ones, and the player's progress through them is stored. UiTip instead holds the rows of
 * one use type and turns pages by setting _currentIdx, to which its own show() listens.
 */
#include "ui/LoadingTips.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/host/Host.hpp"
#include "engine/maths/Random.hpp"
#include "engine/text/Localization.hpp"
#include "engine/ui/Touches.hpp"
#include "foundation/PlayerPrefEx.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "gameclient/MatchHost.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "protocol/ServerBitMaskFlagType.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Presentation.hpp"

COMPONENT(UiLoadingTipClubInfoView)
COMPONENT(UiLoadingTipBoard)
COMPONENT(UiLoadingTipLoadingText)
COMPONENT(UiTip, "Home/Tips")

namespace {

constexpr const char* foreceKey = "foreceKey";  // how many of the tips that everybody sees the player has seen
constexpr std::int32_t firstTip = 1;

// The tip's own picture, or that of the club whose number it names.
Sprite pictureOf(const golf::TbGameTip& tip) {
  const auto club = TryParseNumber<std::int32_t>(tip.Resourse.OrEmpty());
  const auto& pictures = CommonResourceContainer::Instance();
  // Without the picture container even a number is taken as the name of a sprite.
  return club && pictures ? pictures->GetClubSprite(*club) : Sprite::Load("TipSprites/" + tip.Resourse.OrEmpty());
}

}  // namespace

void UiLoadingTipClubInfoView::Initialize(std::int32_t clubIndex) {
  const Ptr<TbClubEx> club = TheTables().ClubDatas.Find(clubIndex);
  if (!club) return;
  if (CommonResourceContainer::Instance()) {
    clubIcon->Sprite = CommonResourceContainer::Instance()->GetClubSprite(club->ClubIdX);
  }
  clubName->SetText(GameText(club->ClubNameTerm));
}

// --- UiLoadingTipBoard

void UiLoadingTipBoard::ActiveTipBoard(SCENE_TYPE scene) {
  // A board that is already up keeps its tip and its reading time, and uses up no further forced
  // tip.
  if (Object().IsActive()) return;
  readTips();
  SetActive(true);
  // Cleared before layOut, since chooseTip sets it there for a forced tip. The board is also
  // switched on before, because layOut may switch it off again.
  _comesOnce = false;
  _shownSince = Time::SinceStart();
  layOut(scene);
}

Routine UiLoadingTipBoard::LetRead() const {
  constexpr double timeToRead = 4;
  // Holds up the caller only for a forced tip, which won't be chosen again: for 4 seconds at the
  // most, or until a touch or the board's end.
  while (_comesOnce && IsActive() && Time::SinceStart() < _shownSince + timeToRead && !Touches::WentDown()) {
    co_await NextFrame();
  }
}

void UiLoadingTipBoard::readTips() {
  if (std::exchange(_initialized, true)) {
    _isSingleTutorial = false;  // that page is for the first change of scenes only
    return;
  }
  _isSingleTutorial = !TheUser().HasBitMaskFlag(ServerBitMaskFlagType::TUTORIAL_SINGLE_CLEAR);
  const auto tips = TheTables().GameTipDatas();
  if (!tips) return;
  std::vector<std::pair<std::int32_t, std::int32_t>> forced;
  for (const auto& [id, tip] : *tips) {
    const auto use = UseType(tip->UseType);
    // A common tip goes into all three lists, so each mode draws from its own tips and the common
    // ones together.
    if (use == UseType::Common) _commonTipIndexList.push_back(id);
    if (use == UseType::Common || use == UseType::OneVsOne) _oneVsOneIndexList.push_back(id);
    if (use == UseType::Common || use == UseType::Brisane) _brisaneIndexList.push_back(id);
    if (tip->ForcedDisplay != 0) forced.emplace_back(tip->ForcedDisplay, id);
  }
  // The player's progress is stored as a position in this order, so a different order would repeat
  // or skip tips. Equal ForcedDisplay values stay in the table's order.
  std::stable_sort(forced.begin(), forced.end(), [](auto& a, auto& b) { return a.first < b.first; });
  for (const auto& [order, id] : forced) _forcedTipIndexList.push_back(id);
}

void UiLoadingTipBoard::layOut(SCENE_TYPE scene) {
  normalTipObject->SetActive(!_isSingleTutorial);
  tutorialTipObject->SetActive(_isSingleTutorial);
  if (_isSingleTutorial) return;
  if (scene != SCENE_TYPE::GAME) {
    show(_commonTipIndexList.empty() ? firstTip : chooseTip(_commonTipIndexList));
    return;
  }
  MatchHost& match = Host<MatchHost>();
  if (match.Round() > 1) {
    SetActive(false);  // none between the rounds of a match
  } else {
    show(match.Mode() == MatchHost::ZRGameMode::NONE ? firstTip : chooseTip(tipsFor(match.Mode())));
  }
}

const std::vector<std::int32_t>& UiLoadingTipBoard::tipsFor(PinewickCommon::ZRGameMode mode) const {
  // A mode played all at once takes the one-versus-one list when it has no tips of its own.
  return IsAllAtOnce(mode) && !_brisaneIndexList.empty() ? _brisaneIndexList : _oneVsOneIndexList;
}

std::int32_t UiLoadingTipBoard::chooseTip(const std::vector<std::int32_t>& tips) {
  const std::int32_t seen = PlayerPrefEx::GetPersonalInt(foreceKey, 0);
  // With three forced tips, stored counts of 0, 1 and 2 give them in turn, and from 3 on the
  // choice is random. The count goes up as soon as a tip is chosen, not when it has been read.
  if (seen >= 0 && std::size_t(seen) < _forcedTipIndexList.size()) {
    PlayerPrefEx::SetPersonalInt(foreceKey, seen + 1);
    _comesOnce = true;
    return _forcedTipIndexList[std::size_t(seen)];
  }
  const auto table = TheTables().GameTipDatas();
  if (tips.empty() || !table) return firstTip;
  Random random(std::uint32_t(Time::LocalNow().Ticks));
  // The shift leaves the top 24 bits of a 64-bit number, and 16777216 is 2 to the 24th, so the
  // share runs from 0 to just below 1 and a float holds it exactly.
  return PickByRate(tips, *table, float(random.Next() >> 40) / 16777216.0f);
}

// Gives each tip a stretch as long as its rate and finds the one in which the share falls. Rates
// of 1, 3 and 6 with a share of 0.35 start with 3.5 left; the first tip takes 1, and 2.5 is below
// 3, so the second is chosen. The list must not be empty, as its last entry is the fallback.
std::int32_t UiLoadingTipBoard::PickByRate(const std::vector<std::int32_t>& tips, const Table<golf::TbGameTip>& table,
                                           float share) {
  float sum = 0;
  for (const std::int32_t id : tips) {
    if (const auto tip = FindRow(table, id)) sum += float(tip->Rate);
  }
  float left = sum * share;
  for (const std::int32_t id : tips) {
    const auto tip = FindRow(table, id);
    if (!tip) continue;
    if (left < float(tip->Rate)) return id;
    left -= float(tip->Rate);
  }
  // Reached when all rates are 0, when no id has a row, or when rounding leaves a little over.
  return tips.back();
}

void UiLoadingTipBoard::show(std::int32_t id) {
  const auto tip = TheTables().GameTipDatas.Find(id);
  if (!tip) return;
  constexpr std::int32_t pictureLayout = 1, clubLayout = 2;
  clubInfoView->SetActive(tip->TipPageLayout == clubLayout);
  titleText->SetText(GameText(tip->TipTitle.OrEmpty()));
  layout1Description->SetText(GameText(tip->TipDesc.OrEmpty()));
  if (tip->TipPageLayout == pictureLayout) {
    centerImage->Sprite = pictureOf(*tip);
  } else if (const auto club = TryParseNumber<std::int32_t>(tip->Resourse.OrEmpty())) {
    // In this branch the resource is a club's number, so the club view shows the picture and the
    // centre image becomes its background.
    centerImage->Sprite = clubInfoBg;
    clubInfoView->Initialize(*club);
  }
  // Comes after the sprite is set, because the native size is that of the sprite.
  centerImage->SetNativeSize();
}

// --- UiLoadingTipLoadingText

Routine UiLoadingTipLoadingText::write() {
  const std::string prefix = Host<Localization>().Translation(prefixStringKey).ValueOr("");
  for (std::int32_t count = 0;; ++count) {
    // With a dotNum of 3 the text ends in 0, 1, 2 and again 0 dots; the check keeps a dotNum of 0
    // out of the remainder.
    text->SetText(prefix + std::string(std::size_t(dotNum > 0 ? count % dotNum : 0), '.'));
    co_await Seconds(0.3f);
  }
}

// --- UiTip

void UiTip::OnWake() {
  Listen(_currentIdx, &UiTip::show);
  Listen(leftArrowButton->Clicked, [this] { turnTo(_currentIdx - 1); });
  Listen(rightArrowButton->Clicked, [this] { turnTo(_currentIdx + 1); });
  Listen(closeButton->Clicked, &UiTip::ClosePopup);
}

void UiTip::Initalize(std::int32_t useType) {
  _tipDatas.clear();
  if (const auto tips = TheTables().GameTipDatas()) {
    for (const auto& [id, tip] : *tips) {
      if (tip->UseType == useType) _tipDatas.push_back(tip);
    }
  }
  // Tells the listener even when the page was 0 before, since the tips behind that number have
  // changed.
  _currentIdx.SetAndTell(0);
}

void UiTip::turnTo(int page) {
  // Steps beyond either end are dropped here, so the arrows can ask for the next page without
  // checking.
  if (page >= 0 && page < int(_tipDatas.size())) _currentIdx = page;
}

void UiTip::show(int page) {
  leftArrowButton->SetActive(page != 0);
  rightArrowButton->SetActive(page + 1 != int(_tipDatas.size()));
  // Even page 0 is out of range when no tip has the wanted use type.
  if (page < 0 || page >= int(_tipDatas.size())) return;
  const golf::TbGameTip& tip = *_tipDatas[std::size_t(page)];
  mainImage->Sprite = pictureOf(tip);
  title->SetTerm(tip.TipTitle.OrEmpty());
  description->SetTerm(tip.TipDesc.OrEmpty());
}
