/*
 * Turns a club's level, fitting and table limits into a row of text and stacked gauges for each
 * ability. The list view sets a row's ability and preview flag first, because the row's own
 * SetModel reads both. The row then looks up the club's status now, after the added levels and at
 * its best, and puts all the amounts on one range, so that the lengths of its gauges can be
 * compared.
 */
#include "screens/bag/AbilityView.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/maths/Math.hpp"
#include "engine/text/Text.hpp"
#include "screens/bag/ItemClub.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "ui/AbilityKeys.hpp"

COMPONENT(AbilityView, "Bag/Ability")
COMPONENT(AbilityListView)

namespace {

// The lowest value that the gauges of an ability show, and the span from there to the highest.
struct BarRange {
  float Low = 0, Span = 0;

  BarRange(const ItemClub& club, CLUB_ABIL_TYPE ability) {
    float bottom = 0, top = 100;
    if (ability == CLUB_ABIL_TYPE::NONE) {
      top = 0;
    } else if (ability == CLUB_ABIL_TYPE::BALL_GUIDE) {
      top = 4.5f;
    } else if (ability == CLUB_ABIL_TYPE::POWER) {
      const auto clubs = TheTables().ClubDatas();
      bottom = clubs->TryGetMinPower(club.ClubEx().ClubType).ValueOr(0);
      top = clubs->TryGetMaxPower(club.ClubEx().ClubType).ValueOr(0);
    }
    // Low lies a little under the bottom, so that the weakest club still shows a bit of gauge.
    // With powers from 200 to 300, Low is 190 and Span 110, and a power of 200 fills 10/110 before
    // the curve.
    Low = bottom * 0.95f;
    Span = top - Low;
  }
};

}  // namespace

void AbilityView::OnWake() {
  Listen(VisibleNext, [this](bool visible) {
    nextAbilValueText->SetActive(visible);
    nextValueImage->SetActive(visible);
  });
}

float AbilityView::GetValue(const Ptr<TbClubStatusEx>& status) const {
  const float* value = status ? status->Abils.Find(abilType) : nullptr;
  return value ? *value : 0;
}

void AbilityView::SetModel(const ItemClub& club, int addLevel) {
  const auto statuses = TheTables().ClubStatusDatas();
  const Ptr<TbClubStatusEx> now = club.StatusAt(club.Level());
  const Ptr<TbClubStatusEx> best = statuses ? statuses->TryGetMaxValue(club.Index()) : nullptr;
  // Without a status for the current level or a best one, the row keeps what it showed before.
  if (!now || !best) return;
  const float value = GetValue(now), fitting = club.GetClubFittingOption(abilType);
  const bool looksAhead = VisibleNext && !club.IsMaxLevel();
  // Without a preview, or at the top level, next equals value, and the comparisons below then
  // clear the difference and the next gauge.
  const float next = looksAhead ? GetValue(club.StatusAt(club.Level() + addLevel)) : value;
  const auto fillOf = [&, range = BarRange(club, abilType)](float amount) {
    // The span is 0 for NONE, or when the table has no powers for the type, and must not be
    // divided by.
    return range.Span == 0 ? 0 : curve.Evaluate(Math::Clamp01((amount - range.Low) / range.Span));
  };
  abilNameText->SetTerm(ClubAbilValueToStringKey::ToStringKey(abilType));
  abilValueText->SetText(GetAbilValueText(abilType, value + fitting));
  fittedGround->SetActive(fitting > 0);
  abilValueText->Color = fitting > 0 ? fittedColor : Color{1, 1, 1, 1};
  SetNextAbilString(next == value ? "" : GetAbilValueText(abilType, next - value));
  curValueImage->SetFill(fillOf(value));
  upgradeImage->SetFill(0);
  nextValueImage->SetFill(next == value ? 0 : fillOf(next));
  // Counts from the previewed level: with next at 60 and a fitting of 5 it reaches to 65, and the
  // gauges in front leave just the last 5 in sight.
  fittingPlusImage->SetFill(fitting > 0 ? fillOf(next + fitting) : 0);
  maxValueImage->SetFill(fillOf(GetValue(best) + fitting));
}

std::string AbilityView::GetAbilValueText(CLUB_ABIL_TYPE ability, float value) {
  switch (ability) {
    case CLUB_ABIL_TYPE::ACCURACY:
    case CLUB_ABIL_TYPE::IMPACT:
    case CLUB_ABIL_TYPE::TOP_SPIN:
    case CLUB_ABIL_TYPE::BACK_SPIN:
    case CLUB_ABIL_TYPE::CURL:
      return ToText(std::min(value, 100.0f), "0.#");
    case CLUB_ABIL_TYPE::BALL_GUIDE:
      return ToText(std::min(value, 5.0f), "0.00");
    default:
      return ToText(value, "0.#");
  }
}

void AbilityView::SetNextAbilString(const std::string& difference) {
  nextAbilValueText->SetText(difference.empty() ? "" : "+" + difference);
}

void AbilityListView::SetModel(const ItemClub& club, int addLevel) {
  for (std::size_t i = 0; i < rows.size(); ++i) {
    // More rows than visible abilities would make at() throw.
    rows[i]->abilType = AbilityView::VISIBLE_ABILITY.at(i);
    rows[i]->VisibleNext = addLevel > 0;
    rows[i]->SetModel(club, addLevel);
  }
}
