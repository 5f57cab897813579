/*
 * Compares two readers of the same MessagePack bytes, and also times our writer. The bytes come
 * from table(), which encodes them once at its first call. The macro has to stand before
 * msgpack.hpp, or that header would look for Boost.
 */
#define MSGPACK_NO_BOOST
#include <benchmark/benchmark.h>

#include <msgpack.hpp>
#include <string>
#include <vector>

#include "serialization/RecordFormat.hpp"

// Reading a table of 20,000 rows with 15 mixed columns: our codec next to the common library.
namespace {

// Both codecs share these columns, and only the type of the texts differs. MSGPACK_DEFINE goes by
// position, so its list must keep the order of FIELDS.
template <class Text>
struct Row {
  std::int32_t Id = 0, Kind = 0, Price = 0, Tour = 0, Count = 0, Order = 0;
  Text Name, Icon, Description;
  float Rate = 0, Scale = 0, Delay = 0;
  bool Open = false, Sold = false;
  std::int64_t Expires = 0;
  FIELDS(Id, Kind, Price, Tour, Count, Order, Name, Icon, Description, Rate, Scale, Delay, Open, Sold, Expires)
  MSGPACK_DEFINE(Id, Kind, Price, Tour, Count, Order, Name, Icon, Description, Rate, Scale, Delay, Open, Sold, Expires)
};
using OurRow = Row<Maybe<std::string>>;
using TheirRow = Row<std::string>;

const Bytes& table() {
  static const Bytes bytes = [] {
    std::vector<Maybe<OurRow>> rows;
    for (int i = 0; i < 20'000; ++i) {
      OurRow row{.Id = i, .Kind = i % 7, .Price = i * 350, .Tour = i % 13, .Count = -1, .Order = i * 10};
      row.Name = "ITEM_NAME_" + std::to_string(i);
      row.Icon = "icon_" + std::to_string(i % 50);
      row.Description = "A text that is too long to be kept inside a string object, number " + std::to_string(i);
      row.Rate = 0.5f * float(i);
      // Too large for 32 bits, so this column needs a 64-bit number in each row.
      row.Expires = 1'700'000'000'000 + i;
      rows.push_back(row);
    }
    return Encode(rows);
  }();
  return bytes;
}

void ReadTable(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Decode<std::vector<Maybe<OurRow>>>(table()));
}
BENCHMARK(ReadTable)->Unit(benchmark::kMillisecond);

void ReadTableWithMsgpackCxx(benchmark::State& state) {
  for (auto _ : state) {
    // The handle owns the memory of the unpacked objects, so it must live until they have been
    // converted to rows.
    const auto object = msgpack::unpack(reinterpret_cast<const char*>(table().data()), table().size());
    benchmark::DoNotOptimize(object.get().as<std::vector<TheirRow>>());
  }
}
BENCHMARK(ReadTableWithMsgpackCxx)->Unit(benchmark::kMillisecond);

void WriteTable(benchmark::State& state) {
  // Decoded ahead of the loop, which then times Encode alone.
  const auto rows = Decode<std::vector<Maybe<OurRow>>>(table());
  for (auto _ : state) benchmark::DoNotOptimize(Encode(rows));
}
BENCHMARK(WriteTable)->Unit(benchmark::kMillisecond);

}  // namespace
