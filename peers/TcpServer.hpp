#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"

// The server's end of one connection. Safe from any thread. Whoever keeps it keeps a weak_ptr: it lives as long as the
// connection, and never longer than the server.
class TcpPeer : public std::enable_shared_from_this<TcpPeer> {
 public:
  virtual ~TcpPeer() = default;

  virtual void Send(ByteView bytes) = 0;
  virtual void Close() = 0;  // after what was sent
  virtual void Break() = 0;  // at once; what is on its way may get lost
  // Runs on the server's thread, unless the connection ends before.
  virtual void After(TimeSpan delay, std::function<void()> action) = 0;

  int Number = 0;  // 1 for the server's first connection, and so on
};

// All are called on the server's own thread, one at a time. What they throw closes the connection.
struct TcpHandlers {
  std::function<void(TcpPeer&)> Opened;
  std::function<void(TcpPeer&, ByteView)> Received;
  std::function<void(TcpPeer&)> Closed;
};

// Listens on this machine only.
class TcpServer {
 public:
  // Port 0: any free one.
  explicit TcpServer(TcpHandlers handlers, std::uint16_t port = 0);
  ~TcpServer();

  std::uint16_t Port() const;
  // Its handlers aren't called any more: for servers that need each other, before the first of them goes.
  void Stop();

 private:
  class Worker;
  std::unique_ptr<Worker> _worker;
};
