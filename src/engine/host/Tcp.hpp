#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "engine/Bytes.hpp"
#include "engine/Enum.hpp"

struct TcpAddress {
  std::string Host;  // a name or an IP address
  std::uint16_t Port = 0;
};

struct TcpOptions {
  bool NoDelay = true;
  bool ResetOnClose = false;  // drops what is still on its way instead of delivering it
};

ENUM(TcpState, std::uint8_t, Connecting, Connected, Closed)

// Why a connection was closed.
ENUM(TcpEnd, std::uint8_t, None, NameNotFound, ConnectFailed, ByPeer, Lost, ByUs)

// One connection, from its first attempt to its end; the next attempt is a new one. Every call returns at once and may
// come from any thread; nothing calls back, so the owner looks once a frame. Destroying it closes it.
class TcpConnection {
 public:
  virtual ~TcpConnection() = default;

  // Closed only when all that the peer had sent before has been taken.
  virtual TcpState State() const = 0;
  virtual TcpEnd End() const = 0;

  // What is sent while connecting goes out afterwards; after the end it is dropped.
  virtual void Send(ByteView bytes) = 0;
  virtual std::size_t Unsent() const = 0;

  // Takes what has arrived, up to the size of `to`. The peer is held back while too much waits here.
  virtual std::size_t Receive(std::span<std::uint8_t> to) = 0;

  virtual void Close() = 0;
};

// Makes connections. Host<Tcp>() is the real network.
class Tcp {
 public:
  Tcp();
  virtual ~Tcp();

  virtual std::unique_ptr<TcpConnection> Connect(const TcpAddress& address, TcpOptions options = {});

 private:
  class Worker;
  std::unique_ptr<Worker> _worker;
};

// True for "10.0.0.1" and "::1", false for names.
bool IsIpAddress(const std::string& text);
