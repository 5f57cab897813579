#pragma once

#include <cstdint>

#include "engine/Maybe.hpp"
#include "engine/Signal.hpp"
#include "foundation/Singleton.hpp"
#include "protocol/BattleEnums.hpp"
#include "screens/bag/ItemClub.hpp"

class BagViewModel;
class ClubComparePopupViewModel;
class ClubInfoPopupViewModel;
class ClubUpgradePopupViewModel;
class EquipModel;

// Does what the player wants done in the bag: opens the popup of a club, and asks the server for upgrades and changes.
// The bag itself changes when the server answers.
class BagViewController : public Singleton<BagViewController> {
 public:
  using CLUB_TYPE = PinewickRTNetClass::CLUB_TYPE;

  BagViewController();
  ~BagViewController() override;

  // Tells which club of the bag was tapped; 0 when something else now matters.
  Signal<std::int32_t> WhenEquipClubClicked;
  void EquipClubClick(std::int32_t clubIndex) { WhenEquipClubClicked.Raise(clubIndex); }

  // Shows a club: alone if it is in the bag, else beside the one that is there. A club that the player doesn't own is
  // given by its own index, after that of any club of its type; it is shown at a level, with options.
  void Popup(std::int32_t clubIndex, std::int64_t clubUid, std::int32_t targetClubIndex = 0,
             std::int32_t otherTargetInitLevel = -1, const ItemClub::ClubFittingOptions& options = {});

  // Upgrades a club, if the player has gold enough. Otherwise he is offered some.
  void UpgradeClub(CLUB_TYPE type, std::int64_t uid);
  Signal<> WhenUpgradeClubReq;  // an upgrade was asked for
  void ChangeClub(CLUB_TYPE type, std::int64_t clubUid);
  void ClickEquipBall(std::int32_t ballIndex);

 protected:
  void OnInstance() override;

 private:
  void selectEquipped();
  void update(const Maybe<PinewickCommon::UserItem>& item, bool isUpgrade);

  Ptr<BagViewModel> _bag;
  Ptr<EquipModel> _equipment;
  Ptr<ClubInfoPopupViewModel> _info;
  Ptr<ClubComparePopupViewModel> _compare;
  Ptr<ClubUpgradePopupViewModel> _upgrade;
  Subscriptions _subscriptions;
};
