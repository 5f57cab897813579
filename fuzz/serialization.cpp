/*
 * Fuzzes the record format with two keyed tables and a single model.
 */
#include "fuzz/Reader.hpp"
#include "serialization/RecordFormat.hpp"
#include "tables/rows/Clubs.hpp"
#include "tables/rows/FactorModel.hpp"
#include "tables/rows/Presentation.hpp"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  // The first byte modulo 3 picks one, so 4 picks the second.
  static constexpr FuzzReader readers[] = {
      ReadAndWrite<OrderedMap<std::int32_t, Ptr<golf::TbClub>>>,
      ReadAndWrite<OrderedMap<std::string, Ptr<golf::TbImgText>>>,
      ReadAndWrite<Maybe<golf::FactorModel>>,
  };
  return RunFuzzReader(readers, data, size);
}
