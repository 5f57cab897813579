/*
 * Compares the player's highest trophy count before and after each update of the user data, and
 * records the free-for-all tour whose threshold was crossed in between.
 */
#include "screens/home/CourseModel.hpp"

#include "engine/Stream.hpp"
#include "gameclient/PersonalUserData.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/TbTourEx.hpp"
#include "ui/SceneParts.hpp"

LASTING_MODEL(CourseModel)

CourseModel::CourseModel() {
  PersonalUserData& user = TheUser();
  const auto most = Stream(user.WhenUpdateUserData).Map([&user] { return user.TrophyMax; });
  _subscriptions += most.Pairs().Subscribe([this](std::int32_t before, std::int32_t now) { compare(before, now); });
}

void CourseModel::compare(std::int32_t before, std::int32_t now) {
  const auto tours = TheTables().TourDatas();
  const auto list = TheTables().TbTourList.Find(Number(PinewickCommon::ZRGameMode::FREE_FOR_ALL_BATTLE));
  if (!list || !tours) return;
  for (const std::int32_t number : list->TourList) {
    const auto tour = FindRow(*tours, number);
    if (!tour || tour->UnlockTotalTrophy <= 0) continue;
    // With a threshold of 300, going from 280 to 300 opens the tour, but 300 to 320 doesn't. If
    // one step crosses several thresholds, the last in the list is kept.
    if (before < tour->UnlockTotalTrophy && tour->UnlockTotalTrophy <= now) UnlockTour = number;
  }
}
