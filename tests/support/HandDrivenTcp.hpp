#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/host/Host.hpp"
#include "engine/host/Tcp.hpp"

// A network that does nothing by itself: the test answers each attempt and moves every byte.
class HandDrivenTcp : public Tcp {
 public:
  // The test's end of a connection. It stays valid after the program has dropped its own end.
  struct Line {
    TcpAddress Address;
    TcpState State = TcpState::Connecting;
    TcpEnd End = TcpEnd::None;
    Bytes Sent;              // bytes from the program; the test may clear them
    std::size_t Unsent = 0;  // how many of them seem to be stuck
    Bytes Arrived;           // bytes for the program that it hasn't taken yet

    void Open() { State = TcpState::Connected; }
    void Deliver(ByteView bytes) { Arrived.insert(Arrived.end(), bytes.begin(), bytes.end()); }
    void Break(TcpEnd why = TcpEnd::ByPeer) {
      State = TcpState::Closed;
      End = why;
    }
  };

  std::unique_ptr<TcpConnection> Connect(const TcpAddress& address, TcpOptions) override {
    Lines.push_back(std::make_shared<Line>());
    Lines.back()->Address = address;
    return std::make_unique<Connection>(Lines.back());
  }

  Line& Last() { return *Lines.back(); }
  std::vector<std::shared_ptr<Line>> Lines;

 private:
  class Connection : public TcpConnection {
   public:
    explicit Connection(std::shared_ptr<Line> line) : _line(std::move(line)) {}
    ~Connection() override { Close(); }

    TcpState State() const override {
      return _line->State == TcpState::Closed && !_line->Arrived.empty() ? TcpState::Connected : _line->State;
    }
    TcpEnd End() const override { return _line->End; }
    void Send(ByteView bytes) override {
      if (_line->State != TcpState::Closed) _line->Sent.insert(_line->Sent.end(), bytes.begin(), bytes.end());
    }
    std::size_t Unsent() const override { return _line->Unsent; }
    std::size_t Receive(std::span<std::uint8_t> to) override {
      const std::size_t count = std::min(to.size(), _line->Arrived.size());
      std::copy_n(_line->Arrived.begin(), count, to.begin());
      _line->Arrived.erase(_line->Arrived.begin(), _line->Arrived.begin() + count);
      return count;
    }
    void Close() override {
      if (_line->State != TcpState::Closed) _line->Break(TcpEnd::ByUs);
      _line->Arrived.clear();
    }

   private:
    std::shared_ptr<Line> _line;
  };

  UseHost<Tcp> _use{*this};
};
