/*
 * Times how a TableManager loads its tables. The setup reads the sample tables, enlarges them,
 * writes them as text files and puts these into a bundle. Each iteration then starts with a new
 * manager, so it can't reuse the tables of the one before.
 */
#include <benchmark/benchmark.h>

#include "../tests/support/RecordingHost.hpp"
#include "../tests/support/SampleContent.hpp"
#include "../tests/support/Stage.hpp"
#include "foundation/bundles/BundleService.hpp"
#include "tables/TableManager.hpp"
#include "tables/rows/AllRows.hpp"

namespace {

// A table without size() counts as a single row.
std::size_t rowsIn(const auto& table) {
  if constexpr (requires { table.size(); }) return table.size();
  return 1;
}

// Copies of the rows, whose numbers are shifted so that no key repeats.
template <class Row>
void grow(Table<Row>& rows, int times) {
  // Adding to a table while walking through it could upset the loop, and copies would be copied
  // again. So the walk is over the rows as they were.
  const Table<Row> originals = rows;
  for (int copy = 1; copy < times; ++copy) {
    for (const auto& [key, row] : originals) {
      const auto other = Ptr<Row>::Make(*row);
      VisitFields(*other, [&](std::string_view, auto& column) {
        // Columns that refer to another table's numbers shift by as much as its keys do, so copies
        // still fit together. With times = 3, key 5 also appears as 10,005 and 20,005.
        if constexpr (std::is_same_v<std::decay_t<decltype(column)>, std::int32_t>) column += copy * 10'000;
      });
      rows.Add(key + copy * 10'000, other);
    }
  }
}
// Chosen for whatever isn't a Table<Row>, which keeps its size.
void grow(auto&, int) {}

// Loads all tables, after the sample content was made to hold 20,000 rows.
void AllTables(benchmark::State& state) {
  Stage stage;
  RecordingHost host;
  UseSampleContent();
  std::size_t sampleRows = 0, rows = 0;
  // The factor needs the sum over all tables, hence a pass of its own.
  EachTableFile([&]<class Row>() { sampleRows += rowsIn(*ReadTable<Row>()); });
  std::vector<ZipFile> files;
  EachTableFile([&]<class Row>() {
    auto table = *ReadTable<Row>();
    // The division rounds down and the 1 makes up for it: 300 sample rows give 66 + 1 = 67 times,
    // or 20,100 rows if all tables can grow.
    grow(table, int(20'000 / sampleRows) + 1);
    rows += rowsIn(table);
    files.push_back({std::string(Row::File) + ".txt", WriteTable<Row>(table)});
  });
  PutBundles(std::vector{BundleOf("default_data", files), ManifestOf({{"default_data"}})});

  for (auto _ : state) {
    TableManager tables;
    if (!tables.LoadTables()) return state.SkipWithError("a table is missing");
    // Those that LoadTables leaves for later.
    const bool others = tables.TbTournamentChestEx() && tables.TournamentReset() && tables.ClanLeagueRewardExDatas() &&
                        tables.NearpinChallengeCourseExDatas() && tables.NearpinChallengeRewardExDatas() &&
                        tables.PiggyBankDatas() && tables.ClubFittingCostDatas() && tables.ClubFittingOptionDatas() &&
                        tables.GachaBallDatas() && tables.TourRouletteDatas() && tables.TourRouletteRewardListDatas() &&
                        tables.TourRouletteTryRewardDataEx() && tables.EntryFeeDataEx();
    if (!others) return state.SkipWithError("a table is missing");
  }
  state.counters["rows"] = double(rows);
}
BENCHMARK(AllTables)->Unit(benchmark::kMillisecond);

}  // namespace
