/*
 * Plays a device that records the pending notices, and checks when NotificationManager sets and
 * clears them. A change of the keys moves the notice about full keys, while pausing or quitting
 * sets the whole group of three and coming back clears it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "gameclient/PersonalUserData.hpp"
#include "protocol/common/Tours.hpp"
#include "screens/home/NotificationManager.hpp"
#include "sdk/LocalNotifications.hpp"
#include "sdk/ThreadSafeDispatcher.hpp"
#include "support/Lobby.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/Balance.hpp"

using testing::ElementsAre;
using testing::Pair;

TEST(NotificationManager, SaysWhenTheKeysAreFull) {
  struct : LocalNotifications {
    // Kept in seconds, to compare with NextRefreshRemainSec.
    void Set(const LocalNotice& notice) override { Times[notice.Id] = notice.DelayMs / 1000; }
    void CancelPending(std::int32_t id) override { Times.erase(id); }
    std::map<int, std::int64_t> Times;
  } device;
  const UseHost<LocalNotifications> use(device);
  Lobby lobby;
  NotificationManager& reminders = lobby.stage.Make<NotificationManager>();
  reminders.Initialize();
  PersonalUserData& player = TheUser();
  player.KeyCount = 1;
  PinewickCommon::TourStarChestKey keys;
  keys.NextRefreshRemainSec = 100;
  player.UpdateChestKey(keys);
  const auto balance = TheTables().TbBalance();
  // The next key takes the 100 seconds from the server, and each of the others a full creation
  // time. With a maximum of 3 and 1000 seconds a key, that would be 100 + 2 * 1000 = 2100.
  const int others = (balance->TOUR_BOX_KEY_MAX - 1) * balance->TOUR_BOX_KEY_CREATION_TIME;
  EXPECT_THAT(device.Times, ElementsAre(Pair(1, 100 + others)));
  // Writing the count alone already takes back the pending notice.
  player.KeyCount = 1;
  EXPECT_TRUE(device.Times.empty());
  reminders.OnPause(true);
  EXPECT_EQ(device.Times.size(), 3u);
  reminders.OnPause(false);
  EXPECT_TRUE(device.Times.empty());
  // Quitting has to set the notices by itself, as no pause came before it.
  Norvik::ThreadSafeDispatcher::WhenQuitting.Raise();
  EXPECT_EQ(device.Times.size(), 3u);
}
