/*
 * Finds the pictures, colours and materials that screens show for clubs, balls, goods, leagues and
 * players. A typical getter turns an index or grade into a sprite's name, by a table row or a
 * fixed list, and looks that name up in one atlas. Atlases and profile materials are loaded at
 * first use and kept; LoadAtlasAsync can fetch the atlases ahead. Numbers that nobody knows mostly
 * end in an empty name or an empty sprite, not in an exception.
 */
#include "pictures/CommonResourceContainer.hpp"

#include <algorithm>
#include <array>
#include <tuple>

#include "engine/ComponentKind.hpp"
#include "engine/Member.hpp"
#include "engine/Outline.hpp"
#include "engine/assets/Assets.hpp"
#include "engine/physics/Material.hpp"
#include "engine/text/Text.hpp"
#include "foundation/LogOut.hpp"
#include "foundation/ThreadSafeRandom.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "tables/TableManager.hpp"
#include "tables/lookups/ChestDatas.hpp"
#include "tables/lookups/ClubDatas.hpp"
#include "tables/lookups/Leagues.hpp"
#include "tables/rows/Presentation.hpp"
#include "tables/rows/Tours.hpp"

using PinewickCommon::TicketKind;
using PinewickCommon::TournamentGradeType;
using PinewickCommon::TournamentHistory;
using enum CommonAtlasType;

COMPONENT(CommonResourceContainer)

namespace {

// Atlases below "Default" are downloaded, the others are built in.
constexpr std::array<const char*, 15> commonAtlasPath{
    "UI/SpriteAtlas/ClubAtlas",
    "Default/Atlas/ballAtlas_bundle/BallAtlas.spriteatlas",
    "UI/SpriteAtlas/courseatlas",
    "UI/SpriteAtlas/ChestAtlas",
    "UI/SpriteAtlas/ItemCommonAtlas",
    "UI/SpriteAtlas/AllLeagueBoardAtlas",
    "UI/SpriteAtlas/screwatlas",
    "UI/SpriteAtlas/ShopAtlas",
    "Default/Atlas/TournamentIcon_bundle/TournamentAtlas.spriteatlas",
    "UI/SpriteAtlas/NationalFlag",
    "Default/Atlas/ballParticleAtlas_bundle/BallParticleAtlas.spriteatlas",
    "UI/SpriteAtlas/TournamentOthers",
    "UI/SpriteAtlas/UserProfileFrame",
    "UI/SpriteAtlas/LastestGameAtlas",
    "UI/SpriteAtlas/ClanIconAtlas",
};

SpriteAtlas load(std::string_view path) {
  // The start of the path decides the source: downloaded bundles or built-in resources. A bundle
  // file that can't be loaded gives an empty atlas, which GetAtlasByType tries to load again next
  // time.
  if (!path.starts_with("Default")) return SpriteAtlas::Load(path);
  const Maybe<Bytes> file = Bundle::Service::Instance().TryLoadAsset(path);
  return file ? SpriteAtlas(AsText(*file)) : SpriteAtlas();
}

// The name at a place of the list, counted from 1; empty when there is none, and then there is no picture. The places
// are worked out from numbers of the server, which can be anything: hence the width.
std::string_view nameAt(std::int64_t place, std::initializer_list<std::string_view> names) {
  // The lower bound is tested before the cast, or a negative place would turn into a huge one.
  // With three names, 2 gives the second, while 0 and 4 give the empty name.
  return place >= 1 && std::size_t(place) <= names.size() ? names.begin()[place - 1] : "";
}

// The column is a pointer to a member, so one function serves every table. The other text stands
// in only for a missing row; a row whose column is absent gives an empty text.
template <class Row, class Base>
std::string textOf(const Ptr<Row>& row, Maybe<std::string> Base::*column, std::string_view otherwise = "") {
  return row ? ((*row).*column).OrEmpty() : std::string(otherwise);
}

std::string_view ticketName(TicketKind kind) {
  // Kinds 41 to 43 become places 1 to 3. The number is widened before the subtraction, so that it
  // can't overflow.
  return nameAt(std::int64_t{Number(kind)} - 40, {"stonecoin_normal", "stonecoin_rare", "stonecoin_epic"});
}

std::int32_t gradeOf(std::int32_t clubIndex) {
  // An unknown club gets grade 0, for which nameAt has no name.
  const auto club = TheTables().ClubDatas.Find(clubIndex);
  return club ? club->GradeIdX : 0;
}

// The group of leagues that share a picture: the first four, and then three at a time.
std::int64_t leagueGroup(std::int64_t league) { return std::max<std::int64_t>((league + 1) / 3, 1); }

constexpr std::string_view CoinIcon = "coin", GemIcon = "gem", KeyIcon = "top_key";

}  // namespace

// Fills the dictionaries from the lists of images, so the lists must be set before the component
// wakes.
void CommonResourceContainer::OnWake() {
  for (const Sprite& image : packageResourceImages) packageResourceImagesDic.Add(image);
  for (const Sprite& image : packageClubImage) packageClubImagesDic.Add(image);
}

Ptr<Material> CommonResourceContainer::GetProfileMaterial(const std::string& name) {
  // This refers to the entry in the map itself, made empty if it is new, so the assignment below
  // also fills the cache.
  Ptr<Material>& material = _profileFrameMaterial[name];
  // The file is read only when nothing is cached. If it is missing the entry stays null, null is
  // returned, and the next call looks for the file again.
  const auto file = material ? Maybe<Bytes>() : Host<Assets>().LoadResource("ProfileMaterials/" + name, ".mat");
  if (file) {
    material = Ptr<Material>::Make();
    material->Name = name;
    for (const Outline& line : Outline::Parse(AsText(*file)).Parts) {
      // The key of each line names a colour, and its value is read straight into the entry of that
      // name.
      ReadMember(line.Value(), material->Colors[std::string(line.Key())]);
    }
  }
  return material;
}

// --- Atlases

const SpriteAtlas& CommonResourceContainer::GetAtlasByType(CommonAtlasType type) {
  SpriteAtlas& atlas = _commonAtlasContainer[type];
  // The type's number is the place in commonAtlasPath, so the enum and that list must keep the
  // same order and length. Emptiness serves as the mark for "not loaded yet".
  if (atlas.IsEmpty()) atlas = load(commonAtlasPath[std::size_t(Number(type))]);
  return atlas;
}

Routine CommonResourceContainer::LoadAtlasAsync() {
  // With the switch off nothing is loaded ahead, and atlases come at first use.
  if (!PLAY_SOUND_PRELOAD) co_return;
  co_await NextFrame();
  for (const Enumerator& one : Enumerators<CommonAtlasType>()) {
    // Screw alone is left for its first use. The loop doesn't wait between atlases, so all the
    // others are loaded within one frame.
    if (one.Value != Number(Screw)) GetAtlasByType(CommonAtlasType(one.Value));
  }
}

// --- Clubs and balls

Sprite CommonResourceContainer::GetClubSprite(std::int32_t clubIndex) {
  return GetSpriteFromAtlas(Club, textOf(TheTables().ClubDatas.Find(clubIndex), &golf::TbClub::ClubResourceId));
}
// Goes from the club to its grade and then shares the card frames of GetClubFrameByGrade; an
// unknown club ends with grade 0.
Sprite CommonResourceContainer::GetClubFramebyIdx(std::int32_t clubIndex) {
  return GetClubFrameByGrade(gradeOf(clubIndex));
}
Sprite CommonResourceContainer::GetClubSmallFramebyIdx(std::int32_t clubIndex) {
  return GetSpriteFromAtlas(ItemCommon, nameAt(gradeOf(clubIndex), {"club_bg_Common", "club_bg_Rare", "club_bg_Epic"}));
}
// Grades count from 1: 1 is common, 2 rare, 3 epic. GetItemFrame borrows these frames for goods
// that aren't clubs, so a change here shows there too.
Sprite CommonResourceContainer::GetClubFrameByGrade(std::int32_t grade) {
  return GetSpriteFromAtlas(ItemCommon,
                            nameAt(grade, {"card_club_bg_common", "card_club_bg_rare", "card_club_bg_epic"}));
}
Sprite CommonResourceContainer::GetClubLevelFrameByGrade(std::int32_t grade) {
  return GetSpriteFromAtlas(ItemCommon, nameAt(grade, {"lv_common", "lv_rare", "lv_epic"}));
}

// The star of an option's type. The types are counted by hundreds: normal, rare, epic.
Sprite CommonResourceContainer::GetClubFittingOptionTypeStarSprite(std::int32_t optionType) {
  // Type 40 gives place 1, 140 gives 2 and 250 gives 3; from 300 on there is no name. Negative
  // types are lifted to 0 and count as normal.
  const std::int32_t grade = std::max(optionType / 100, 0) + 1;
  return GetSpriteFromAtlas(ItemCommon, nameAt(grade, {"fittingstar_normal", "fittingstar_rare", "fittingstar_epic"}));
}
Color CommonResourceContainer::GetClubFittingOptionTypeStarColor(std::int32_t optionType) {
  Color color{1, 1, 1};
  // The place is worked out as for the star, so star and colour agree: type 250 gives the third of
  // each. Change both together.
  ReadMember(nameAt(std::max(optionType / 100, 0) + 1, {"#43E1FA", "#EACC34", "#F034FF"}), color);
  return color;
}

Sprite CommonResourceContainer::GetBallSprite(std::int32_t ballIndex) {
  return GetSpriteFromAtlas(Ball, textOf(TheTables().BallDatas.Find(ballIndex), &golf::TbBall::BallResourceId));
}
// Takes the same resource name as GetBallSprite but from another atlas, so a ball's picture needs
// that name in both.
Sprite CommonResourceContainer::GetBallParticleSprite(std::int32_t ballIndex) {
  return GetSpriteFromAtlas(BallParticle, textOf(TheTables().BallDatas.Find(ballIndex), &golf::TbBall::BallResourceId));
}

// --- Goods

Sprite CommonResourceContainer::GetItemFrame(REWARD_TYPE type) {
  switch (type) {
    case REWARD_TYPE::GOLD:
      return GetClubFrameByGrade(2);
    case REWARD_TYPE::GEM:
      return GetClubFrameByGrade(3);
    case REWARD_TYPE::BALL:
      return GetClubFrameByGrade(1);
    default:
      return {};
  }
}

// For goods shown without an index. A ticket gets the key here whatever its kind, while the
// overload with an index looks at the kind.
Sprite CommonResourceContainer::GetRewardIcon(REWARD_TYPE type) {
  switch (type) {
    case REWARD_TYPE::MESSAGE:
      return GetSpriteFromAtlas(ItemCommon, "Message");
    case REWARD_TYPE::GOLD:
      return GetSpriteFromAtlas(ItemCommon, CoinIcon);
    case REWARD_TYPE::GEM:
      return GetSpriteFromAtlas(ItemCommon, GemIcon);
    case REWARD_TYPE::BALL:
      return GetSpriteFromAtlas(ItemCommon, "icon_ball");
    case REWARD_TYPE::TICKET:
    case REWARD_TYPE::TOURCHEST_KEY:
      return GetSpriteFromAtlas(ItemCommon, KeyIcon);
    default:
      return {};
  }
}

// What the index means depends on the type: a club, a ball, a chest's row, a kind of ticket, or a
// chest's grade. For gold, gems and the tour chest key it is ignored.
Sprite CommonResourceContainer::GetRewardIcon(REWARD_TYPE type, std::int32_t index) {
  switch (type) {
    case REWARD_TYPE::GOLD:
    case REWARD_TYPE::GOLD2:
      return GetSpriteFromAtlas(ItemCommon, CoinIcon);
    case REWARD_TYPE::GEM:
      return GetSpriteFromAtlas(ItemCommon, GemIcon);
    case REWARD_TYPE::CLUB:
      return GetClubSprite(index);
    case REWARD_TYPE::BALL:
      return GetBallSprite(index);
    case REWARD_TYPE::BOX: {
      // A box is given by its row, and the row's grade names the picture.
      const auto chest = TheTables().ChestDatas.Find(index);
      return chest ? GetChestIcon(chest->ChestGrade) : Sprite();
    }
    case REWARD_TYPE::TICKET:
      return index == Number(TicketKind::TourStarChestKey) ? GetSpriteFromAtlas(ItemCommon, KeyIcon) : Sprite();
    case REWARD_TYPE::TOURCHEST_KEY:
      return GetSpriteFromAtlas(ItemCommon, KeyIcon);
    case REWARD_TYPE::ChestRandom:
    case REWARD_TYPE::ChestRandomUpTour:
      // Here the index is the grade already, so no table is asked.
      return GetChestIcon(index);
    default:
      return {};
  }
}

Sprite CommonResourceContainer::GetChestIcon(std::int32_t chestGrade) {
  // The 0 is fixed text, not padding: grade 3 gives "chest_03".
  return GetSpriteFromAtlas(Chest, "chest_0" + std::to_string(chestGrade));
}
Sprite CommonResourceContainer::GetTicketItemTypeSprite(TicketKind kind) {
  return GetSpriteFromAtlas(ItemCommon, ticketName(kind));
}
Sprite CommonResourceContainer::GetGradedTicketItemSprite(TicketKind kind, std::int32_t grade) {
  const std::string_view name = ticketName(kind);
  // An unknown kind has to stop here, or the ending alone would be looked up as a name.
  if (name.empty() || grade < 0 || grade > 2) return {};
  // Grade 0 is the plain name; grade 2 of the rare coin is "stonecoin_rare_02".
  return GetSpriteFromAtlas(ItemCommon, std::string(name) + (grade > 0 ? "_0" + std::to_string(grade) : ""));
}

// --- Courses and what is told about a shot

Sprite CommonResourceContainer::GetTourImageByIdx(std::int32_t tourIndex) {
  return GetSpriteFromAtlas(Tour, textOf(TheTables().TourDatas.Find(tourIndex), &golf::TbTour::TitleImageName));
}
Sprite CommonResourceContainer::GetProfileHoleFrameByIdx(std::int32_t holeIndex) {
  return GetSpriteFromAtlas(LastestGame,
                            textOf(TheTables().HoleDatas.Find(holeIndex), &golf::TbHole::ProfileFrameName));
}
Sprite CommonResourceContainer::GetTeeInfoIcon(std::int32_t tee) {
  return GetSpriteFromAtlas(TournamentOthers, nameAt(tee, {"icon_tee_01", "icon_tee_02", "icon_tee_03"}));
}
Sprite CommonResourceContainer::GetWindIcon(std::int32_t) {
  return GetSpriteFromAtlas(TournamentOthers, "icon_wind_01");
}
Sprite CommonResourceContainer::GetArrowRotateIcon(std::int32_t value) {
  // This only logs; the lookup below still takes place.
  if (GetAtlasByType(TournamentOthers).IsEmpty()) LogOut::LogError("GetArrowRotateIcon atlas is null");
  // Steps of ten: 0 to 9 give 1, 35 gives 4, and whatever lies outside 0 to 39 gives 5.
  const std::int32_t step = value >= 0 && value < 40 ? value / 10 + 1 : 5;
  return GetSpriteFromAtlas(TournamentOthers, "icon_speed_0" + std::to_string(step));
}

// --- Leagues and tournaments

Sprite CommonResourceContainer::leaguePicture(std::int32_t index, Maybe<std::string> golf::TbLeague::*column) {
  const auto league = TheTables().LeagueEx.Find(index);
  // A missing league is logged and the lookup goes on with an empty name, since textOf accepts a
  // null row.
  if (!league) LogOut::LogError("GetLeagueGradeIcon failed");
  return GetSpriteFromAtlas(League, textOf(league, column));
}
Sprite CommonResourceContainer::GetLeagueGradeIcon(std::int32_t leagueIndex) {
  return leaguePicture(leagueIndex, &golf::TbLeague::LeagueResourceid);
}
Sprite CommonResourceContainer::GetLeagueFlagIcon(std::int32_t leagueIndex) {
  return leaguePicture(leagueIndex, &golf::TbLeague::LeagueResourceidFlag);
}
Sprite CommonResourceContainer::GetLeagueGradeBack(std::int32_t leagueIndex) {
  // Leagues 1 to 4 are group 1, 5 to 7 group 2, 8 to 10 group 3. From 11 on it is group 4, because
  // the cap keeps league 14 and above from falling off the list.
  const auto group = std::min<std::int64_t>(leagueGroup(leagueIndex), 4);
  return GetSpriteFromAtlas(League, nameAt(group, {"Rookie", "Amateur", "SemiPro", "Pro"}));
}
Sprite CommonResourceContainer::GetTournamentLeagueIcon(std::int32_t tournamentGrade) {
  // Grades 1 to 4 stand for leagues 2, 5, 8 and 11; any other grade shows league 1.
  return GetLeagueGradeIcon(tournamentGrade >= 1 && tournamentGrade <= 4 ? 3 * tournamentGrade - 1 : 1);
}
Sprite CommonResourceContainer::GetClanLeagueIcon(std::int32_t grade) {
  return GetSpriteFromAtlas(
      League,
      nameAt(grade, {"clan_league_beginner", "clan_league_rookie_01", "clan_league_rookie_02", "clan_league_rookie_03",
                     "clan_league_amateur_01", "clan_league_amateur_02", "clan_league_amateur_03",
                     "clan_league_semipro_01", "clan_league_semipro_02", "clan_league_semipro_03", "clan_league_pro_01",
                     "clan_league_pro_02", "clan_league_pro_03"}));
}
Sprite CommonResourceContainer::GetClanLeagueFrame(std::int32_t grade) {
  // The groups match the names of GetClanLeagueIcon: grade 1 and the three rookie grades share the
  // first ribbon, and 11 to 13 the fourth. There is no cap here, so grade 14 has neither icon nor
  // ribbon.
  return GetSpriteFromAtlas(League, nameAt(leagueGroup(grade), {"clan_league_ribbon_01", "clan_league_ribbon_02",
                                                                "clan_league_ribbon_03", "clan_league_ribbon_04"}));
}

// The medal for a player's rank, such as "Pro2" for the second place. From the fourth place on all look alike, and the
// earlier steps of a tournament have medals of their own.
Sprite CommonResourceContainer::GetMedalSprite(std::int32_t grade, std::int32_t step, std::int32_t rank) {
  // The enum's own name begins the sprite's name, so renaming a value of TournamentGradeType would
  // lose its medals.
  const std::string name = EnumName(TournamentGradeType(grade));
  switch (TournamentStepType(step)) {
    case TournamentStepType::Final:
      // Ranks 4, 5 and 60 all end in 4; the endings 5 and 6 are left to the two earlier steps.
      return GetSpriteFromAtlas(TournamentOthers, name + std::to_string(std::min(rank, 4)));
    case TournamentStepType::SemiFinal:
      return GetSpriteFromAtlas(TournamentOthers, name + "5");
    case TournamentStepType::Preliminary:
      return GetSpriteFromAtlas(TournamentOthers, name + "6");
    default:
      return {};
  }
}

// Makes the list of medals from a history that may be absent, with the best first. Each medal
// keeps a copy of its entry, by which it is sorted.
std::vector<MedalModel> CommonResourceContainer::GetTournamentMedalIcons(
    const Maybe<std::vector<Maybe<TournamentHistory>>>& history) {
  std::vector<MedalModel> medals;
  for (const Maybe<TournamentHistory>& one : history.OrEmpty()) {
    // Absent entries and grades outside 1 to 4 are passed over before a name is built from them.
    if (!one || one->Grade < 1 || one->Grade > 4) continue;
    // An entry without a picture gives no medal, so the list can be shorter than the history.
    if (Sprite icon = GetMedalSprite(one->Grade, one->Step, one->Rank)) medals.push_back({std::move(icon), *one});
  }
  std::ranges::stable_sort(medals, {}, [](const MedalModel& medal) {
    // Grade and step are negated to put larger numbers first, while rank rises: grade 4 at rank 1
    // stands before grade 4 at rank 3 of the same step, and both before grade 3. Equal medals keep
    // the order of the history.
    return std::tuple(-medal.history.Grade, -medal.history.Step, medal.history.Rank);
  });
  return medals;
}

ColorGradient CommonResourceContainer::GetTournamentTextGradientByStep(TournamentStepType step) const {
  switch (step) {
    case TournamentStepType::Preliminary:
      return gradientQualifying;
    case TournamentStepType::SemiFinal:
      return gradientOpening;
    case TournamentStepType::Final:
      return gradientFinal;
    default:
      // Any other step gets four colours with every channel at zero.
      constexpr Color nothing{0, 0, 0, 0};
      return {nothing, nothing, nothing, nothing};
  }
}

// --- Players

Sprite CommonResourceContainer::GetNationFlagIcon(std::string_view nation) {
  // Codes are put in lower case to fit the names in the atlas: "FR" looks for "fr".
  return GetSpriteFromAtlas(NationalFlag, ToLower(nation));
}
Sprite CommonResourceContainer::GetRandomNationFlagIcon() {
  const auto nations = TheTables().TbNationList();
  // The draw below needs at least one nation, so a missing or empty table ends here.
  if (!nations || nations->empty()) return {};
  const auto chosen = std::next(nations->begin(), ThreadSafeRandom::Next(std::int32_t(nations->size())));
  return GetNationFlagIcon(chosen->Value->NationCode.OrEmpty());
}
// An unknown index shows the standard frame. A row that exists but names no image doesn't, as
// textOf then gives an empty text.
Sprite CommonResourceContainer::GetProfileFrame(std::int32_t index) {
  return GetSpriteFromAtlas(
      UserProfileFrame, textOf(TheTables().ProfileLayoutItems.Find(index), &golf::TbProfileLayoutItem::LayoutImgName,
                               "profile_layout_img_000"));
}
Sprite CommonResourceContainer::GetProfileTrophyFrame(std::int32_t index) {
  return GetSpriteFromAtlas(UserProfileFrame,
                            textOf(TheTables().ProfileLayoutItems.Find(index),
                                   &golf::TbProfileLayoutItem::LayoutTrophyBoxName, "trophy_box_000"));
}
// Grades run from 1 to 4. The pictures ending in _02 are paired with those ending in _01 in the
// method below, so the two lists must keep the same order.
Sprite CommonResourceContainer::GetUserProfileLeagueBackSprite(std::int32_t grade) {
  return GetSpriteFromAtlas(League, nameAt(grade, {"profile_rookie_bg_02", "profile_amateur_bg_02",
                                                   "profile_semipro_bg_02", "profile_pro_bg_02"}));
}
Sprite CommonResourceContainer::GetUserProfileLeagueSubBackSprite(std::int32_t grade) {
  return GetSpriteFromAtlas(League, nameAt(grade, {"profile_rookie_bg_01", "profile_amateur_bg_01",
                                                   "profile_semipro_bg_01", "profile_pro_bg_01"}));
}

Sprite TbChestExtension::GetSprite(const golf::TbChest& chest) {
  const auto pictures = CommonResourceContainer::Instance();
  // Only the last two digits of the grade name the picture: 203 gives 3 and so "chest_03". Without
  // a container there is an empty sprite.
  return pictures ? pictures->GetChestIcon(chest.ChestGrade % 100) : Sprite();
}
