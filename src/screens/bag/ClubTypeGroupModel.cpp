/*
 * Keeps the selection within one type of clubs, as an index and as the IsSelected flag of each
 * club. A selection by uid is looked up first and then goes through SetSelectedIndex, so both stay
 * in step.
 */
#include "screens/bag/ClubTypeGroupModel.hpp"

#include <algorithm>

#include "screens/bag/EquipModel.hpp"
#include "ui/ViewModelContainer.hpp"

ClubTypeGroupModel::ClubTypeGroupModel(CLUB_TYPE type, Clubs clubs) : _type(type), _clubs(std::move(clubs)) {
  UpdateUid();
  // The type in the signal can be ignored: the uid of a club from another group isn't found here,
  // and the selection stays.
  _clubChanged = TheModels().SafeResolve<EquipModel>()->WhenClubChanged.Subscribe(
      [this](CLUB_TYPE, std::int64_t uid) { SetSelectedUid(uid); });
}

Ptr<ItemClub> ClubTypeGroupModel::TryGetValueByUid(std::int64_t uid) const {
  // Clubs that aren't owned have uid 0, so a search for it would find one of them.
  if (uid == 0) return nullptr;
  const auto found = std::find_if(_clubs.begin(), _clubs.end(), [&](auto& entry) { return entry.Value->UID == uid; });
  return found != _clubs.end() ? found->Value : nullptr;
}

void ClubTypeGroupModel::SetSelectedIndex(std::int32_t index) {
  _selected = index;
  for (const auto& [clubIndex, club] : _clubs) club->IsSelected = clubIndex == index;
}

void ClubTypeGroupModel::SetSelectedUid(std::int64_t uid) {
  if (const Ptr<ItemClub> club = TryGetValueByUid(uid)) SetSelectedIndex(club->Index());
}

void ClubTypeGroupModel::UpdateUid() {
  const bool hadOwned = _hasOwned;
  _hasOwned = std::any_of(_clubs.begin(), _clubs.end(), [](auto& entry) { return entry.Value->UID != 0; });
  // Goes on only when the group turns from no owned club to some; later calls leave the selection
  // alone.
  if (hadOwned || !_hasOwned) return;
  const std::int64_t* equipped = TheModels().SafeResolve<EquipModel>()->CurrentEquipClubUids().Find(_type);
  if (equipped) SetSelectedUid(*equipped);
}
