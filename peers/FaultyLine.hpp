#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <vector>

#include "peers/TcpServer.hpp"

// What is to go wrong with one message on its way to a client.
enum class Fault : std::uint8_t { Hold, Late, Lose, Cut, WrongLength, WrongByte, Close };

// Sends messages, and those that were chosen badly.
class FaultyLine {
 public:
  // Where a message has the lowest byte of its length.
  explicit FaultyLine(std::size_t lengthAt) : _lengthAt(lengthAt) {}

  // The next message with this id. These two may be called from any thread.
  void Spoil(int id, Fault fault);
  void Release();  // what was held

  void Send(TcpPeer& peer, int id, Bytes message);

 private:
  const std::size_t _lengthAt;
  std::mutex _lock;
  std::multimap<int, Fault> _faults;
  std::vector<std::function<void()>> _held;
};
