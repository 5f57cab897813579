/*
 * Turns a folder of hand-written content into packed asset bundles and gathers what is wrong with
 * it on the way. The constructor reads the files in sorted order, converts texts and tables to the
 * client's form, and groups the results by bundle name. The parsed tables are kept until all files
 * are read, because the checks that follow compare tables with each other. Problems don't stop the
 * work: bundles are packed in any case, and the caller has to look at Problems. The manifest is
 * made last, from the finished bundles.
 */
#include "tables/text/ContentPack.hpp"

#include <algorithm>
#include <map>
#include <set>

#include "engine/assets/AssetBundle.hpp"
#include "engine/host/Files.hpp"
#include "engine/text/JsonReader.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "protocol/battle/SwingInfo.hpp"
#include "serialization/Codec.hpp"
#include "tables/rows/AllRows.hpp"
#include "tables/text/TableRules.hpp"
#include "tables/text/TableText.hpp"
#include "tables/text/TableValues.hpp"

namespace fs = std::filesystem;

namespace {

// The texts by key and language, with TABs between them.
Bytes textSheet(const TableText& texts) {
  // Without columns, add would call back() on an empty string.
  if (texts.Columns.empty()) return {};
  std::string sheet;
  const auto add = [&](const TableText::Row& cells) {
    for (const TableText::Cell& cell : cells) {
      std::string text = cell.Text.OrEmpty();
      // A TAB within a text would start a new cell and shift the languages behind it.
      std::ranges::replace(text, '\t', ' ');
      sheet += text + '\t';
    }
    // Each cell has put a TAB behind itself, so the last one of the line becomes the line's end.
    sheet.back() = '\n';
  };
  add(texts.Columns);
  std::ranges::for_each(texts.Rows, add);
  return Bytes(sheet);
}

// Gives paths relative to the folder. They are sorted since the order of a directory iterator is
// unspecified, and the order of assets and problems follows from it. A folder that doesn't exist
// makes the iterator throw.
std::vector<fs::path> filesBelow(const fs::path& folder) {
  std::vector<fs::path> files;
  for (const auto& one : fs::recursive_directory_iterator(folder)) {
    if (one.is_regular_file()) files.push_back(fs::relative(one.path(), folder));
  }
  std::ranges::sort(files);
  return files;
}

// Without a table, or a number of one that is a single record, the game goes on with nothing in its place: clubs that
// strike no metre, a download that never helps.
void checkWhole(const std::vector<TableText>& tables, TableProblems& problems) {
  EachTableFile([&]<class Row>() {
    const auto table = std::ranges::find(tables, Row::File, &TableText::File);
    if (table == tables.end()) {
      problems.Lines.push_back(std::string(Row::File) + ".txt: the game needs this file");
    } else if constexpr (std::is_same_v<Row, TableFile<Row>>) {
      VisitFields(static_cast<const Row&>(Row()), [&](std::string_view member, const auto&) {
        if (table->ColumnAt(member) == table->Columns.size())
          problems.Add(*table, 1, member, "the game needs this value");
      });
    }
  });
}

// The pointer leads into the vector, so it holds until a table is added; null when there is no
// such file.
const TableText* tableOf(const std::vector<TableText>& tables, std::string_view file) {
  const auto table = std::ranges::find(tables, file, &TableText::File);
  return table == tables.end() ? nullptr : &*table;
}

// A club without one of its levels, or without its place in a list by type, is missing from the bag in a match.
void checkClubs(const std::vector<TableText>& tables, TableProblems& problems) {
  const TableText* clubs = tableOf(tables, golf::TbClub::File);
  const TableText* levels = tableOf(tables, golf::TbClubStatus::File);
  const TableText* factors = tableOf(tables, golf::FactorModel::File);
  // Takes the problems of parsing these tables again. The constructor has already reported them,
  // so they are dropped.
  TableProblems known;
  if (clubs != nullptr && levels != nullptr) {
    std::set<std::pair<std::int32_t, std::int32_t>> there;
    for (const auto& [key, status] : TableOfText<golf::TbClubStatus>(*levels, known)) {
      there.emplace(status->ClubIdX, status->Level);
    }
    for (const auto& [number, club] : TableOfText<golf::TbClub>(*clubs, known)) {
      // A club has at least level 1, even with a MaxLevel of 0. With a MaxLevel of 3 and rows for
      // 1 and 3, level 2 is reported.
      for (std::int32_t level = 1; level <= std::max(club->MaxLevel, 1); ++level) {
        if (there.contains({number, level})) continue;
        problems.Lines.push_back("tb_club_status.txt: club " + std::to_string(number) + " has no level " +
                                 std::to_string(level));
      }
    }
  }
  // checkWhole has already named the missing file.
  if (factors == nullptr) return;
  const golf::FactorModel values = TableOfText<golf::FactorModel>(*factors, known);
  VisitFields(values, [&]<class T>(std::string_view member, const T& value) {
    if constexpr (std::is_same_v<T, Maybe<std::vector<float>>>) {
      constexpr auto types = std::size_t(PinewickRTNetClass::CLUB_TYPE::TYPE_COUNT);
      // Lists may be longer than the number of types, but not shorter; a list that is absent
      // counts as 0 values.
      if (!member.starts_with("CLUB_") || value.OrEmpty().size() >= types) return;
      problems.Lines.push_back("FactorModel.txt: " + std::string(member) + ": there are " +
                               std::to_string(value.OrEmpty().size()) + " values for " + std::to_string(types) +
                               " types of clubs");
    }
  });
}

}  // namespace

ContentPack::ContentPack(const fs::path& content, bool isWhole, std::vector<ZipFile> made) {
  std::map<std::string, std::vector<ZipFile>> bundles;
  std::vector<TableText> tables;
  TableProblems problems;

  // The reference leads to the newest element of tables and is void after the next call, which may
  // move them. Callers therefore use it up at once.
  const auto read = [&](const std::string& name, const Bytes& text, bool isRecord) -> const TableText& {
    return tables.emplace_back(ReadTableText(name, AsText(text), isRecord, problems));
  };
  for (const fs::path& path : filesBelow(content / "bundles")) {
    const std::string name = (path.extension() == ".txt" ? path.stem() : path.filename()).string();
    const std::string bundle = Bundle::PlaceOf(path.generic_string()).Bundle;
    Bytes data = ReadFile(content / "bundles" / path);
    if (bundle == "default_string") {
      const TableText& texts = read(name, data, false);
      CheckTexts(texts, problems);
      data = textSheet(texts);
    }
    if (bundle == "default_data") {
      // Only files directly in a folder data_bundle have to be tables; others in this bundle may
      // have any name.
      bool isKnown = path.parent_path().filename() != "data_bundle";
      if (name == "TutorialShot") data = Encode(FromJson<PinewickRTNetClass::SwingInfo>(AsText(data)));
      // Compares the name with each row type in turn; the one that fits parses the text and
      // replaces it with the written table.
      EachTableFile([&]<class Row>() {
        if (name != Row::File) return;
        constexpr bool isRecord = std::is_same_v<Row, TableFile<Row>>;
        data = WriteTable<Row>(TableOfText<Row>(read(name, data, isRecord), problems));
        isKnown = true;
      });
      if (!isKnown) problems.Lines.push_back(path.filename().string() + ": there is no such table");
    }
    bundles[bundle].push_back({path.filename().string(), std::move(data)});
  }
  // A made file is filed under its asset name, and joins the files of a bundle that already has
  // this name.
  for (ZipFile& file : made) bundles[AssetNameOf(file.Name)].push_back(std::move(file));
  // Has to wait for the loop above, as a table may refer to one that is read later.
  CheckKeys(tables, problems);
  if (isWhole) {
    checkWhole(tables, problems);
    checkClubs(tables, problems);
    CheckValues(tables, problems);
    if (const TableText* sounds = tableOf(tables, golf::TbSound::File)) {
      CheckSounds(*sounds, content / "resources", problems);
    }
  }
  Problems = std::move(problems.Lines);

  for (const auto& [name, assets] : bundles) Bundles.push_back({name, AssetBundle::Pack(assets)});
  // PackFor sees the bundles before this one is added. It has to stay the last element: PatchPack
  // takes the last bundle for the manifest.
  Bundles.push_back(BundleManifest::PackFor(Bundles, "default"));
}
