/*
 * Fuzzes the messages of the game, account and community protocols by decoding and encoding them
 * again.
 */
#include "protocol/game/Protocol.hpp"

#include "fuzz/Reader.hpp"
#include "protocol/common/ServerMessages.hpp"
#include "protocol/community/Messages.hpp"
#include "protocol/norvik/Protocol.hpp"
#include "serialization/Union.hpp"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  // The order gives stored inputs their meaning: a first byte of 8 picks 8 % 6 = 2, the third
  // reader.
  static constexpr FuzzReader readers[] = {
      ReadAndWrite<PinewickGame::ProtocolReq>,
      ReadAndWrite<Ptr<PinewickGame::ProtocolRes>>,
      ReadAndWrite<NorvikGame::ProtocolReq>,
      ReadAndWrite<Ptr<NorvikGame::ProtocolRes>>,
      ReadAndWrite<Ptr<PinewickCommon::Communication::Protocol>>,
      ReadAndWrite<std::vector<Ptr<PinewickCommon::GolfBaseMessage>>>,
  };
  return RunFuzzReader(readers, data, size);
}
