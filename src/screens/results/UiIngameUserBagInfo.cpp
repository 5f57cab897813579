/*
 * Fills a popup with a player's profile and the clubs, ball and hole of a match. The button reuses
 * the popup that exists or makes one from its template, and OpenPopup then fills the parts it has
 * data for. ClubsOf sorts out what may be shown before showBag spreads it over the item views.
 */
#include "screens/results/UiIngameUserBagInfo.hpp"

#include <set>

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"
#include "foundation/LocalPlayer.hpp"
#include "hud/HoleInfoAndMiniMap.hpp"
#include "match/MatchManager.hpp"
#include "screens/social/UserProfilePopup.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/tblStringEx.hpp"
#include "tables/rows/Tours.hpp"

COMPONENT(UiIngameUserBagInfo, "InGame/BagInfoPopup")
COMPONENT(UiIngameUserBagInfoButton)

void UiIngameUserBagInfo::OpenPopup(const Maybe<ZRGameResult>& result, const Maybe<UserSocialDetail>& player) {
  if (player) showPlayer(*player);
  // showBag reads the equipment without a further test, so it must be present here.
  if (result && result->ResultEquipItem) showBag(*result);
  SetActive(true);
}

void UiIngameUserBagInfo::showPlayer(const UserSocialDetail& player) {
  uiGolfUserProfile->SetUserSocialDetail(player);
  userName->SetText(Verbatim(player.Nickname.OrEmpty()));
  uiClanIconView->Initiailze(player.ClanInfo);
}

UiIngameUserBagInfo::Clubs UiIngameUserBagInfo::ClubsOf(const PinewickRTNetClass::ResultEquipItem& equipment) {
  const auto table = TheTables().ClubDatas();
  std::set<std::int32_t> known;
  Clubs clubs;
  for (const auto& item : equipment.BagClubs.OrEmpty()) {
    const bool isClub = item && item->ItemType == PinewickCommon::ZRItemType::CLUB;
    // The insertion stands last, so only clubs found in the table are remembered. The IDs 5, 5, 9
    // give 5 and 9 in the order of the bag; without a table the result is empty.
    if (isClub && table && table->TryGetValue(item->ItemID) && known.insert(item->ItemID).second)
      clubs.push_back(*item);
  }
  return clubs;
}

// Shows a player's bag. Places without a club stay away.
void UiIngameUserBagInfo::showBag(const ZRGameResult& result) {
  const auto& equipment = *result.ResultEquipItem;
  const bool mine = LocalPlayer::Instance().Is(result.UID);
  const Clubs clubs = ClubsOf(equipment);
  // Without this, size() - 1 would wrap round to a huge number.
  if (userProfileItemView.empty()) return;
  const std::size_t last = userProfileItemView.size() - 1;
  // The last view is kept for the ball. With nine views and three clubs, views 0 to 2 are filled,
  // 3 to 7 hidden and 8 shows the ball; clubs beyond the eighth are not shown.
  for (std::size_t i = 0; i < last; ++i) {
    userProfileItemView[i]->SetActive(i < clubs.size());
    if (i >= clubs.size()) continue;
    UiUserProfileItemView::Options options;
    const auto* const fitted = equipment.ClubFittingOptions.OrEmpty().Find(clubs[i].ItemID);
    // A club without fitting options is still shown, with an empty list.
    if (fitted != nullptr) {
      for (const auto& option : fitted->OrEmpty()) {
        if (option) options.push_back(*option);
      }
    }
    userProfileItemView[i]->Initialize(REWARD_TYPE::CLUB, mine, clubs[i].ItemID, clubs[i].upgradeLevel, options);
  }
  userProfileItemView[last]->Initialize(REWARD_TYPE::BALL, mine, equipment.BallIdx, 0, {});
  HoleInfoAndMiniMap::SetCourseNameToText(MatchManager::GetCourseIdxFromHoleNo(equipment.Hole), courseNameLocal);
  // The last two digits of the hole number are the hole on its course, so 1207 is shown as 7.
  holeInfo->SetText(FormatText("{0} {1} / {2} {3}", GameText("COMMON_HOLE"), equipment.Hole % 100,
                               GameText("COMMON_PAR"), equipment.Par));
}

void UiIngameUserBagInfoButton::OnClickUserBagInfoButton(const Maybe<PinewickRTNetClass::ZRGameResult>& result,
                                                         const Maybe<PinewickCommon::UserSocialDetail>& player) {
  Object().SetIndex(-1);
  Ref<UiIngameUserBagInfo> popup = UiIngameUserBagInfo::Instance();
  if (!popup) popup = uiIngameUserBagInfoTemplate.Make(&Object());
  popup->OpenPopup(result, player);
}
