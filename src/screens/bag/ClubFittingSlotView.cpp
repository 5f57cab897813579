/*
 * Draws a fitting slot: a star, a text and a gauge that tells how good the option is. Show and
 * Empty both move the gauge through fillTo, so that one fill at a time runs on it. ShowText stands
 * apart from them and needs only a label, which lets cards and rolling slots write an option
 * without touching star or gauge.
 */
#include "screens/bag/ClubFittingSlotView.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "pictures/CommonResourceContainer.hpp"
#include "screens/bag/ClubFittingRules.hpp"
#include "tables/lookups/ClubFitting.hpp"

COMPONENT(ClubFittingSlotView, "Bag/ClubFittingSlot")

using ClubFittingOption = ItemClub::ClubFittingOption;

namespace {

// How good an option is: its share of the best effect that an option of its kind can have.
float shareOf(const ClubFittingOption& option) {
  // The table's maximum is in hundredths: 300 means 3.0, so an effect of 1.5 fills half the gauge.
  // Without a maximum the gauge is full, which also avoids dividing by zero.
  const float best = TbClubFittingOptionEx::GetClubFittingOptionMax(option.ClubIdx, option.OptionType) * 0.01f;
  return best > 0 ? option.EffectValue / best : 1;
}

}  // namespace

void ClubFittingSlotView::Show(const ItemClub& club, const ClubFittingOption* option, float seconds) {
  const auto& pictures = CommonResourceContainer::Instance();
  starImage->Sprite = option && pictures ? pictures->GetClubFittingOptionTypeStarSprite(option->OptionType) : Sprite();
  starImage->SetActive(bool(starImage->Sprite));
  // Only an option that has just come is celebrated; a plain redraw passes no seconds.
  specialObject->SetActive(seconds > 0 && option && ClubFittingRules::IsSpecial(*option));
  ShowText(*text, club, option);
  if (option) gageImage->Color = CommonResourceContainer::GetClubFittingOptionTypeStarColor(option->OptionType);
  fillTo(option ? shareOf(*option) : 0, seconds);
}

void ClubFittingSlotView::Empty(float seconds) {
  specialObject->SetActive(false);
  fillTo(0, seconds);
}

void ClubFittingSlotView::fillTo(float share, float seconds) {
  // Also needed before the fill is set directly, or a running tween would go on to overwrite it.
  _filling.Kill();
  if (seconds <= 0) return gageImage->SetFill(share);
  _filling = FillTo(*gageImage, share, seconds);
}

void ClubFittingSlotView::ShowText(Label& label, const ItemClub& club, const ClubFittingOption* option) {
  constexpr const char *closed = "CLUB_FITTING_UI_03", *empty = "CLUB_FITTING_UI_04";
  if (!option) return label.SetTerm(TbClubFittingCostEx::GetClubFittingCost(club.Index()) ? empty : closed);
  const auto row = TbClubFittingOptionEx::GetClubFittingOption(club.Index(), option->OptionType, option->EffectGrade);
  const std::string_view format = PersonalUserData::GetClubFittingOptionTypeDecimalPoint(option->OptionType);
  label.SetParameter("0", FormatText(format, option->EffectValue), false);
  label.SetTerm(row ? row->FittingOptionInfo.OrEmpty() : closed);
}
