/*
 * Passes messages on, unless a fault waits for their id; that fault is used up by a single
 * message. Spoil, Release and Send share the faults and the held messages under one lock, which is
 * let go before anything is sent.
 */
#include "peers/FaultyLine.hpp"

#include <utility>

void FaultyLine::Spoil(int id, Fault fault) {
  const std::scoped_lock lock(_lock);
  _faults.emplace(id, fault);
}

void FaultyLine::Release() {
  std::vector<std::function<void()>> held;
  {
    const std::scoped_lock lock(_lock);
    held.swap(_held);
  }
  for (const auto& send : held) send();
}

void FaultyLine::Send(TcpPeer& peer, int id, Bytes message) {
  std::unique_lock lock(_lock);
  const auto fault = _faults.find(id);
  if (fault == _faults.end()) {
    lock.unlock();
    return peer.Send(message);
  }
  const Fault kind = fault->second;
  _faults.erase(fault);
  // The weak pointer lets a connection end while its message waits; the message is then dropped.
  const auto sendLater = [weak = peer.weak_from_this(), message] {
    if (const auto peer = weak.lock()) peer->Send(message);
  };
  if (kind == Fault::Hold) return _held.push_back(sendLater);
  lock.unlock();

  switch (kind) {
    case Fault::Late:
      return peer.After(TimeSpan::FromSeconds(1), sendLater);
    case Fault::Cut:
      peer.Send(ByteView(message).first(message.size() / 2));
      return peer.Close();
    case Fault::Close:
      return peer.Close();
    case Fault::WrongLength:
      // Flips the lowest bit: a length of 12 turns into 13, and 13 into 12.
      message[_lengthAt] ^= 1;
      return peer.Send(message);
    case Fault::WrongByte:
      message.back() ^= 1;
      return peer.Send(message);
    case Fault::Hold:
    case Fault::Lose:
      return;
  }
}
