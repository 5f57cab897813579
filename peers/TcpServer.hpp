#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/Bytes.hpp"
#include "engine/DateTime.hpp"

// The server's end of one connection. Safe from any thread. Keep only a weak_ptr to it: the object lives as long as the
// connection, and never longer than the server.
class TcpPeer : public std::enable_shared_from_this<TcpPeer> {
 public:
  virtual ~TcpPeer() = default;

  virtual void Send(ByteView bytes) = 0;
  virtual void Close() = 0;  // after everything was sent
  virtual void Break() = 0;  // at once; data on its way may get lost
  // Runs an action on the server's thread, unless the connection ends before.
  virtual void After(TimeSpan delay, std::function<void()> action) = 0;

  int Number = 0;  // 1 for the server's first connection, and so on
};

// What a server does with its connections, all on its own thread, one at a time. An exception closes the connection.
struct TcpHandlers {
  std::function<void(TcpPeer&)> Opened;
  std::function<void(TcpPeer&, ByteView)> Received;
  std::function<void(TcpPeer&)> Closed;
};

// Accepts connections from this machine only.
class TcpServer {
 public:
  // Port 0 stands for any free one.
  explicit TcpServer(TcpHandlers handlers, std::uint16_t port = 0);
  ~TcpServer();

  std::uint16_t Port() const;
  // From now on the handlers aren't called any more: for servers that need each other, before the first of them goes.
  void Stop();

 private:
  class Worker;
  std::unique_ptr<Worker> _worker;
};
