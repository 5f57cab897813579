/*
 * Looks for values that parse but make no sense in play, and reports them without changing a
 * table. CheckValues first holds each table against the rules that bear its name, with Values as
 * the reader that hides how records and tables are stored. Checks that need several tables at
 * once, for sounds, chat pictures and entry fees, come after that loop. CheckSounds stands apart,
 * as it compares a table with the files in a folder.
 */
#include "tables/text/TableValues.hpp"

#include <algorithm>
#include <limits>
#include <set>
#include <string>
#include <utility>

#include "engine/text/ParseText.hpp"
#include "engine/text/Text.hpp"
#include "foundation/StringEx.hpp"
#include "foundation/ZRGameModeExtension.hpp"
#include "protocol/BattleEnums.hpp"
#include "tables/text/TableRules.hpp"
#include "tables/text/TableText.hpp"

namespace fs = std::filesystem;

namespace {

constexpr double Any = std::numeric_limits<double>::infinity();
// For a double, min() is the smallest normal number above 0 and not the lowest one: 0 falls below
// it and is reported, 0.01 passes.
constexpr double Some = std::numeric_limits<double>::min();  // more than nothing

// The values that a column may hold, or the member of a single record.
struct LimitRule {
  std::string_view File, Column;
  double Least = -Any, Most = Any;
  bool IsNeeded = false;  // in each row
};

// -Any and Any with true ask just for something to be written, which suits texts too. A single
// number, such as 0 for EntryFee, bounds the value from below and lets the cell stay empty.
constexpr LimitRule limits[] = {
    {"tb_Hole", "HoleSceneFileName", -Any, Any, true},
    {"tb_Hole", "Par", 3, 5, true},
    {"tb_Hole", "DistanceTee3", Some, Any, true},
    {"tb_Course", "HoleIdX01", -Any, Any, true},
    {"tb_Tour", "CourseIdX1", -Any, Any, true},
    {"tb_Tour", "TeeIdX", 1, 3, true},
    {"tb_Tour", "WindSpeedMin", 0},
    {"tb_Mode", "ModeName", -Any, Any, true},
    {"tb_Mode", "UserMin", 1, Any, true},
    {"tb_Entry_Fee", "EntryFee", 0},
    {"tb_Challenge", "TeeIdX", 1, 3, true},
    {"tb_Challenge", "Par", 3, 5, true},
    {"tb_Challenge", "WindMin", 0},

    {"tb_club", "ClubTypeIdX", 0, 18, true},
    {"tb_club", "GradeIdX", 1, 3, true},
    {"tb_club", "ClubResourceId", -Any, Any, true},
    {"tb_club", "MaxLevel", 1, Any, true},
    {"tb_club", "SwingSoundVolume", 0, 1},
    {"tb_ball", "BallName", -Any, Any, true},
    {"tb_ball", "BallResourceId", -Any, Any, true},

    {"tb_Chest", "OpenTime", 0},
    {"tb_Chest", "OpenPriceConst", Some, Any, true},
    {"tb_Chest", "GoldMin", 0},
    {"tb_Chest", "BallRate", 0, 100},
    {"tb_shop", "PriceValue", 0},
    {"tb_shop", "DisplayPriceValue", 0, Any, true},
    {"tb_shop", "PurchaseCountMax", 0},
    {"tb_sound", "StringName", -Any, Any, true},
    {"tb_sound", "FileName01", -Any, Any, true},
    {"tb_sound", "Volume", 0, 1},

    {"tb_Balance", "TOURNAMENT_GIVE_UP_SHOT_COUNT", -2, 2},
    {"FactorModel", "BALL_RADIUS", Some},
    {"FactorModel", "GRAVITY_MPMS", Some},
    {"FactorModel", "HOLE_RADIUS_RATE", 1},
    {"FactorModel", "TIME_DELTA_FLY", Some},
    {"FactorModel", "TIME_DELTA_ROLL_GREEN", Some},
    {"FactorModel", "TIME_DELTA_ROLL_OUTGREEN", Some},
};

// The first column isn't above the second one, where both are written.
struct OrderRule {
  std::string_view File, Low, High;
};

// Longer orders are written as neighbouring pairs, as with the three tee distances. Where the
// middle one is empty, the outer two aren't compared with each other.
constexpr OrderRule orders[] = {
    {"tb_Hole", "DistanceTee1", "DistanceTee2"},
    {"tb_Hole", "DistanceTee2", "DistanceTee3"},
    {"tb_Tour", "WindSpeedMin", "WindSpeedMax"},
    {"tb_Tour", "TrophyMaxRewardChestIdXMin", "TrophyMaxRewardChestIdXMax"},
    {"tb_Mode", "UserMin", "UserMax"},
    {"tb_Challenge", "WindMin", "WindMax"},
    {"tb_Challenge", "MaxShotCount3", "MaxShotCount2"},
    {"tb_Challenge", "MaxShotCount2", "MaxShotCount1"},
    {"tb_Chest", "GoldMin", "GoldMax"},
    {"tb_Chest", "BallCntMin", "BallCntMax"},
    {"tb_Chest", "ClubCardGoodsCntMin", "ClubCardGoodsCntMax"},
    {"FactorModel", "CLUB_MIN_DIST", "CLUB_MAX_DIST"},
};

// How many rise, stay and fall are all that there are.
constexpr std::pair<std::string_view, std::string_view> leagues[] = {{"tb_League", "TotalPlayer"},
                                                                     {"tb_Clan_league", "TotalClan"}};

// Reads tables and records the same way: row counts the rows of a table, or the values of a
// record's member. It keeps references, so the table and the problems must outlive it.
class Values {
 public:
  Values(const TableText& table, TableProblems& problems) : _table(table), _problems(problems) {}

  bool Has(std::string_view column) const { return _table.ColumnAt(column) < _table.Columns.size(); }
  // How many cells a column has, or values a member.
  std::size_t Count(std::string_view column) const {
    if (!Has(column)) return 0;
    return _table.IsRecord ? _table.Rows[_table.ColumnAt(column)].size() : _table.Rows.size();
  }
  // The column must be there and row below Count, since ColumnAt gives an index past the end for a
  // missing name. A record is stored the other way round, with the member first and its values
  // second.
  const TableText::Cell& At(std::string_view column, std::size_t row) const {
    const std::size_t at = _table.ColumnAt(column);
    return _table.IsRecord ? _table.Rows[at][row] : _table.Rows[row][at];
  }
  Maybe<double> NumberAt(std::string_view column, std::size_t row) const {
    const std::string& text = At(column, row).Text.OrEmpty();
    const auto named = NumberNamed(_table.File, column, text);
    return named ? Maybe<double>(*named) : TryParseNumber<double>(text);
  }
  // A missing column, an empty cell and a text that is no number give 0 too, and a fraction is cut
  // off. Callers can't tell these from a written 0.
  int WholeAt(std::string_view column, std::size_t row) const {
    return Has(column) ? int(NumberAt(column, row).ValueOr(0)) : 0;
  }
  void Report(std::string_view column, std::size_t row, std::string_view what) const {
    const int line = At(column, row).Line;  // a cell that isn't there has none
    _problems.Add(_table, line != 0 ? line : _table.Rows[row].front().Line, column, what);
  }

  void Check(const LimitRule& rule) const {
    for (std::size_t row = 0; row < Count(rule.Column); ++row) {
      if (At(rule.Column, row).Text.OrEmpty().empty()) {
        if (rule.IsNeeded) Report(rule.Column, row, "the game needs this value");
        continue;
      }
      const Maybe<double> value = NumberAt(rule.Column, row);
      // Texts that are no number end here: a scene's file name has to be there, but has no range
      // to keep.
      if (!value) continue;
      if (*value < rule.Least) {
        Report(rule.Column, row,
               rule.Least == Some ? "must be above 0" : FormatText("must be {0} or more", rule.Least));
      }
      if (*value > rule.Most) Report(rule.Column, row, FormatText("must be {0} or less", rule.Most));
    }
  }

  void Check(const OrderRule& rule) const {
    // In a record the two members can have lists of different lengths, and just the pairs that
    // exist are compared. A missing column has a count of 0.
    for (std::size_t row = 0; row < std::min(Count(rule.Low), Count(rule.High)); ++row) {
      const auto least = NumberAt(rule.Low, row), most = NumberAt(rule.High, row);
      // Equal values pass: a wind from 5 to 5 is fine, one from 8 to 5 is reported at the lower
      // column.
      if (least && most && *least > *most) Report(rule.Low, row, "is above " + std::string(rule.High));
    }
  }

  void CheckLeague(std::string_view all) const {
    for (std::size_t row = 0; row < Count(all); ++row) {
      // 5 that rise, 10 that stay and 5 that fall make 20, so a total of 20 passes and one of 25
      // is reported. A part that isn't written counts as 0.
      const int parts = WholeAt("Promotion", row) + WholeAt("Maintain", row) + WholeAt("Demotion", row);
      if (parts != WholeAt(all, row)) Report(all, row, std::to_string(parts) + " rise, stay and fall");
    }
  }

  // "RewardValue2" says how much there is of the kind in "RewardType2".
  void CheckRewards() const {
    for (std::size_t at = 1; at < _table.Columns.size(); ++at) {
      const std::string& type = _table.NameOf(at);
      if (!type.starts_with("RewardType") && !type.starts_with("ItemType")) continue;
      const std::size_t word = type.find("Type");
      // In "RewardType2" the word Type begins at 6, so "Reward" and what follows from 10 on, "2",
      // make "RewardValue2". In the same way "ItemType1" leads to "ItemValue1".
      const std::string amount = type.substr(0, word) + "Value" + type.substr(word + 4);
      for (std::size_t row = 0; row < Count(amount); ++row) {
        // A kind of 0 or an empty one is no reward, so its amount may be missing.
        if (WholeAt(type, row) > 0 && WholeAt(amount, row) < 1) Report(amount, row, "a reward of nothing");
      }
    }
  }

 private:
  const TableText& _table;
  TableProblems& _problems;
};

// Balls come to rest on all of these; putters can't lift one.
void checkSelector(const Values& values, const TableText& table, TableProblems& problems) {
  using enum PinewickRTNetClass::TERRAIN_TYPE;
  // Starts with the surfaces that need a club and loses each one for which a row offers some type;
  // what is left at the end has none.
  std::set<int> missing;
  for (const auto surface : {TEE, FAIRWAY, GREEN, EDGE, ROUGH_HEAVY, ROUGH_SEMI, BUNKER, ROAD}) {
    missing.insert(Number(surface));
  }
  for (std::size_t row = 0; row < table.Rows.size(); ++row) {
    const int surface = values.WholeAt(table.NameOf(0), row);
    for (std::size_t at = 1; at < table.Columns.size(); ++at) {
      const std::string& type = table.NameOf(at);
      if (values.WholeAt(type, row) == 0) continue;
      missing.erase(surface);
      const bool isPutter = type == "TypeLp" || type == "TypeMp" || type == "TypeSp";
      // Both sides are yes or no and have to agree: a putter off the green is wrong, and so is
      // another club on it.
      if (isPutter != (surface == Number(GREEN))) {
        values.Report(type, row, isPutter ? "putters are for the green" : "only putters are for the green");
      }
    }
  }
  for (const int surface : missing) {
    // There is no row to point to, so the message goes straight into Lines without a line number.
    problems.Lines.push_back("tb_club_selector.txt: no club for " +
                             EnumName(PinewickRTNetClass::TERRAIN_TYPE(surface)));
  }
}

// Reports tours that can be chosen although no row says what a match costs there.
void checkFees(const Values& lists, const TableText& list, const Values& fees, const TableText& fee,
               TableProblems& problems) {
  // Mode and tour count as a pair: a fee for tour 1 in mode 2 says nothing of tour 1 in mode 3.
  std::set<std::pair<int, int>> known;
  for (std::size_t row = 0; row < fee.Rows.size(); ++row) {
    known.emplace(fees.WholeAt("Mode", row), fees.WholeAt("TourNo", row));
  }
  for (std::size_t row = 0; row < list.Rows.size(); ++row) {
    const int mode = lists.WholeAt("ModeIdX", row);
    if (!IsNeedEntryFee(PinewickCommon::ZRGameMode(mode))) continue;
    for (std::size_t at = 1; at < list.Columns.size(); ++at) {
      const int tour = lists.WholeAt(list.NameOf(at), row);
      if (tour == 0 || known.contains({mode, tour})) continue;
      problems.Add(list, list.Rows[row].front().Line, list.NameOf(at), "tb_Entry_Fee has no such mode and tour");
    }
  }
}

// Computer players answer with pictures; what else there is would be heard and not be seen.
void checkChat(const std::vector<TableText>& tables, TableProblems& problems) {
  // Filled in a pass of its own, so the order of the tables doesn't matter. std::less<> lets
  // contains take a std::string_view without making a string of it.
  std::set<std::string, std::less<>> pictures;
  for (const TableText& table : tables) {
    if (table.File != "tb_Emoticon") continue;
    const Values emoticons(table, problems);
    for (std::size_t row = 0; row < table.Rows.size(); ++row) {
      if (emoticons.WholeAt("Type", row) == 0) pictures.insert(table.Rows[row].front().Text.OrEmpty());
    }
  }
  for (const TableText& table : tables) {
    if (table.File != "tb_ai_chat") continue;
    const Values chat(table, problems);
    for (const TableText::Cell& column : table.Columns) {
      const std::string& name = column.Text.OrEmpty();
      for (std::size_t row = 0; name.ends_with("Key") && row < table.Rows.size(); ++row) {
        // A cell can hold several keys, as in A/B; each is looked up alone, and empty parts are
        // skipped.
        for (const std::string_view one : G::Util::StringEx::Split('/', chat.At(name, row).Text.OrEmpty())) {
          if (!one.empty() && !pictures.contains(one)) {
            chat.Report(name, row, "tb_Emoticon has no picture " + std::string(one));
          }
        }
      }
    }
  }
}

// Sounds are called by their names, not by the numbers of their rows.
void checkSoundNames(const std::vector<TableText>& tables, TableProblems& problems) {
  std::set<std::string> known;
  for (const TableText& table : tables) {
    if (table.File != "tb_sound") continue;
    const Values sounds(table, problems);
    for (std::size_t row = 0; row < sounds.Count("StringName"); ++row) {
      const std::string& name = sounds.At("StringName", row).Text.OrEmpty();
      // insert says false for a name that is in the set already, so of two rows with one name the
      // second is reported.
      if (!name.empty() && !known.insert(name).second) sounds.Report("StringName", row, "a row above has this name");
    }
  }
  for (const TableText& table : tables) {
    const Values values(table, problems);
    for (const auto& [file, column] :
         {std::pair("tb_club", "SwingSound"), {"tb_Course", "BgmBase"}, {"tb_Course", "BgmAmbient"}}) {
      if (table.File != file) continue;
      for (std::size_t row = 0; row < values.Count(column); ++row) {
        const std::string& name = values.At(column, row).Text.OrEmpty();
        if (!name.empty() && !known.contains(name)) values.Report(column, row, "tb_sound has no " + name);
      }
    }
  }
}

}  // namespace

void CheckValues(const std::vector<TableText>& tables, TableProblems& problems) {
  // These point into tables and are used after the loop, since the fee check needs both and either
  // may come first.
  const TableText* lists = nullptr;
  const TableText* fees = nullptr;
  for (const TableText& table : tables) {
    const Values values(table, problems);
    for (const LimitRule& rule : limits) {
      if (rule.File == table.File) values.Check(rule);
    }
    for (const OrderRule& rule : orders) {
      if (rule.File == table.File) values.Check(rule);
    }
    for (const auto& [file, all] : leagues) {
      if (file == table.File && values.Has(all)) values.CheckLeague(all);
    }
    // CheckRewards leaves out column 0 as the key, and a record has no key column.
    if (!table.IsRecord && table.File != "string") values.CheckRewards();
    if (table.File == "tb_club_selector") checkSelector(values, table, problems);
    if (table.File == "tb_TourList") lists = &table;
    if (table.File == "tb_Entry_Fee") fees = &table;
  }
  checkSoundNames(tables, problems);
  checkChat(tables, problems);
  if (lists != nullptr && fees != nullptr) {
    checkFees({*lists, problems}, *lists, {*fees, problems}, *fees, problems);
  }
}

void CheckSounds(const TableText& sounds, const fs::path& resources, TableProblems& problems) {
  std::set<std::string> files;
  // Iterating over a folder that doesn't exist would throw. Without it files stays empty, and each
  // name that is written gets reported.
  if (fs::exists(resources / "Sounds")) {
    // The stem has neither folder nor extension, so Sounds/a/hit.ogg is found under the name hit.
    for (const auto& one : fs::recursive_directory_iterator(resources / "Sounds")) files.insert(one.path().stem());
  }
  for (std::size_t at = 1; at < sounds.Columns.size(); ++at) {
    if (!sounds.NameOf(at).starts_with("FileName")) continue;
    for (const TableText::Row& row : sounds.Rows) {
      const std::string& name = row[at].Text.OrEmpty();
      if (!name.empty() && !files.contains(name)) {
        problems.Add(sounds, row[at].Line, sounds.NameOf(at), "there is no file " + name);
      }
    }
  }
}
