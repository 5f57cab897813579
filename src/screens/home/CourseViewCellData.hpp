#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Callback.hpp"
#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Ref.hpp"
#include "engine/Signal.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/common/Tours.hpp"
#include "tables/rows/Tours.hpp"

class SceneObject;

// What one card of the choice of tours knows, and the two ways that lead on from it: into a match, and to the star
// chest. It follows the player's stars for as long as anybody shows it.
class CourseViewCellData {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;
  struct Callbacks {
    Callback<std::int32_t> onClickTourInfoClick;  // with the tour
    Callback<Ref<SceneObject>> onFocusing;        // the card with this place on it is in the middle now
  };

  // `nowTrophyMax` is the most that the player ever had, `tourTrophy` what he has on this tour.
  CourseViewCellData(golf::TbTour tour, ZRGameMode mode, std::int32_t nowTrophyMax, std::int32_t tourTrophy,
                     Callbacks callbacks, float driverPower);
  virtual ~CourseViewCellData();

  const golf::TbTour TourData;
  const ZRGameMode GameMode;
  bool IsLock = false;
  Maybe<std::string> NeedTrophy;  // that are missing
  const std::int32_t TourTrophy;
  bool NeedShowUnlockAni = false;  // the player has just reached it
  const float DriverPower;
  const Callbacks Calls;

  // Asks for a match. False when nothing was asked; the player knows why.
  virtual bool OnPlayButtonClick(std::int32_t tour);

  // --- The star chest
  const Property<std::int32_t>& Star() const { return starProperty; }
  const Property<std::int32_t>& StarChestIndex() const { return starChestIndexProperty; }  // a row of the chests
  Signal<> WhenBoxAppearAniStart;                                                          // there is a new chest
  bool HasEnoughStarPoint() const { return starProperty >= TourData.RequireStarToOpenBox; }
  static bool HasKey();
  static void ActiveKeyBuyPopup();
  // Asks for what is in it. False when the player can't open it.
  bool OnStarChestClick();
  static void GetItemTourStarChestReq(std::int32_t tour);
  static std::int32_t DefaultTourChestGrade(std::int32_t tour);

 private:
  using Stars = Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>>;

  void unlock(std::int32_t nowTrophyMax);
  void updateStars(const Stars& stars);
  void listenToChest();

  Property<std::int32_t> starProperty;
  Property<std::int32_t> starChestIndexProperty;
  Subscription _shown;  // waits until the player has seen what was in the chest
  Subscriptions _subscriptions;
};
