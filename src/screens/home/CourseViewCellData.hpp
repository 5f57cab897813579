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

// What one card of the choice of tours knows, and the two ways that lead on from the card: into a match, and to the
// star chest. The player's stars are kept up to date for as long as anybody shows the card.
class CourseViewCellData {
 public:
  using ZRGameMode = PinewickCommon::ZRGameMode;
  struct Callbacks {
    Callback<std::int32_t> onClickTourInfoClick;  // called with the tour
    Callback<Ref<SceneObject>> onFocusing;        // called when the card with this place on it comes to the middle
  };

  // `nowTrophyMax` is the highest number of trophies that the player ever had, `tourTrophy` his trophies on this tour.
  CourseViewCellData(golf::TbTour tour, ZRGameMode mode, std::int32_t nowTrophyMax, std::int32_t tourTrophy,
                     Callbacks callbacks, float driverPower);
  virtual ~CourseViewCellData();

  const golf::TbTour TourData;
  const ZRGameMode GameMode;
  bool IsLock = false;
  Maybe<std::string> NeedTrophy;  // trophies that are missing
  const std::int32_t TourTrophy;
  bool NeedShowUnlockAni = false;  // the player has just reached the tour
  const float DriverPower;
  const Callbacks Calls;

  // Asks for a match. False when nothing was asked; then the player has been told why.
  virtual bool OnPlayButtonClick(std::int32_t tour);

  // --- The star chest
  const Property<std::int32_t>& Star() const { return _starProperty; }
  const Property<std::int32_t>& StarChestIndex() const {
    return _starChestIndexProperty;
  }                                // a row of the chests' table
  Signal<> WhenBoxAppearAniStart;  // a new chest has come
  bool HasEnoughStarPoint() const { return _starProperty >= TourData.RequireStarToOpenBox; }
  static bool HasKey();
  static void ActiveKeyBuyPopup();
  // Asks the server for what is in the star chest. False when the player can't open it.
  bool OnStarChestClick();
  static void GetItemTourStarChestReq(std::int32_t tour);
  static std::int32_t DefaultTourChestGrade(std::int32_t tour);

 private:
  using Stars = Maybe<OrderedMap<std::int32_t, Maybe<PinewickCommon::TourStar>>>;

  void unlock(std::int32_t nowTrophyMax);
  void updateStars(const Stars& stars);
  void listenToChest();

  Property<std::int32_t> _starProperty;
  Property<std::int32_t> _starChestIndexProperty;
  Subscription _shown;  // waits until the player has seen what was in the chest
  Subscriptions _subscriptions;
};
