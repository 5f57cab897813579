/*
 * Holds the model and the view of the popup for one tour chest, where its unlocking is started or
 * it is opened at a price. Show stores the chest and the slot being unlocked, and raises WhenShown
 * only if the chest has a table row. The view then fills itself from that row and follows the
 * chest's countdown. Both buttons lead back to the model, which calls the server and closes the
 * popup.
 */
#include "screens/rewards/OpenBoxPopupView.hpp"

#include <array>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopSpecialDealGroupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

COMPONENT(GuaranteeCardInfo, "Home/GuaranteeCardInfo")
COMPONENT(OpenBoxPopupView, "Home/OpenBoxPopup")
COMPONENT(OpenBoxPopupViewLink)
HOME_POPUP(OpenBoxPopupViewLink)
LASTING_MODEL(OpenBoxPopupViewModel)

// --- The model

std::string OpenBoxPopupViewModel::GetChestGradeStringTableKey(std::int32_t grade) {
  constexpr std::array names{"BRONZE", "SILVER", "GOLD", "PLATINUM", "KING", "HOLEINONE"};
  // Only the last two digits count: 203 gives 3, which is GOLD. Anything outside 1 to 6 gives an
  // empty key.
  const std::int32_t place = grade % 100;
  return place >= 1 && place <= std::int32_t(names.size()) ? std::string("CHEST_GRADE_") + names.at(place - 1) : "";
}
std::string OpenBoxPopupViewModel::GetChestGradePrefixKey(std::int32_t grade) {
  const std::int32_t place = grade % 100;
  // Built from the same two digits, but only for 1 to 5; grade 6 has no prefix.
  return place >= 1 && place <= 5 ? "CHEST_NAME_GRADE" + std::to_string(place) : "";
}
std::string OpenBoxPopupViewModel::GetChestGradeText(std::int32_t grade) {
  return GameText(GetChestGradeStringTableKey(grade));
}

Ptr<golf::TbChest> OpenBoxPopupViewModel::Row() const {
  if (!_chest) return nullptr;
  return TheTables().ChestDatas.Find(_chest->Info().TourId, _chest->Info().ChestGrade);
}

void OpenBoxPopupViewModel::Show(const Ptr<BoxViewModel>& chest, std::int32_t processSlot) {
  _chest = chest;
  _processSlot = processSlot;
  // The chest must be stored before this, as Row reads it. Stopping here without a row lets the
  // view use Row unchecked once WhenShown is raised.
  if (!Row()) return;
  SetVisible(true);
  WhenShown.Raise();
}

void OpenBoxPopupViewModel::OnClickUnlock() {
  // Relies on an earlier Show, which sets the chest; the same holds for OnClickOpen.
  ClientNetworkManager::UnlockTourChest(_chest->Info().SlotId);
  SetVisible(false);
}

void OpenBoxPopupViewModel::OnClickOpen() {
  // Read at the tap, so the gem check and the flag for a paid opening below use the same price. A
  // price of 0 passes the check and opens the chest without that flag.
  const std::int32_t price = _chest->OpenPrice();
  if (TheUser().Gem < price) return ShopSpecialDealGroupViewModel::PopupNotEnoughGem();
  ClientNetworkManager::OpenTourChest(_chest->Info().SlotId, price > 0);
  SetVisible(false);
}

// --- What the popup shows

namespace {

// The cards that a league adds to so many.
std::int32_t bonusOf(std::int32_t cards, std::int32_t percent) {
  // Rounds to the nearest whole card: 15 % of 25 is 3.75 and gives 4. In the default rounding mode
  // a half goes to the even neighbour, so 50 % of 5 is 2.5 and gives 2.
  return std::int32_t(std::nearbyint(float(percent) * 0.01f * float(cards)));
}

void showBonus(Label& label, std::int32_t bonus, bool isThere) {
  label.SetActive(isThere);
  label.SetText(FormatText(GameText("LEAGUE_CARD_BONUS"), bonus));
}

}  // namespace

void GuaranteeCardInfo::Show(std::int32_t grade, std::int32_t count, std::int32_t bonusPercent) {
  gradeText->SetText(tblStringEx::GetClubGradeName(grade));
  countText->SetText(FormatText("x {0}", count));
  showBonus(*bounusText, bonusOf(count, bonusPercent), bonusPercent > 0);
  // Without the picture container the card keeps the sprite it has.
  if (const auto& pictures = CommonResourceContainer::Instance()) card->Sprite = pictures->GetClubFrameByGrade(grade);
}

void OpenBoxPopupView::OnAwake() {
  Listen(Model->VisibleProperty(), [this](bool visible) {
    SetActive(visible);
    if (visible) SoundManager::Play("TOURBOX_OPEN_01");
  });
  // The contents are drawn on this signal and not on visibility, so a second chest shown while the
  // popup is open is drawn as well.
  Listen(Model->WhenShown, &OpenBoxPopupView::show);
  Listen(closeButton->Clicked, [this] { Model->SetVisible(false); });
  Listen(unlockStartButton->Clicked, [this] { Model->OnClickUnlock(); });
  Listen(openNowButton->Clicked, [this] {
    Model->OnClickOpen();
    SoundManager::Play("TOURBOX_OPEN_02");
  });
}

void OpenBoxPopupView::show() {
  // Row can't be null here, as the model raises WhenShown only after finding it.
  const golf::TbChest& chest = *Model->Row();
  const std::int32_t grade = Model->Chest()->Info().ChestGrade, slot = Model->Chest()->Info().SlotId;
  const std::int32_t bonus = TheUser().BonusCardByLeagueGrade();
  gradeText->SetText(OpenBoxPopupViewModel::GetChestGradeText(grade));
  tourText->SetText(FormatText(GameText("TOUR"), Model->Chest()->Info().TourId));
  if (const auto& pictures = CommonResourceContainer::Instance()) boxImage->Sprite = pictures->GetChestIcon(grade);
  goldText->SetText(FormatText("<sprite name=\"coin\"> {0} ~ {1}", chest.GoldMin, chest.GoldMax));
  cardsText->SetText(FormatText("<sprite name=\"club_1w\"> x {0}", chest.TotalCardCnt));
  const std::int32_t extra = bonusOf(chest.TotalCardCnt, bonus);
  // Hidden when the bonus rounds to nothing: 3 % of 10 cards is 0.3, so 0.
  showBonus(*bonusText, extra, extra > 0);
  const std::array sure{std::pair{chest.GuaranteedClub1Grade, chest.GuaranteedClub1Value},
                        std::pair{chest.GuaranteedClub2Grade, chest.GuaranteedClub2Value}};
  for (std::size_t i = 0; i < sure.size(); ++i) {
    // A count of 0 means that the chest has no such guarantee, and its card is hidden.
    cards[i]->SetActive(sure[i].second != 0);
    cards[i]->Show(sure[i].first, sure[i].second, bonus);
  }

  // While a chest is being unlocked, any other one can only be paid for.
  const bool isAnyUnlocking = Model->ProcessSlot() >= 0, isThis = Model->ProcessSlot() == slot;
  // A negative process slot means that nothing is being unlocked. For a chest in slot 2: with -1
  // the start button and the time show; with 2 the open button and the time; with 0 the open
  // button and the note about another chest.
  unlockStartButton->SetActive(!isAnyUnlocking);
  openNowButton->SetActive(isAnyUnlocking);
  anotherProcessText->SetActive(isAnyUnlocking && !isThis);
  unlockTimerText->SetActive(!isAnyUnlocking || isThis);
  // Assigning replaces the subscription to the chest shown before, so that its countdown no longer
  // writes here. The price is written together with the time and keeps up with it.
  _time = Model->Chest()->LeftSecond.Subscribe([this](std::int32_t seconds) {
    unlockTimerText->SetText("<sprite name=\"timer\"> " + BoxViewModel::TimeToString(seconds, 1));
    openPrice->SetText(FormatText("<sprite name=\"gem\"> {0:n0}", Model->Chest()->OpenPrice()));
  });
}
