/*
 * Feeds fuzz inputs to the decoder of battle packets; with one reader, the first byte chooses
 * nothing.
 */
#include "fuzz/Reader.hpp"
#include "protocol/battle/GolfData.hpp"
#include "serialization/Union.hpp"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static constexpr FuzzReader readers[] = {ReadAndWrite<Ptr<PinewickRTNetClass::GolfDataBase>>};
  return RunFuzzReader(readers, data, size);
}
