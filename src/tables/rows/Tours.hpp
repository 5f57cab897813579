/*
 * Plain rows for tours, the tour lists of game modes, courses, holes and the modes themselves,
 * with members named like the columns of a text table. Rows are linked by numbers instead of
 * pointers: a list holds tour numbers, a tour up to three course numbers, a course up to eighteen
 * hole numbers. File ties a row to its table, as the content code finds a table by comparing this
 * name. The rules in TableRules.cpp go by file and column names as well, so a renaming has to be
 * carried over there.
 */
#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

// PatchPack makes a patch list for each row of this table, even when none of the tour's courses
// has bundles to download.
struct TbTour {
  static constexpr const char* File = "tb_Tour";

  // The text table may hold the name of an enumerator here; NumberNamed turns it into the number.
  std::int32_t TourNo = 0;  // ZRTourType
  std::int32_t TourNameIdX = 0;
  Maybe<std::string> TourNameEn;
  // Keys of tb_Course. CheckKeys reports a number without a row, but passes over 0, -1 and an
  // empty cell.
  std::int32_t CourseIdX1 = 0, CourseIdX2 = 0, CourseIdX3 = 0;  // 0 for none
  std::int32_t TeeIdX = 0;                                      // 1 to 3
  float WindSpeedMin = 0;
  float WindSpeedMax = 0;
  std::int32_t CongratulationGoldRewards = 0;
  std::int32_t RewardTax = 0;
  std::int32_t UnlockTotalTrophy = 0;
  std::int32_t TrophyMax = 0;
  std::int32_t ScratchMoney = 0;  // gold stake of the four-player modes
  // Decides which table TrophyMaxRewardSubtype is checked against: tb_club for a club, tb_ball for
  // a ball, tb_Chest for a box, tb_profile_layout_item for a profile frame. Subtypes of other
  // kinds aren't checked.
  std::int32_t TrophyMaxRewardType = 0;
  std::int32_t TrophyMaxRewardSubtype = 0;
  std::int32_t TrophyMaxRewardValue = 0;
  // Both ends of the range have to be keys of tb_Chest, unless they are 0.
  std::int32_t TrophyMaxRewardChestIdXMin = 0;
  std::int32_t TrophyMaxRewardChestIdXMax = 0;
  Maybe<std::string> BgName;
  Maybe<std::string> RibbonName;
  Maybe<std::string> TitleImageName;
  Maybe<std::string> MainImageName;
  Maybe<std::string> TourFrameName;
  Maybe<std::string> LoadingImageName;
  std::int32_t RequireStarToOpenBox = 0;
  std::int32_t ArrowSpeedConst = 0;  // of the gauge
  std::int32_t RecommendedDistance = 0;
  std::int32_t TrainingTourUnlock = 0;   // shop item that opens practice here
  std::int32_t TourPackBasicCourse = 0;  // number of the background picture in the shop
  bool TourOn = false;
  std::int32_t TourCharacter = 0;  // only tours of kind 1 count for the highest open tour
  // Repeats the members in the order of their declaration, so a new member has to be entered here
  // as well.
  FIELDS(TourNo, TourNameIdX, TourNameEn, CourseIdX1, CourseIdX2, CourseIdX3, TeeIdX, WindSpeedMin, WindSpeedMax,
         CongratulationGoldRewards, RewardTax, UnlockTotalTrophy, TrophyMax, ScratchMoney, TrophyMaxRewardType,
         TrophyMaxRewardSubtype, TrophyMaxRewardValue, TrophyMaxRewardChestIdXMin, TrophyMaxRewardChestIdXMax, BgName,
         RibbonName, TitleImageName, MainImageName, TourFrameName, LoadingImageName, RequireStarToOpenBox,
         ArrowSpeedConst, RecommendedDistance, TrainingTourUnlock, TourPackBasicCourse, TourOn, TourCharacter)
};

// The tours that one game mode offers, in this order; 0 is skipped.
struct TbTourList {
  static constexpr const char* File = "tb_TourList";

  std::int32_t ModeIdX = 0;  // ZRGameMode
  // One rule for "Tour*" covers all twenty: each may hold the key of a tb_Tour row or the name of
  // its ZRTourType.
  std::int32_t Tour1 = 0, Tour2 = 0, Tour3 = 0, Tour4 = 0, Tour5 = 0, Tour6 = 0, Tour7 = 0, Tour8 = 0, Tour9 = 0,
               Tour10 = 0, Tour11 = 0, Tour12 = 0, Tour13 = 0, Tour14 = 0, Tour15 = 0, Tour16 = 0, Tour17 = 0,
               Tour18 = 0, Tour19 = 0, Tour20 = 0;
  FIELDS(ModeIdX, Tour1, Tour2, Tour3, Tour4, Tour5, Tour6, Tour7, Tour8, Tour9, Tour10, Tour11, Tour12, Tour13, Tour14,
         Tour15, Tour16, Tour17, Tour18, Tour19, Tour20)
};

// The step from a tour to its holes. PatchPack hands this row and the hole table to GetCourseNames
// to learn which courses the patch of a tour must bring along.
struct TbCourse {
  static constexpr const char* File = "tb_Course";

  std::int32_t CourseNo = 0;
  // 7 stands for the text HOME_COURSE_NAME7, which has to be a key of the string table.
  std::int32_t CourseNameIdX = 0;  // number within the text key
  std::int32_t HoleIdX01 = 0, HoleIdX02 = 0, HoleIdX03 = 0, HoleIdX04 = 0, HoleIdX05 = 0, HoleIdX06 = 0, HoleIdX07 = 0,
               HoleIdX08 = 0, HoleIdX09 = 0, HoleIdX10 = 0, HoleIdX11 = 0, HoleIdX12 = 0, HoleIdX13 = 0, HoleIdX14 = 0,
               HoleIdX15 = 0, HoleIdX16 = 0, HoleIdX17 = 0, HoleIdX18 = 0;  // 0 for none
  Maybe<std::string> BgmBase;
  Maybe<std::string> BgmAmbient;
  FIELDS(CourseNo, CourseNameIdX, HoleIdX01, HoleIdX02, HoleIdX03, HoleIdX04, HoleIdX05, HoleIdX06, HoleIdX07,
         HoleIdX08, HoleIdX09, HoleIdX10, HoleIdX11, HoleIdX12, HoleIdX13, HoleIdX14, HoleIdX15, HoleIdX16, HoleIdX17,
         HoleIdX18, BgmBase, BgmAmbient)
};

struct TbHole {
  static constexpr const char* File = "tb_Hole";

  std::int32_t HoleNo = 0;
  std::int32_t HoleNameIdX = 0;  // hole number that the player sees
  Maybe<std::string> ProfileFrameName;
  // Also tells where the scene is looked for: what stands before the first H is the course folder.
  // C02H05 has to be in resources/Scenes or in courses/C02, each time as C02H05.scene.
  Maybe<std::string> HoleSceneFileName;
  std::int32_t HoleSceneFileVer = 0;
  std::int32_t Par = 0;
  float DistanceTee1 = 0, DistanceTee2 = 0, DistanceTee3 = 0;
  float HoleCupX = 0;
  float HoleCupY = 0;
  float HoleCupZ = 0;
  Maybe<std::string> HolePreviewImageName;
  bool HoleWidEFilter = false;
  std::int32_t HoleWidEFilterSize = 0;  // in thousandths
  FIELDS(HoleNo, HoleNameIdX, ProfileFrameName, HoleSceneFileName, HoleSceneFileVer, Par, DistanceTee1, DistanceTee2,
         DistanceTee3, HoleCupX, HoleCupY, HoleCupZ, HolePreviewImageName, HoleWidEFilter, HoleWidEFilterSize)
};

struct TbMode {
  static constexpr const char* File = "tb_Mode";

  // Other tables refer to a mode by this number; columns with such a rule, like Mode in
  // tb_Entry_Fee, take the enumerator's name too.
  std::int32_t ModeIdX = 0;  // ZRGameMode
  std::int32_t ModeNameIdX = 0;
  // A key of the string table, not the text that is shown; the same goes for OpenDescription.
  Maybe<std::string> ModeName;
  Maybe<std::string> MenuType;
  Maybe<std::string> OpenDescription;
  std::int32_t DsiplayOrder = 0;
  std::int32_t DsiplayCenterSort = 0;
  std::int32_t DoubleUp = 0;
  std::int32_t ModeLock = 0;
  std::int32_t UserMin = 0;  // to start a friend room
  std::int32_t UserMax = 0;  // players of a match
  std::int32_t UserTotalMax = 0;
  std::int32_t ShotModeTurn = 0;
  std::int32_t NearpinModeTurn = 0;
  std::int32_t BettingLock = 0;
  std::int32_t ScratchLock = 0;  // 1: played for the tour's ScratchMoney
  std::int32_t MissionLock = 0;
  std::int32_t Mission1Level = 0, Mission2Level = 0, Mission3Level = 0;
  std::int32_t RoundCount = 0;
  std::int32_t TourBoxOn = 0;
  std::int32_t PlayLimitTime = 0;
  bool UseOpenPopup = false;
  Maybe<std::string> ModeImage;
  std::int32_t BotMatchingTable = 0;
  Maybe<std::string> UsingPar;
  bool OvertimePlay = false;
  FIELDS(ModeIdX, ModeNameIdX, ModeName, MenuType, OpenDescription, DsiplayOrder, DsiplayCenterSort, DoubleUp, ModeLock,
         UserMin, UserMax, UserTotalMax, ShotModeTurn, NearpinModeTurn, BettingLock, ScratchLock, MissionLock,
         Mission1Level, Mission2Level, Mission3Level, RoundCount, TourBoxOn, PlayLimitTime, UseOpenPopup, ModeImage,
         BotMatchingTable, UsingPar, OvertimePlay)
};

}  // namespace golf
