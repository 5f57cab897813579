/*
 * Fills the panel that describes a club and decides whether it offers an upgrade or a fitting.
 * SetInfo keeps the club in _club and draws it; when the level tuner moves, showTuned draws the
 * club it hands over, while _club stays the base for the price and for the difference in levels.
 * The fitting button, the upgrade button and the description are optional, so they are checked
 * before use.
 */
#include "screens/bag/ClubInfoPopupViewImple.hpp"

#include "engine/ComponentKind.hpp"
#include "engine/text/Text.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/Replies.hpp"
#include "protocol/game/Bag.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "tables/lookups/ClubFitting.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "ui/SceneControler.hpp"
#include "ui/ViewModelContainer.hpp"

COMPONENT(ClubInfoPopupViewImple, "Bag/ClubInfo")

namespace {

// The two upper corners come first, then the two lower ones, so the colour changes only from top
// to bottom.
ColorGradient shaded(Color top, Color bottom) { return {top, top, bottom, bottom}; }

// Grades other than 2 and 3 share the grey.
ColorGradient gradientOf(std::int32_t grade) {
  if (grade == 3) return shaded({0.945f, 0.008f, 1, 1}, {0.769f, 0, 0.953f, 1});
  if (grade == 2) return shaded({1, 0.918f, 0.392f, 1}, {1, 0.690f, 0.118f, 1});
  return shaded({0.957f, 0.957f, 0.957f, 1}, {0.745f, 0.745f, 0.745f, 1});
}

// Whether this is the popup after a match, where the player can only look.
bool isAfterMatch() { return SceneControler::IsIn(SCENE_TYPE::RESULT); }

}  // namespace

void ClubInfoPopupViewImple::OnWake() {
  Listen(levelTuner->WhenTuned, &ClubInfoPopupViewImple::showTuned);
  if (fittingButton) {
    Listen(fittingButton->Clicked, [this] { TheModels().SafeResolve<ClubFittingPopupViewModel>()->SetInfo(_club); });
  }
  if (!upgradeButton) return;
  // Turned off as soon as an upgrade is asked for, so that a second tap can't ask again before the
  // reply.
  Listen(BagViewController::Instance().WhenUpgradeClubReq, [this] { upgradeButton->SetInteractable(false); });
  // Not before the show is over: whoever taps through it and on would buy the next level.
  const auto show = TheModels().SafeResolve<ClubUpgradePopupViewModel>();
  // Runs on the reply and whenever the show opens or closes, so the order of the two doesn't
  // matter: while the show is visible the button stays off. If no show opens, the reply alone
  // turns it on again.
  const auto comeOn = [this, show] { upgradeButton->SetInteractable(!show->Visible()); };
  Listen(Replies<PinewickGame::UpgradeClubRes>(), [comeOn](const auto&) { comeOn(); });
  Listen(show->VisibleProperty(), [comeOn](bool) { comeOn(); });
}

void ClubInfoPopupViewImple::OnEnable() {
  // The panel may have been hidden while an upgrade had its button turned off; it starts usable
  // again.
  if (upgradeButton) upgradeButton->SetInteractable(true);
}

void ClubInfoPopupViewImple::SetInfo(const Ptr<ItemClub>& club) {
  if (!club) return;
  _club = club;
  show(club);
  // Previews the gain of one level, if the club can be upgraded.
  abilities->SetModel(*club, club->CanUpgrade() ? 1 : 0);
  levelTuner->SetInfo(club);
  // An initLevel of -1 means that no level is preset. Any other is applied after SetInfo, which
  // gives the tuner its club.
  if (club->initLevel != -1) levelTuner->SetLevel(club->initLevel);
}

void ClubInfoPopupViewImple::showTuned(const Ptr<ItemClub>& as) {
  show(as);
  // The difference is counted from the real club: one at level 4 that is tuned to 7 passes 3.
  abilities->SetModel(*_club, as->Level() - _club->Level());
}

void ClubInfoPopupViewImple::show(const Ptr<ItemClub>& as) {
  const bool isFitted = bool(TbClubFittingCostEx::GetClubFittingCost(as->Index()));
  itemClubView->SetModel(as);
  itemClubView->selectedObject->SetActive(false);
  itemClubView->SetLockObjectActive(isToBeFound());
  clubGrade->SetText(tblStringEx::GetClubGradeName(as->Grade()));
  clubGrade->Gradient = gradientOf(as->Grade());
  // Has to run before describe, which looks at whether the upgrade button is active.
  showUpgrade();
  describe(*as);
  const bool canBeFitted = isFitted && as->AvailableFitting && !isToBeFound() && !isAfterMatch();
  if (fittingButton) fittingButton->SetActive(canBeFitted);
  for (std::size_t i = 0; i < fittingSlots.size(); ++i) {
    fittingSlots[i]->Show(*as, isFitted ? as->GetClubFittingOption(std::int32_t(i)) : nullptr);
  }
}

// Whether the player has yet to find the club. His own one counts, also while one of the shop is shown.
bool ClubInfoPopupViewImple::isToBeFound() const {
  Ptr<ItemClub> owned;
  if (_club->UID == 0) {
    owned = TheModels().SafeResolve<BagViewModel>()->TryGetValue(_club->Index());
  }
  const ItemClub& club = owned ? *owned : *_club;
  // A locked club counts only if it has a tour grade, since describe names that grade as the place
  // to find it.
  return ItemClubView::IsLocked(club) && !club.IsBasicItem() && club.ClubEx().TourGradeIdX != 0;
}

// --- The next level

void ClubInfoPopupViewImple::showUpgrade() {
  if (!upgradeButton) return;
  // Price and next level come from _club even while a tuned level is shown, because an upgrade
  // always starts from the level that the club really has.
  const Maybe<std::int32_t> price = _club->TryGetUpgradeGold();
  upgradeButton->SetActive(_club->CanUpgrade() && !isAfterMatch());
  upgradeLevelText->SetParameter("0", _club->Level() + 1);
  upgradeGoldText->SetText(GetUpgradeGoldString(*_club, false));
  // Gold equal to the price is enough, and a club without a price is never marked as too dear.
  const bool isTooDear = price && TheUser().Gold < *price;
  upgradeGoldText->Color = isTooDear ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1};
}

std::string ClubInfoPopupViewImple::GetUpgradeGoldString(const ItemClub& club, bool onlyDigit) {
  const Maybe<std::int32_t> price = club.TryGetUpgradeGold();
  if (!price) return "";
  // Groups the digits in thousands: 12500 becomes 12,500, behind a coin unless only the digits are
  // wanted.
  return (onlyDigit ? "" : R"(<sprite="coin_gem" name="coin"> )") + ToText(*price, "#,##0");
}

void ClubInfoPopupViewImple::describe(const ItemClub& as) {
  if (!descriptionText) return;
  const auto say = [this](const char* term, std::int32_t number = 0) {
    descriptionText->SetParameter("0", number, false);
    descriptionText->SetTerm(term);
    // The text shows only when no upgrade button is active, so the two never appear together.
    descriptionText->SetActive(!upgradeButton || !upgradeButton->Object().IsActiveSelf());
  };
  // The first case that fits wins, so the order matters: a basic club at its highest level is
  // still described as the beginner's club.
  if (as.IsBasicItem()) return say("BEGINNERS_CLUB");
  // Checks both, so a club that is merely tuned up to its highest level gets this text too.
  if (as.IsMaxLevel() || _club->IsMaxLevel()) return say("MAX_UPGRADE");
  if (isToBeFound()) return say("CLUB_FOUND_IN_TOUR_X", as.ClubEx().TourGradeIdX);
  if (as.ClubStatus() && as.RestCountToUpgrade() > 0 && as.UID != 0) {
    return say("CLUB_COLLECT_MORE", as.RestCountToUpgrade());
  }
  descriptionText->SetActive(false);
}
