/*
 * Draws the chest popup from its view model and redraws it whenever the model raises WhenSet.
 * show() picks the name and picture, writes the gold range and the club counts with the league's
 * extra, and shows the bonus line together with the info button. That button opens a second popup
 * about the bonus tour, which is closed along with this one.
 */
#include "screens/shop/ShopChestPopupView.hpp"

#include <array>
#include <cmath>

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/home/HomeParts.hpp"
#include "screens/shop/ShopChestGroupView.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Chests.hpp"

COMPONENT(ShopChestPopupView, "Popup/ShopChestPopup")
COMPONENT(ShopChestPopupViewLink)
HOME_POPUP(ShopChestPopupViewLink)

void ShopChestPopupView::OnAwake() {
  buttons->Follow(Model, *this);
  Listen(Model->WhenSet, &ShopChestPopupView::show);
  Listen(infoButton->Clicked, &ShopChestPopupView::showTour);
  // Runs on opening as well as on closing, so tour info left from an earlier chest doesn't stay on
  // top of the next.
  Listen(Model->VisibleProperty(), [this](bool) {
    if (_tourInfo) _tourInfo->OnClickCloseButton();
  });
  show();
}

void ShopChestPopupView::showTour() {
  // Made on the first tap and used again later. It hangs on this popup's parent, not on the popup
  // itself, so hiding the popup doesn't hide it; the listener in OnAwake does that.
  if (!_tourInfo) _tourInfo = clubInfoPopup.Make(Object().Parent());
  _tourInfo->Initialize(ShopChestGroupView::BonusTour(*Model->Chest));
}

// How many clubs of each grade a chest has. Each grade has a line in the table; a later count of the same grade
// replaces the one before.
static std::array<std::int32_t, 3> cardsIn(const golf::TbChest& chest) {
  // The first slot starts with the total, the others with 0. A total of 20, 5 clubs of grade 2 and
  // then 1 club with grade 0 give 20, 5, 1, because a second grade of 0 counts as 3. A first grade
  // of 0 is ignored.
  std::array<std::int32_t, 3> counts{chest.TotalCardCnt};
  const auto set = [&](std::int32_t grade, std::int32_t count) {
    if (grade >= 1 && grade <= 3) counts[std::size_t(grade - 1)] = count;
  };
  set(chest.GuaranteedClub1Grade, chest.GuaranteedClub1Value);
  set(chest.GuaranteedClub2Grade == 0 ? 3 : chest.GuaranteedClub2Grade, chest.GuaranteedClub2Value);
  return counts;
}

std::string ShopChestPopupView::NearpinName(const golf::TbChest& chest) {
  return GameText(FormatText("NEARPIN_MODE_REWARD_CHEST_{0:D2}", TbChestExtension::NearpinNumber(chest)));
}

void ShopChestPopupView::show() {
  // OnAwake draws once on its own, perhaps before a chest has been set.
  if (!Model->Chest) return;
  const golf::TbChest& chest = *Model->Chest;
  // 0 stands for the ordinary look, which is also used when a near-pin chest has no number above
  // 0.
  const std::int32_t look = Model->IsNearpinChallengeView ? TbChestExtension::NearpinNumber(chest) : 0;
  titleText->SetText(look > 0 ? NearpinName(chest) : tblStringEx::GetChestNameByGrade(chest.ChestGrade));
  icon->Sprite = look > 0 ? Sprite{FormatText("nearpinbox_{0:D2}", look)} : TbChestExtension::GetSprite(chest);
  tourText->SetText(FormatText(GameText("TOUR"), chest.Tour));
  goldText->SetText(FormatText(GameText("SHOP_CHEST_GOLD"), chest.GoldMin, chest.GoldMax));

  const std::array<std::int32_t, 3> counts = cardsIn(chest);
  const float league = 1 + float(TheUser().BonusCardByLeagueGrade()) * 0.01f;
  for (std::size_t i = 0; i < counts.size(); ++i) {
    cards[i]->SetActive(counts[i] > 0);
    // The league's bonus is a percentage and only the extra clubs are kept: 12 clubs at 20 percent
    // make 14.4, rounded to 14, so the line tells of 2 more.
    const auto extra = std::int32_t(std::round(league * float(counts[i]))) - counts[i];
    // The first line counts the clubs of all grades.
    std::string line = i == 0 ? FormatText(GameText("CHEST_CARDS"), counts[i])
                              : FormatText("{0}: x {1}", tblStringEx::GetClubGradeName(std::int32_t(i) + 1), counts[i]);
    line += " " + FormatText(GameText("LEAGUE_CARD_BONUS"), extra);
    cards[i]->SetText(line);
  }
  const std::string bonus = ShopChestGroupView::BonusText(chest);
  bonusText->SetActive(!bonus.empty());
  bonusText->SetText(bonus);
  infoButton->SetActive(!bonus.empty());
  if (Model->tbShop && PriceButton::IsFree(*Model->tbShop)) buttons->buyButton->ShowVideo();
}
