#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <mutex>
#include <vector>

#include "peers/TcpServer.hpp"

// What can go wrong with one message on its way to a client.
enum class Fault : std::uint8_t { Hold, Late, Lose, Cut, WrongLength, WrongByte, Close };

// Sends messages, and lets something go wrong with those that a test has chosen.
class FaultyLine {
 public:
  // `lengthAt` is the place in a message where the lowest byte of its length stands.
  explicit FaultyLine(std::size_t lengthAt) : _lengthAt(lengthAt) {}

  // Lets something go wrong with the next message of this id. Spoil and Release may be called from any thread.
  void Spoil(int id, Fault fault);
  void Release();  // sends the messages that were held back

  void Send(TcpPeer& peer, int id, Bytes message);

 private:
  const std::size_t _lengthAt;
  std::mutex _lock;
  std::multimap<int, Fault> _faults;
  std::vector<std::function<void()>> _held;
};
