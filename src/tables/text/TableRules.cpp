/*
 * Holds the rules that tie the content tables together and checks tables against them. Three lists
 * drive it: names says which columns may hold enumerator names, keys which columns form a combined
 * key, references which columns point into another table. CheckKeys first gathers the keys of all
 * tables in a References object, then goes through the tables one by one. Values are compared as
 * text after valueOf has brought names and numbers to one form, so a reference by name meets a key
 * by number. CheckTexts stands apart and compares the languages of a text table.
 */
#include "tables/text/TableRules.hpp"

#include <algorithm>
#include <array>
#include <map>
#include <set>
#include <string>

#include "engine/Enum.hpp"
#include "engine/text/ParseText.hpp"
#include "protocol/BattleEnums.hpp"
#include "protocol/CommonEnums.hpp"
#include "protocol/PlatformAchievementType.hpp"
#include "protocol/PriceType.hpp"
#include "protocol/Reward.hpp"
#include "tables/lookups/TbTipEx.hpp"
#include "tables/text/TableText.hpp"

using PinewickCommon::ZRGameMode;
using PinewickCommon::ZRTourType;
using PinewickGame::PriceType;

namespace {

// A column by its name, where a "*" at the beginning or the end stands for anything; in every file when none is named.
struct ColumnName {
  std::string_view File;
  std::string_view Column;

  // "CourseIdX*" fits CourseIdX1 and also plain CourseIdX; "*Tourno" fits what ends in Tourno. A
  // star at the beginning is looked at first, so a pattern with stars at both ends would take the
  // second one literally.
  bool Fits(std::string_view file, std::string_view column) const {
    if (!File.empty() && File != file) return false;
    if (Column.starts_with('*')) return column.ends_with(Column.substr(1));
    return Column.ends_with('*') ? column.starts_with(Column.substr(0, Column.size() - 1)) : column == Column;
  }
};

// Names is a function and not the list itself, so the enumerators are fetched when a rule fits and
// a name is looked up.
struct NameRule {
  ColumnName Where;
  const std::vector<Enumerator>& (*Names)();
};

// Several rules may fit one column. NumberNamed goes on to the next when the enumerators of one
// don't know the name.
const NameRule names[] = {
    {{"tb_club", "ClubTypeIdX"}, Enumerators<PinewickRTNetClass::CLUB_TYPE>},
    {{"tb_club_selector", "TereainTypeIdX"}, Enumerators<PinewickRTNetClass::TERRAIN_TYPE>},
    {{"tb_ClubFitting_Option", "OptionType"}, Enumerators<PinewickCommon::ClubFittingOptionType>},
    {{"tb_shop", "CategoryIdX"}, Enumerators<PinewickCommon::ShopCategory>},
    {{"", "PriceType"}, Enumerators<PriceType>},
    {{"", "DisplayPriceType"}, Enumerators<PriceType>},
    {{"tb_Combo_mission", "CompLeteCostType"}, Enumerators<PriceType>},
    {{"tb_market_product", "MarketType"}, Enumerators<PinewickCommon::MarketType>},
    {{"tb_Mode", "ModeIdX"}, Enumerators<ZRGameMode>},
    {{"tb_Tour", "TourNo"}, Enumerators<ZRTourType>},
    {{"", "RewardType*"}, Enumerators<REWARD_TYPE>},
    {{"", "ItemType*"}, Enumerators<REWARD_TYPE>},
    {{"", "Item1Type"}, Enumerators<REWARD_TYPE>},
    {{"", "TrophyMaxRewardType"}, Enumerators<REWARD_TYPE>},
    {{"tb_Tip", "TipType"}, Enumerators<TbTipEx::TipType>},
    {{"tb_PlatformAchievement", "AchievementType"}, Enumerators<PlatformAchievementType>},
    {{"tb_Shot_Balance", "TERRAIN_CLUB_TYPE_*"}, Enumerators<PinewickRTNetClass::CLUB_TYPE>},
};

// Columns that together are a key too. The game has no use for the whole table when two rows share one.
struct KeyRule {
  std::string_view File;
  // Unused places at the end stay empty, and checkKey stops at the first empty one.
  std::array<std::string_view, 3> Columns;
  std::string_view Apart = {};  // rows with a value here may have the keys of those without
};

// These come on top of the first column, which has to be unique in each table that isn't a single
// record. For tb_Chest, two rows with the same Tour and ChestGrade are fine if just one of them
// has a BonusTourClubCnt.
constexpr KeyRule keys[] = {
    {"tb_club_status", {"ClubIdX", "Level"}},
    {"tb_Throphy_Reward", {"ModeIdX", "TourIdX", "PlayerCount"}},
    {"tb_Chest", {"Tour", "ChestGrade"}, "BonusTourClubCnt"},
    {"tb_monthly_login_reward", {"LoginRewardGroup", "DayCount"}},
};

// `Target` is the file whose keys the column holds. Text keys are in "string", behind a beginning that they share.
struct ReferenceRule {
  ColumnName Where;
  std::string_view Target;
  std::string_view Prefix = {};
};

// With its prefix, a ClubNameIdX of 12 has to be found as CLUB_NAME_IDX_12. The list has a second
// use: NumberNamed lets columns with the target tb_Tour or tb_Mode hold names, so a rule added for
// such a target also changes how the column is read.
constexpr ReferenceRule references[] = {
    {{"tb_club", "ClubNameIdX"}, "string", "CLUB_NAME_IDX_"},
    {{"tb_club", "TourGradeIdX"}, "tb_Tour"},
    {{"tb_club_status", "ClubIdX"}, "tb_club"},
    {{"tb_ClubFitting_Cost", "ClubIdX"}, "tb_club"},
    {{"tb_ClubFitting_Option", "ClubIdX"}, "tb_club"},
    {{"tb_ClubFitting_Option", "FittingOptionInfo"}, "string"},
    {{"tb_ball", "BallName"}, "string"},
    {{"tb_ball", "BallDesc"}, "string"},
    {{"tb_GachaBall", "BallIdX"}, "tb_ball"},
    {{"tb_Currency_Icon", "ItemName"}, "string"},

    {{"tb_Tour", "CourseIdX*"}, "tb_Course"},
    {{"tb_Tour", "TrophyMaxRewardChestIdX*"}, "tb_Chest"},
    {{"tb_Tour", "TrainingTourUnlock"}, "tb_shop"},
    {{"tb_TourList", "ModeIdX"}, "tb_Mode"},
    {{"tb_TourList", "Tour*"}, "tb_Tour"},
    {{"tb_Course", "CourseNameIdX"}, "string", "HOME_COURSE_NAME"},
    {{"tb_Course", "HoleIdX*"}, "tb_Hole"},
    {{"tb_Mode", "ModeName"}, "string"},
    {{"tb_Mode", "OpenDescription"}, "string"},

    {{"tb_Entry_Fee", "Mode"}, "tb_Mode"},
    {{"tb_Entry_Fee", "TourNo"}, "tb_Tour"},
    {{"tb_Throphy_Reward", "ModeIdX"}, "tb_Mode"},
    {{"tb_Throphy_Reward", "TourIdX"}, "tb_Tour"},
    {{"tb_Challenge", "HoleIdX"}, "tb_Hole"},
    {{"tb_Challenge", "MissionIdX*"}, "tb_Mission"},
    {{"tb_nearpin_challenge_course", "TourNo"}, "tb_Tour"},
    {{"tb_nearpin_challenge_course", "Hole*"}, "tb_Hole"},
    {{"tb_nearpin_challenge_course", "NearpinUnlockTour"}, "tb_Tour"},
    {{"tb_Tour_Roulette", "TourNo"}, "tb_Tour"},
    {{"tb_Tour_Roulette_Try_Reward", "TourNo"}, "tb_Tour"},

    {{"tb_shop", "GoodsIdX"}, "tb_package"},
    {{"tb_shop", "DisplayUnlockTour"}, "tb_Tour"},
    {{"tb_shop", "ItemName"}, "string"},
    {{"tb_package_subscription", "GoodsIdX"}, "tb_package"},
    {{"", "ShopIdX"}, "tb_shop"},
    {{"tb_Chest", "Tour"}, "tb_Tour"},
    {{"tb_Chest", "BonusTourClubTour"}, "tb_Tour"},
    {{"", "BallIdX*"}, "tb_ball"},
    {{"tb_piggy_bank", "PiggyShopId"}, "tb_shop"},

    {{"tb_Tournament", "*Tourno"}, "tb_Tour"},
    {{"tb_Tournament_chest", "Tour"}, "tb_Tour"},
    {{"tb_Tournament_Name", "SeasonBall"}, "tb_ball"},
    {{"tb_Tournament_Name", "LastSeasonBall"}, "tb_ball"},
    {{"tb_Tournament_Name", "TournamnetNameKey"}, "string"},
    {{"tb_Tournament_reset", "ShopId"}, "tb_shop"},
    {{"tb_TournamentReward", "ShopIndex"}, "tb_shop"},
    {{"tb_League", "LeagueName"}, "string"},
    {{"tb_League_chest_reward", "LeagueLevel*"}, "tb_Chest"},
    {{"tb_Clan_league", "ClanLeagueName"}, "string"},
    {{"tb_Clan_league_reward", "ClanLeagueIdX"}, "tb_Clan_league"},
    {{"tb_Clanpoint_tour_mode", "TourIdX"}, "tb_Tour"},
    {{"tb_Clanpoint_tour_mode", "ModeName"}, "tb_Mode"},

    {{"tb_Achievement", "Name"}, "string"},
    {{"tb_Achievement", "Description"}, "string"},
    {{"", "MissionText"}, "string"},
    {{"tb_dayweek_mission", "MissionDesc"}, "string"},
    {{"tb_PremiumMission", "MissionId"}, "tb_Mission"},
    {{"tb_Tip", "TipName"}, "string"},
    {{"tb_GameTip", "TipTitle"}, "string"},
    {{"tb_GameTip", "TipDesc"}, "string"},
    {{"tb_Nation_list", "NameKey"}, "string"},
    {{"tb_Localpush", "PushTitle"}, "string"},
    {{"tb_Localpush", "PushDesc"}, "string"},
    {{"tb_profile_picture", "PictureLeague"}, "tb_League"},
    {{"tb_profile_layout_item", "Desc"}, "string"},
    {{"tb_tutorial_guide_string", "StringKey"}, "string"},
};

// Where the items of a kind of reward are listed.
std::string_view itemsOf(REWARD_TYPE type) {
  switch (type) {
    case REWARD_TYPE::CLUB:
      return "tb_club";
    case REWARD_TYPE::BALL:
      return "tb_ball";
    case REWARD_TYPE::BOX:
      return "tb_Chest";
    case REWARD_TYPE::ProfileFrame:
      return "tb_profile_layout_item";
    default:
      return {};
  }
}

// Numbers that are written by name count as numbers, and +1 is 1.
std::string valueOf(const TableText& table, std::size_t column, const TableText::Row& row) {
  if (column == table.Columns.size()) return "";
  const std::string& text = row[column].Text.OrEmpty();
  const auto number = NumberNamed(table.File, table.NameOf(column), text);
  const auto value = number ? number : TryParseNumber<std::int32_t>(text);
  return value ? std::to_string(*value) : text;
}
// Values that mean "refers to nothing". They aren't looked up, so a row with the key 0 isn't
// needed.
bool isNone(std::string_view value) { return value.empty() || value == "0" || value == "-1"; }

// Reports the later row of two that share a key; the first one passes.
void checkKey(const TableText& table, const KeyRule& rule, TableProblems& problems) {
  std::set<std::string> seen;
  for (const TableText::Row& row : table.Rows) {
    // In tb_Chest, Tour 3 and ChestGrade 2 give the key " 3 2" without a BonusTourClubCnt, and
    // "apart 3 2" with one. A count of 0 or -1 is the same as none.
    std::string key = isNone(valueOf(table, table.ColumnAt(rule.Apart), row)) ? "" : "apart", columns;
    for (const std::string_view column : rule.Columns) {
      if (column.empty()) break;
      // The space keeps the parts separate: 1 and 23 would otherwise give the same key as 12 and
      // 3.
      key += ' ' + valueOf(table, table.ColumnAt(column), row);
      columns.append(columns.empty() ? "" : " and ").append(column);
    }
    if (!seen.insert(key).second) problems.Add(table, row.front().Line, columns, "a row above has this key");
  }
}

// The keys of all tables by file, against which Check looks up the references of one table at a
// time. It writes to the problems it was given until its end, so they have to outlive it.
class References {
 public:
  References(const std::vector<TableText>& tables, TableProblems& problems) : _problems(problems) {
    for (const TableText& table : tables) {
      // Makes the entry before records are skipped: a single record has no keys, but its file
      // counts as present.
      std::set<std::string>& keys = _keys[table.File];
      if (table.IsRecord) continue;
      // The first column is the key, whatever its name.
      for (const TableText::Row& row : table.Rows) keys.insert(valueOf(table, 0, row));
    }
  }

  // A file that isn't there is named once, however much refers to it.
  ~References() {
    // Runs when CheckKeys returns, so these lines stand behind the problems of all tables.
    for (const auto& [file, count] : _missing) {
      _problems.Lines.push_back(file + ".txt: there is no such file, and " + std::to_string(count) +
                                " values refer to it");
    }
  }
  // The destructor of a copy would report the missing files a second time.
  References(const References&) = delete;

  void Check(const TableText& table) {
    for (std::size_t column = 0; column < table.Columns.size(); ++column) {
      for (const ReferenceRule& rule : references) {
        // The key column is what others refer to: a rule for all files doesn't check it.
        const bool isOwnKey = column == 0 && rule.Where.File.empty();
        // A rule that names its file holds for the first column too: ModeIdX of tb_TourList is
        // checked against tb_Mode wherever it stands.
        if (isOwnKey || !rule.Where.Fits(table.File, table.NameOf(column))) continue;
        for (const TableText::Row& row : table.Rows) {
          check(table, column, row, rule.Target, rule.Prefix);
          // A club with a ClubNameIdX of 12 and a MaxLevel of 1 needs CLUB_NAME_IDX_12 and
          // CLUB_NAME_IDX_12_NO_LINE_BREAK.
          if (rule.Target == "string" && isBasicClub(table, row)) {
            check(table, column, row, rule.Target, rule.Prefix, "_NO_LINE_BREAK");
          }
        }
      }
      checkItems(table, column);
    }
  }

 private:
  // Clubs that stay as they are have a second name, for one line.
  static bool isBasicClub(const TableText& table, const TableText::Row& row) {
    return table.File == "tb_club" && valueOf(table, table.ColumnAt("MaxLevel"), row) == "1";
  }

  // Looks up one cell. The prefix and postfix are put around the value after the test for none, so
  // that 0 doesn't become a text key.
  void check(const TableText& table, std::size_t column, const TableText::Row& row, std::string_view target,
             std::string_view prefix = {}, std::string_view postfix = {}) {
    const std::string value = valueOf(table, column, row);
    if (isNone(value)) return;
    const std::string key = std::string(prefix) + value + std::string(postfix);
    const auto keys = _keys.find(target);
    if (keys == _keys.end()) {
      // Just counted here; one line for each value would bury the other problems.
      ++_missing[std::string(target)];
    } else if (!keys->second.contains(key)) {
      _problems.Add(table, row[column].Line, table.NameOf(column), std::string(target) + " has no " + key);
    }
  }

  // "RewardSubtype2" names the item of the kind in "RewardType2".
  void checkItems(const TableText& table, std::size_t typeColumn) {
    const std::string& name = table.NameOf(typeColumn);
    const std::size_t at = name.find("Type");
    // Takes names with "Type" that contain "Reward" or begin with "Item". The search minds the
    // case, so RewardSubtype2 isn't taken for a kind itself.
    if (at == std::string::npos || (name.find("Reward") == std::string::npos && !name.starts_with("Item"))) return;
    // RewardType2 is cut into "Reward" and "2", Item1Type into "Item1" and an empty end, which
    // leads to Item1Subtype.
    const std::string begin = name.substr(0, at), end = name.substr(at + 4);
    const std::size_t column =
        std::min(table.ColumnAt(begin + "Subtype" + end), table.ColumnAt(begin + "SubType" + end));
    if (column == table.Columns.size()) return;
    for (const TableText::Row& row : table.Rows) {
      // valueOf has already turned the name of a kind into its number; what still isn't a number
      // counts as 0.
      const auto type = TryParseNumber<std::int32_t>(valueOf(table, typeColumn, row)).ValueOr(0);
      if (const std::string_view items = itemsOf(REWARD_TYPE(type)); !items.empty()) check(table, column, row, items);
    }
  }

  // std::less<> lets find take a string_view without making a string of it.
  std::map<std::string, std::set<std::string>, std::less<>> _keys;
  // For each file that isn't there, how many values refer to it.
  std::map<std::string, int> _missing;
  TableProblems& _problems;
};

}  // namespace

// Gives nothing for a text that is no known name, plain numbers among them, so callers have to try
// those themselves, as valueOf does.
Maybe<std::int32_t> NumberNamed(std::string_view file, std::string_view column, std::string_view name) {
  for (const NameRule& rule : names) {
    if (!rule.Where.Fits(file, column)) continue;
    for (const Enumerator& one : rule.Names()) {
      if (one.Name == name) return std::int32_t(one.Value);
    }
  }
  // A column that refers to a tour or a mode may also hold its name.
  for (const ReferenceRule& rule : references) {
    if (!rule.Where.Fits(file, column)) continue;
    // Asks again for the key column of the tour table. This ends after one step because no
    // reference rule with a tour or mode as target fits TourNo of tb_Tour or ModeIdX of tb_Mode; a
    // rule that did would make it call itself without end.
    if (rule.Target == "tb_Tour") return NumberNamed("tb_Tour", "TourNo", name);
    if (rule.Target == "tb_Mode") return NumberNamed("tb_Mode", "ModeIdX", name);
  }
  return {};
}

// Goes by the enumerator rules alone; columns that take names just because they refer to a tour or
// a mode aren't counted.
bool TakesNames(std::string_view file, std::string_view column) {
  return std::ranges::any_of(names, [&](const NameRule& rule) { return rule.Where.Fits(file, column); });
}

void CheckKeys(const std::vector<TableText>& tables, TableProblems& problems) {
  // Takes in the keys of all tables before the first check, so the order of the tables doesn't
  // matter.
  References references(tables, problems);
  for (const TableText& table : tables) {
    // A record has no key column, and without columns NameOf(0) would have nothing to name.
    if (table.IsRecord || table.Columns.empty()) continue;
    references.Check(table);
    // The first column as a rule of its own, with no second column and no Apart.
    checkKey(table, {table.File, {table.NameOf(0)}}, problems);
    for (const KeyRule& rule : keys) {
      if (rule.File == table.File) checkKey(table, rule, problems);
    }
  }
}

// The placeholders of a text, such as {0} and {[name]}.
static std::set<std::string> placesIn(std::string_view text) {
  std::set<std::string> places;
  for (std::size_t begin = text.find('{'); begin != std::string_view::npos; begin = text.find('{', begin + 1)) {
    // Cuts off the format: {0:N0} and {0} both become "{0". When nothing closes the place, the
    // rest of the text is taken.
    const std::size_t end = text.find_first_of(":,}", begin);
    places.insert(std::string(text.substr(begin, end - begin)));
  }
  return places;
}

// Column 0 holds the key and column 1 the first language, which the others are measured against.
void CheckTexts(const TableText& texts, TableProblems& problems) {
  for (std::size_t column = 1; column < texts.Columns.size(); ++column) {
    const std::string& language = texts.NameOf(column);
    // ColumnAt finds a column by its name; another index than this one means that the same
    // language also stands elsewhere.
    if (texts.ColumnAt(language) != column) {
      problems.Add(texts, texts.Columns[column].Line, language, "the column stands here twice");
    }
    for (const TableText::Row& row : texts.Rows) {
      const std::string& key = row.front().Text.OrEmpty();
      if (!row[column].Text) {
        // Points to the line of the key, since there is no text whose line could be given.
        problems.Add(texts, row.front().Line, language, "there is no text for " + key);
      } else if (row[1].Text && placesIn(*row[column].Text) != placesIn(*row[1].Text)) {
        problems.Add(texts, row[column].Line, language, key + " has other places for values than the first language");
      }
    }
  }
}
