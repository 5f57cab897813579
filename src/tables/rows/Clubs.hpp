#pragma once

#include <cstdint>
#include <string>

#include "engine/Fields.hpp"
#include "engine/Maybe.hpp"

namespace golf {

struct TbClub {
  static constexpr const char* File = "tb_club";

  std::int32_t ClubIdX = 0;
  std::int32_t ClubTypeIdX = 0;  // CLUB_TYPE
  std::int32_t ClubTypeNameIdX = 0;
  std::int32_t ClubNameIdX = 0;  // number within the text key
  std::int32_t GradeIdX = 0;
  Maybe<std::string> ClubResourceId;
  std::int32_t TourGradeIdX = 0;  // tour that unlocks the club
  std::int32_t MaxLevel = 0;      // 1 for a basic club, which is never upgraded
  Maybe<std::string> SwingSound;
  float SwingSoundVolume = 0;
  Maybe<std::string> ShotSound;
  float ShotSoundVolume = 0;
  float DropRate = 0;
  FIELDS(ClubIdX, ClubTypeIdX, ClubTypeNameIdX, ClubNameIdX, GradeIdX, ClubResourceId, TourGradeIdX, MaxLevel,
         SwingSound, SwingSoundVolume, ShotSound, ShotSoundVolume, DropRate)
};

// One club at one level.
struct TbClubStatus {
  static constexpr const char* File = "tb_club_status";

  std::int32_t IdX = 0;
  std::int32_t ClubIdX = 0;
  std::int32_t Level = 0;
  float Power = 0;
  std::int32_t Accuracy = 0;
  std::int32_t ImpAct = 0;
  std::int32_t TopSpin = 0;
  std::int32_t BackSpin = 0;
  std::int32_t Curl = 0;
  float BallGuidE = 0;
  std::int32_t UpgradeCardCnt = 0;  // to reach the next level
  std::int32_t UpgradeCost = 0;
  std::int32_t RevertCost = 0;
  FIELDS(IdX, ClubIdX, Level, Power, Accuracy, ImpAct, TopSpin, BackSpin, Curl, BallGuidE, UpgradeCardCnt, UpgradeCost,
         RevertCost)
};

// The club types allowed on one surface type, which is the row's key: 1 allows, 0 doesn't.
struct TbClubSelector {
  static constexpr const char* File = "tb_club_selector";

  std::int32_t TereainTypeIdX = 0;
  std::int32_t Type1W = 0, Type2W = 0, Type3W = 0, Type4W = 0, Type5W = 0;
  std::int32_t TypeHb = 0;
  std::int32_t Type3I = 0, Type4I = 0, Type5I = 0, Type6I = 0, Type7I = 0, Type8I = 0, Type9I = 0;
  std::int32_t TypePw = 0;
  std::int32_t TypeAw = 0;
  std::int32_t TypeSw = 0;
  std::int32_t TypeLp = 0;
  std::int32_t TypeMp = 0;
  std::int32_t TypeSp = 0;
  FIELDS(TereainTypeIdX, Type1W, Type2W, Type3W, Type4W, Type5W, TypeHb, Type3I, Type4I, Type5I, Type6I, Type7I, Type8I,
         Type9I, TypePw, TypeAw, TypeSw, TypeLp, TypeMp, TypeSp)
};

struct TbClubFittingCost {
  static constexpr const char* File = "tb_ClubFitting_Cost";

  std::int32_t ClubIdX = 0;
  std::int32_t NoRmalFittingCardCnt = 0;
  std::int32_t NoRmalFittingCost = 0;
  std::int32_t NoRmalFittngLevelMin = 0;
  std::int32_t FittingScrewCnt = 0;
  std::int32_t ScrewTicketId = 0;
  std::int32_t ScrewLevelMin = 0;
  std::int32_t OptionCnt = 0;
  FIELDS(ClubIdX, NoRmalFittingCardCnt, NoRmalFittingCost, NoRmalFittngLevelMin, FittingScrewCnt, ScrewTicketId,
         ScrewLevelMin, OptionCnt)
};

struct TbClubFittingOption {
  static constexpr const char* File = "tb_ClubFitting_Option";

  std::int32_t Index = 0;
  std::int32_t ClubIdX = 0;
  Maybe<std::string> FittingOptionInfo;
  std::int32_t OptionType = 0;  // CLUB_FITTING_OPTION_TYPE
  std::int32_t EffectGrade = 0;
  std::int32_t EffectMin = 0;  // in hundredths; also the step between the effects drawn
  std::int32_t EffectMax = 0;
  std::int32_t Augmenter = 0;
  std::int32_t SpecialEffectMin = 0;  // effect from which a drawn option is special; 0 for never
  FIELDS(Index, ClubIdX, FittingOptionInfo, OptionType, EffectGrade, EffectMin, EffectMax, Augmenter, SpecialEffectMin)
};

struct TbBall {
  static constexpr const char* File = "tb_ball";

  std::int32_t BallIdX = 0;
  Maybe<std::string> BallName;
  Maybe<std::string> BallDesc;
  Maybe<std::string> BallMaterialId;
  Maybe<std::string> BallResourceId;
  bool DefaultDisplay = false;  // listed in the bag even when the player has none
  std::int32_t Grade = 0;
  float OverPowerNeedleSpeed = 0;
  std::int32_t PowerLevel = 0;
  std::int32_t WindResistanceLevel = 0;
  std::int32_t SidESpinLevel = 0;
  std::int32_t ImpActLevel = 0;
  std::int32_t PowerLevelValue = 0;
  std::int32_t WindResistanceValue = 0;
  std::int32_t SidESpinValue = 0;
  std::int32_t ImpActValue = 0;
  FIELDS(BallIdX, BallName, BallDesc, BallMaterialId, BallResourceId, DefaultDisplay, Grade, OverPowerNeedleSpeed,
         PowerLevel, WindResistanceLevel, SidESpinLevel, ImpActLevel, PowerLevelValue, WindResistanceValue,
         SidESpinValue, ImpActValue)
};

// One ball of the random ball package, with the counts that its three sizes may give.
struct TbGachaBall {
  static constexpr const char* File = "tb_GachaBall";

  std::int32_t GachaballIdX = 0;
  std::int32_t BallIdX = 0;
  std::int32_t BallGrade = 0;
  std::int32_t Value1Min = 0;
  std::int32_t Value1Max = 0;
  std::int32_t Value2Min = 0;
  std::int32_t Value2Max = 0;
  std::int32_t Value3Min = 0;
  std::int32_t Value3Max = 0;
  std::int32_t DisplayG1 = 0, DisplayG2 = 0, DisplayG3 = 0;  // positions in the previews; 0 for not shown
  FIELDS(GachaballIdX, BallIdX, BallGrade, Value1Min, Value1Max, Value2Min, Value2Max, Value3Min, Value3Max, DisplayG1,
         DisplayG2, DisplayG3)
};

struct TbCurrencyIcon {
  static constexpr const char* File = "tb_Currency_Icon";

  std::int32_t IdX = 0;
  std::int32_t ItemType = 0;      // REWARD_TYPE
  std::int32_t ItemValueMin = 0;  // amounts of the icon, both ends included
  std::int32_t ItemValueMax = 0;
  Maybe<std::string> Icon;
  Maybe<std::string> BigIcon;
  Maybe<std::string> ItemName;
  FIELDS(IdX, ItemType, ItemValueMin, ItemValueMax, Icon, BigIcon, ItemName)
};

struct TbDeviceOption {
  static constexpr const char* File = "tb_deviceOption";

  Maybe<std::string> Device;
  std::int32_t Option = 0;  // graphic option level
  FIELDS(Device, Option)
};

struct TbChipsetOption {
  static constexpr const char* File = "tb_chipsetOption";

  Maybe<std::string> Chipset;
  std::int32_t Option = 0;  // graphic option level
  FIELDS(Chipset, Option)
};

struct TbDefaultSettingItem {
  std::int32_t IdX = 0;
  std::int32_t ItemClassIdX = 0;
  std::int32_t ItemIndex = 0;
  std::int32_t ItemType = 0;
  std::int32_t Value = 0;
  FIELDS(IdX, ItemClassIdX, ItemIndex, ItemType, Value)
};

}  // namespace golf
