/*
 * Holds the state behind the club popups and tells their views by signals when to draw. Opening
 * stores the club and raises it; an upgrade goes to BagViewController, and the answer from the
 * network leads to another Refresh. Answers to a fitting are matched by club index and written
 * into the club objects the popups hold. Dispose ends the network subscriptions, whose callbacks
 * capture the model.
 */
#include "screens/bag/ClubPopupModels.hpp"

#include "engine/Stream.hpp"
#include "gameclient/ClientNetworkManager.hpp"
#include "protocol/game/Bag.hpp"
#include "protocol/game/Result.hpp"
#include "screens/bag/BagViewController.hpp"
#include "screens/bag/ItemClub.hpp"
#include "tables/lookups/ClubStatusDatas.hpp"
#include "ui/SceneParts.hpp"
#include "ui/SoundManager.hpp"

LASTING_MODEL(ClubInfoPopupViewModel)
LASTING_MODEL(ClubComparePopupViewModel)
LASTING_MODEL(ClubUpgradePopupViewModel)

namespace {

// Refreshes a popup after an upgrade, once the show of that has begun.
Subscription afterUpgrade(std::function<void()> refresh) {
  // First() makes the subscription serve a single upgrade, so each call of Upgrade has to
  // subscribe again.
  return Stream(TheNetwork().WhenClubUpgradeUpdate)
      .First()
      .Delay(1)
      .Subscribe([refresh = std::move(refresh)](const auto&) { refresh(); });
}

// Calls back with the clubs' index and new options when a club was fitted.
template <class Function>
Subscription whenFitted(Function function) {
  return TheNetwork().WhenFittingClubRes.Subscribe([function](const auto& answer) {
    const auto& options = answer->FittingClubOptions;
    // The club's index is read from the first option alone, so a failed answer, an empty list or a
    // null first entry is dropped.
    if (answer->Result != PinewickGame::Result::OK || options.OrEmpty().empty() || !options->front()) return;
    function(options->front()->ClubIdx, options);
  });
}

// Gives a club its new options, if it is the one that was fitted. False for any other.
bool takeOptions(const Ptr<ItemClub>& club, std::int32_t index, const ItemClub::ClubFittingOptions& options) {
  // The null check matters because an answer can come before a popup was given a club.
  if (!club || club->Index() != index || !club->AvailableFitting) return false;
  club->clubFittingOptions = options;
  return true;
}

}  // namespace

void ClubPopupModel::SetInfo(Ptr<ItemClub> club) {
  // A null club changes nothing: the popup neither opens nor loses the club it has.
  if (!club) return;
  _club = std::move(club);
  SetVisible(true);
  Refresh();
}

// --- Information

ClubInfoPopupViewModel::ClubInfoPopupViewModel() {
  _fitting = whenFitted([this](std::int32_t index, const auto& options) {
    // The order of the test matters: a hidden popup doesn't even take the options, and a club that
    // isn't the fitted one causes no redraw.
    if (Visible() && takeOptions(Club(), index, options)) Refresh();
  });
}

void ClubInfoPopupViewModel::Upgrade() {
  // Needs a club from an earlier SetInfo, as Club() is used without a null check.
  BagViewController::Instance().UpgradeClub(Club()->ClubEx().ClubType, Club()->UID);
  _upgrade = afterUpgrade([this] {
    if (Visible()) Refresh();
  });
}

void ClubInfoPopupViewModel::Dispose() {
  _fitting.End();
  _upgrade.End();
}

// --- Comparison

ClubComparePopupViewModel::ClubComparePopupViewModel() {
  _fitting = whenFitted([this](std::int32_t index, const auto& options) {
    if (!Visible()) return;
    // Both clubs are tested on their own, and only the side that was fitted is drawn again.
    if (takeOptions(_equipped, index, options)) WhenSetMyInfo.Raise(_equipped);
    if (takeOptions(_target, index, options)) setTarget();
  });
}

void ClubComparePopupViewModel::SetInfo(Ptr<ItemClub> equipped, Ptr<ItemClub> target, std::int32_t targetLevel) {
  SetVisible(true);
  _equipped = std::move(equipped);
  _target = std::move(target);
  // Has to be set before Refresh, which hands the target to the listeners. The target must not be
  // null.
  _target->initLevel = targetLevel;
  Refresh();
}

void ClubComparePopupViewModel::Refresh() {
  WhenSetMyInfo.Raise(_equipped);
  setTarget();
}

void ClubComparePopupViewModel::setTarget() {
  WhenSelectButtonEnabled = _target->UID != 0;
  WhenSetTargetInfo.Raise(_target);
}

void ClubComparePopupViewModel::Upgrade(bool isEquipedClub) {
  const Ptr<ItemClub>& club = isEquipedClub ? _equipped : _target;
  BagViewController::Instance().UpgradeClub(_equipped->ClubEx().ClubType, club->UID);
  _upgrade = afterUpgrade([this] {
    if (Visible()) Refresh();
  });
}

void ClubComparePopupViewModel::ChangeClub() {
  // setTarget sets this flag from the target's UID, so a club with UID 0 can't be put into the
  // bag.
  if (!WhenSelectButtonEnabled) return;
  SetVisible(false);
  BagViewController::Instance().ChangeClub(_target->ClubEx().ClubType, _target->UID);
}

void ClubComparePopupViewModel::Dispose() {
  _fitting.End();
  _upgrade.End();
}

// --- The show of an upgrade

ClubUpgradeInfo ClubUpgradeInfo::Of(const ItemClub& club) {
  // A club at level 3 with 12 cards and a price of 10 gives levels 3 to 4 and cards 12 to 2.
  ClubUpgradeInfo info{club.Index(), club.Level(), club.Level() + 1, club.Count(), club.Count()};
  info.StatusFrom = club.StatusAt(info.LevelFrom);
  info.StatusTo = club.StatusAt(info.LevelTo);
  // At the last level that has a row both ends are the same, so the abilities show no growth.
  // Without a row for the current level no cards are taken off.
  if (!info.StatusTo) info.StatusTo = info.StatusFrom;
  if (info.StatusFrom) info.CountTo -= info.StatusFrom->UpgradeCardCnt;
  return info;
}

void ClubUpgradePopupViewModel::Upgrade(const ItemClub& club) {
  if (const auto& sounds = SoundManager::Instance()) sounds->PlayEffectSoundWithDelay(0.5f, "CLUB_UPGRADE_01");
  const ClubUpgradeInfo info = ClubUpgradeInfo::Of(club);
  // Opens the popup before the signal, because the view starts its show on hearing WhenUpgradeClub
  // and stops it when disabled.
  SetVisible(true);
  WhenUpgradeClub.Raise(info);
}
