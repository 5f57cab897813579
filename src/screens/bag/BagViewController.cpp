/*
 * Stands between the popups and lists of the bag and the server. Requests go out from here after
 * checks against the models, and the answers come back through the signals of TheNetwork(), where
 * update brings them into the bag's model. The constructor only fetches the models; OnInstance
 * ties them together, so that a change of the equipped bag, the category or the bag's visibility
 * reaches the others. The subscriptions are kept in one member and last as long as it does.
 */
#include "screens/bag/BagViewController.hpp"

#include "gameclient/ClientNetworkManager.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "gameclient/StormleaUtil.hpp"
#include "protocol/game/Bag.hpp"
#include "screens/bag/BagViewModel.hpp"
#include "screens/bag/ClubPopupModels.hpp"
#include "screens/bag/EquipModel.hpp"
#include "screens/shop/ShopConfirmPopupViewModel.hpp"
#include "tables/TableManager.hpp"
#include "ui/ViewModelContainer.hpp"

BagViewController::BagViewController() {
  ViewModelContainer& models = TheModels();
  _bag = models.SafeResolve<BagViewModel>();
  _equipment = models.SafeResolve<EquipModel>();
  _info = models.SafeResolve<ClubInfoPopupViewModel>();
  _compare = models.SafeResolve<ClubComparePopupViewModel>();
  _upgrade = models.SafeResolve<ClubUpgradePopupViewModel>();
}
BagViewController::~BagViewController() = default;

void BagViewController::OnInstance() {
  _subscriptions += _equipment->EquipIndex.Subscribe([this](std::int32_t) { selectEquipped(); });
  _subscriptions += _equipment->currentSelectedCategory().Subscribe([this](EquipCategory) { EquipClubClick(0); });
  _subscriptions += _bag->VisibleProperty().Subscribe([this](bool visible) {
    if (!visible) _info->SetVisible(false);
  });
  const ClientNetworkManager& network = TheNetwork();
  _subscriptions += network.WhenClubUpgradeUpdate.Subscribe([this](const auto& item) { update(item, true); });
  _subscriptions += network.WhenClubUpdate.Subscribe([this](const auto& item) { update(item, false); });
  _subscriptions += StormleaUtil::WhenRestartIOSApp.Subscribe([] { Forget(); });
}

void BagViewController::selectEquipped() {
  // Passes each type's equipped uid to the group of that type; types that the bag has no group for
  // are skipped.
  for (const auto& [type, uid] : _equipment->CurrentEquipClubUids()) {
    if (const auto* group = _bag->ClubGroups().Find(type)) (*group)->SetSelectedUid(uid);
  }
}

// Takes what the server says of a club. The show of an upgrade begins with the old level, so it comes first.
void BagViewController::update(const Maybe<PinewickCommon::UserItem>& item, bool isUpgrade) {
  const Ptr<ItemClub> club = item ? _bag->TryGetValue(item->ItemIdx) : nullptr;
  // A refused upgrade arrives as an empty item and ends here, as does an item whose uid isn't the
  // one the bag holds for that index.
  if (!club || club->UID != item->ItemUID) return;
  if (isUpgrade) _upgrade->Upgrade(*club);
  _bag->UpdateClub(item->ItemIdx, item->ItemLevel, item->Quantity);
}

// --- Popups

void BagViewController::Popup(std::int32_t clubIndex, std::int64_t clubUid, std::int32_t targetClubIndex,
                              std::int32_t otherTargetInitLevel, const ItemClub::ClubFittingOptions& options) {
  const auto clubs = TheTables().ClubDatas();
  const CLUB_TYPE type = clubs ? clubs->GetClubType(clubIndex) : CLUB_TYPE::TYPE_COUNT;
  const std::int64_t* equippedUid = _equipment->CurrentEquipClubUids().Find(type);
  // Nothing opens for a type that has no equipped entry.
  if (!equippedUid) return;

  Ptr<ItemClub> target;
  // A uid of 0 together with a target index means a club made up for display, outside the bag's
  // own clubs.
  if (clubUid == 0 && targetClubIndex != 0) {
    target = ItemClub::ShownOnly(targetClubIndex, otherTargetInitLevel, options);
  } else {
    target = _bag->TryGetValueByUid(type, clubUid);
    // Falls back to the index when no club of the type has this uid, as with one that the player
    // doesn't have yet.
    if (!target) target = _bag->TryGetValue(type, clubIndex);
  }
  if (!target) return;
  if (clubUid == *equippedUid) return _info->SetInfo(target);
  // The uid was found by the type of clubIndex but is looked up here by the type of the target, so
  // the two must agree for the comparison to open.
  const Ptr<ItemClub> equipped = _bag->TryGetValueByUid(target->ClubEx().ClubType, *equippedUid);
  if (equipped) _compare->SetInfo(equipped, target, otherTargetInitLevel);
}

// --- Requests

void BagViewController::UpgradeClub(CLUB_TYPE type, std::int64_t uid) {
  const Ptr<ItemClub> club = _bag->TryGetValueByUid(type, uid);
  const Maybe<std::int32_t> price = club ? club->TryGetUpgradeGold() : std::nullopt;
  // No price, no request: this covers both an unknown club and one without an upgrade price.
  if (!price) return;
  // An upgrade can be started from either popup, so both are closed.
  const auto leave = [this] {
    _info->SetVisible(false);
    _compare->SetVisible(false);
  };
  if (!ShopConfirmPopupViewModel::CheckCurrency(PinewickGame::PriceType::Gold, *price, leave)) return;
  WhenUpgradeClubReq.Raise();
  PinewickGame::UpgradeClubReq request;
  request.ClubUID = club->UID;
  request.ClubIdx = club->Index();
  // The level in the model stays as it is until the answer reaches update.
  request.CurrentLevel = club->Level();
  request.RetryCount = 2;
  TheNetwork().RequestProtocolToGameServer(request);
}

void BagViewController::ChangeClub(CLUB_TYPE type, std::int64_t clubUid) {
  const Ptr<ItemClub> club = _bag->TryGetValueByUid(type, clubUid);
  const std::int64_t* equipped = _equipment->CurrentEquipClubUids().Find(type);
  // Asking again for the club already in use would change nothing, so no request is sent.
  if (!club || (equipped && *equipped == clubUid)) return;
  PinewickGame::SetGolfBagClubReq request;
  request.ClubUID = clubUid;
  request.ClubIdx = club->Index();
  // The request numbers bags from one higher than EquipIndex: index 0 is sent as 1.
  request.GolfBagIndex = _equipment->EquipIndex + 1;
  TheNetwork().RequestProtocolToGameServer(request);
}

void BagViewController::ClickEquipBall(std::int32_t ballIndex) {
  PinewickGame::ChoiceBallReq request;
  request.BallIdx = ballIndex;
  TheNetwork().RequestProtocolToGameServer(request);
  // Raised at once, without waiting for the answer, so BagView scrolls to the balls even if the
  // server then refuses.
  _bag->ClickEquipBall();
}
