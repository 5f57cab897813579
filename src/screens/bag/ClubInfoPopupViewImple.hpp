#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.hpp"
#include "screens/bag/AbilityView.hpp"
#include "screens/bag/ClubFittingSlotView.hpp"
#include "screens/bag/ClubLevelTuner.hpp"
#include "screens/bag/ItemClubView.hpp"
#include "ui/BuyButton.hpp"

// All about a club: its card, its abilities with what the next level brings, the price of that level, and its fitting.
// Several popups have this component in them; each listens to the upgrade button itself.
class ClubInfoPopupViewImple : public Component {
 public:
  Ref<ItemClubView> itemClubView;
  Ref<Label> clubGrade;
  Ref<ClubLevelTuner> levelTuner;
  Ref<AbilityListView> abilities;
  std::vector<Ref<ClubFittingSlotView>> fittingSlots{3};
  Ref<Button> fittingButton;     // none where it would lead to the same popup
  Ref<Label> descriptionText;    // why the club can't be upgraded; none where nobody asks
  Ref<BuyButton> upgradeButton;  // none where the club is shown for something else
  Ref<Label> upgradeLevelText;   // the level that is bought, also while the player looks at another
  Ref<Label> upgradeGoldText;
  FIELDS(itemClubView, clubGrade, levelTuner, abilities, fittingSlots, fittingButton, descriptionText, upgradeButton,
         upgradeLevelText, upgradeGoldText)

  void SetInfo(const Ptr<ItemClub>& club);
  const Ptr<ItemClub>& Club() const { return _club; }
  // The price of an upgrade, as "1,500", with a coin before it unless only digits are wanted. Empty without a price.
  static std::string GetUpgradeGoldString(const ItemClub& club, bool onlyDigit);

  void OnWake() override;
  void OnEnable() override;

 private:
  // Shows the club. `as` is the club itself, or what it would be at another level.
  void show(const Ptr<ItemClub>& as);
  void showUpgrade();
  void describe(const ItemClub& as);
  void showTuned(const Ptr<ItemClub>& as);
  bool isToBeFound() const;

  Ptr<ItemClub> _club;
};
