#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Maybe.hpp"
#include "engine/Ptr.hpp"
#include "engine/Routine.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/Sprite.hpp"
#include "foundation/SingletonMono.hpp"
#include "pictures/ClanIconColors.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/Reward.hpp"
#include "protocol/common/Tournaments.hpp"

struct Material;
namespace golf {
struct TbChest;
struct TbLeague;
}  // namespace golf

ENUM(CommonAtlasType, std::int32_t, Club, Ball, Tour, Chest, ItemCommon, League, Screw, Shop, TournamentIcon,
     NationalFlag, BallParticle, TournamentOthers, UserProfileFrame, LastestGame, ClanIcon)

struct MedalModel {
  Sprite medalIcon;
  PinewickCommon::TournamentHistory history;
};

// The pictures that all screens share, by what they show. None for a thing without a picture.
class CommonResourceContainer : public SingletonMono<CommonResourceContainer> {
 public:
  using TournamentStepType = PinewickCommon::TournamentStepType;

  ColorGradient gradientQualifying, gradientOpening, gradientFinal;  // for the steps of a tournament
  ColorGradient gradientGreen, gradientGrey, gradientPink, gradientBlue;
  std::vector<Sprite> packageResourceImages, packageClubImage;
  ClanIconColors clanIconColors;
  FIELDS(gradientQualifying, gradientOpening, gradientFinal, gradientGreen, gradientGrey, gradientPink, gradientBlue,
         packageResourceImages, packageClubImage, clanIconColors)

  // The images of packages by their names.
  SpriteAtlas packageResourceImagesDic, packageClubImagesDic;
  // The material of a profile's frame; none when it isn't built in.
  Ptr<Material> GetProfileMaterial(const std::string& name);

  // --- Atlases, which are loaded when they are first used
  Sprite GetSpriteFromAtlas(CommonAtlasType type, std::string_view name) { return GetAtlasByType(type).Find(name); }
  const SpriteAtlas& GetAtlasByType(CommonAtlasType type);  // empty when the atlas can't be had
  void ClearAtlasAll() { _commonAtlasContainer.clear(); }
  // Loads the atlases ahead, in a program that is set to preload.
  Routine LoadAtlasAsync();
  static inline bool PLAY_SOUND_PRELOAD = false;

  // --- Clubs and balls; grades go from 1, common, to 3, epic
  Sprite GetClubSprite(std::int32_t clubIndex);
  Sprite GetClubFramebyIdx(std::int32_t clubIndex);
  Sprite GetClubSmallFramebyIdx(std::int32_t clubIndex);
  Sprite GetClubFrameByGrade(std::int32_t grade);
  Sprite GetClubLevelFrameByGrade(std::int32_t grade);
  Sprite GetClubFittingOptionTypeStarSprite(std::int32_t optionType);
  static Color GetClubFittingOptionTypeStarColor(std::int32_t optionType);
  Sprite GetBallSprite(std::int32_t ballIndex);
  Sprite GetBallParticleSprite(std::int32_t ballIndex);

  // --- Goods
  Sprite GetItemFrame(REWARD_TYPE type);
  Sprite GetRewardIcon(REWARD_TYPE type);
  Sprite GetRewardIcon(REWARD_TYPE type, std::int32_t index);
  Sprite GetChestIcon(std::int32_t chestGrade);
  Sprite GetTicketItemTypeSprite(PinewickCommon::TicketKind kind);
  Sprite GetGradedTicketItemSprite(PinewickCommon::TicketKind kind, std::int32_t grade);

  // --- Courses and what is told about a shot
  Sprite GetTourImageByIdx(std::int32_t tourIndex);
  Sprite GetProfileHoleFrameByIdx(std::int32_t holeIndex);
  Sprite GetTeeInfoIcon(std::int32_t tee);
  Sprite GetWindIcon(std::int32_t wind);
  Sprite GetArrowRotateIcon(std::int32_t value);

  // --- Leagues and tournaments
  Sprite GetLeagueGradeIcon(std::int32_t leagueIndex);
  Sprite GetLeagueFlagIcon(std::int32_t leagueIndex);
  Sprite GetLeagueGradeBack(std::int32_t leagueIndex);
  Sprite GetTournamentLeagueIcon(std::int32_t tournamentGrade);
  Sprite GetClanLeagueIcon(std::int32_t grade);
  Sprite GetClanLeagueFrame(std::int32_t grade);
  Sprite GetMedalSprite(std::int32_t grade, std::int32_t step, std::int32_t rank);
  // The medals that a player has won: the highest grade first, in each the finals first, and then by rank.
  std::vector<MedalModel> GetTournamentMedalIcons(
      const Maybe<std::vector<Maybe<PinewickCommon::TournamentHistory>>>& history);
  ColorGradient GetTournamentTextGradientByStep(TournamentStepType step) const;

  // --- Players
  Sprite GetNationFlagIcon(std::string_view nation);
  Sprite GetRandomNationFlagIcon();
  Sprite GetProfileFrame(std::int32_t index);
  Sprite GetProfileTrophyFrame(std::int32_t index);
  Sprite GetUserProfileLeagueBackSprite(std::int32_t grade);
  Sprite GetUserProfileLeagueSubBackSprite(std::int32_t grade);

  void OnWake() override;

 private:
  Sprite leaguePicture(std::int32_t index, Maybe<std::string> golf::TbLeague::*column);

  std::map<CommonAtlasType, SpriteAtlas> _commonAtlasContainer;
  std::map<std::string, Ptr<Material>> _profileFrameMaterial;
};

namespace TbChestExtension {
// None while the pictures aren't loaded.
Sprite GetSprite(const golf::TbChest& chest);
}  // namespace TbChestExtension
