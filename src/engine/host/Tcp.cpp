/*
 * Runs TCP connections with Asio on one network thread, which the first Connect starts. Send,
 * Receive and Close change the buffers and flags under a lock and post the rest to that thread.
 * There the path is resolve, connect, then a chain of reads and a chain of writes, each of which
 * starts its next step from its own handler. Errors and Close end in finish, which keeps the first
 * reason.
 */
#include "engine/host/Tcp.hpp"

#include <algorithm>
#include <array>
#include <asio.hpp>
#include <cstring>
#include <mutex>
#include <thread>

namespace {

using asio::ip::tcp;

// A read starts only below this and brings at most 16 KiB, so just under 272 KiB can wait here.
constexpr std::size_t MostWaiting = 256 * 1024;

// The connection itself. Its handlers run on the network's thread and keep it alive until the last of them has run.
class Socket : public std::enable_shared_from_this<Socket> {
 public:
  Socket(asio::io_context& context, TcpOptions options) : _socket(context), _resolver(context), _options(options) {}

  void Connect(const TcpAddress& address) {
    _resolver.async_resolve(address.Host, std::to_string(address.Port),
                            [self = shared_from_this()](std::error_code error, tcp::resolver::results_type found) {
                              if (error) return self->finish(TcpEnd::NameNotFound);
                              self->connect(found);
                            });
  }

  // Posted behind the writes that were asked for before, so that a farewell still reaches the system.
  void Close() {
    asio::post(_socket.get_executor(), [self = shared_from_this()] {
      self->finish(TcpEnd::ByUs);
      self->_resolver.cancel();
    });
    const std::scoped_lock lock(_lock);
    _closing = true;
    _received.clear();
  }

  TcpState State() const {
    const std::scoped_lock lock(_lock);
    // When the peer has sent 100 bytes and closed, this stays Connected until Receive has taken
    // them, while End already says ByPeer.
    if (_closing || (_end != TcpEnd::None && _received.empty())) return TcpState::Closed;
    return _connected ? TcpState::Connected : TcpState::Connecting;
  }
  TcpEnd End() const {
    const std::scoped_lock lock(_lock);
    // The posted finish may not have run yet, but the caller sees its own Close at once.
    return _closing && _end == TcpEnd::None ? TcpEnd::ByUs : _end;
  }
  std::size_t Unsent() const {
    const std::scoped_lock lock(_lock);
    return _unsent.size() + _sending.size();
  }

  void Send(ByteView bytes) {
    const std::scoped_lock lock(_lock);
    if (_closing || _end != TcpEnd::None) return;
    _unsent.insert(_unsent.end(), bytes.begin(), bytes.end());
    asio::post(_socket.get_executor(), [self = shared_from_this()] { self->write(); });
  }

  std::size_t Receive(std::span<std::uint8_t> to) {
    const std::scoped_lock lock(_lock);
    const std::size_t count = std::min(to.size(), _received.size());
    std::copy_n(_received.begin(), count, to.begin());
    _received.erase(_received.begin(), _received.begin() + count);
    // Reading may have stopped at the limit; the room made here lets it go on.
    if (count > 0) asio::post(_socket.get_executor(), [self = shared_from_this()] { self->read(); });
    return count;
  }

 private:
  void connect(const tcp::resolver::results_type& found) {
    // Closed while the name was looked up: connecting now would open the socket again.
    if (End() != TcpEnd::None) return;
    asio::async_connect(_socket, found, [self = shared_from_this()](std::error_code error, const tcp::endpoint&) {
      if (error) return self->finish(TcpEnd::ConnectFailed);
      std::error_code ignored;
      self->_socket.set_option(tcp::no_delay(self->_options.NoDelay), ignored);
      // Lingering for 0 seconds makes the close reset the connection and drop what is unsent.
      if (self->_options.ResetOnClose) self->_socket.set_option(asio::socket_base::linger(true, 0), ignored);
      {
        const std::scoped_lock lock(self->_lock);
        self->_connected = true;
      }
      self->read();
      self->write();
    });
  }

  void read() {
    {
      const std::scoped_lock lock(_lock);
      // One read at a time, as they all share _block.
      if (_reading || !_connected || _end != TcpEnd::None || _received.size() >= MostWaiting) return;
      _reading = true;
    }
    _socket.async_read_some(
        asio::buffer(_block), [self = shared_from_this()](std::error_code error, std::size_t count) {
          {
            const std::scoped_lock lock(self->_lock);
            self->_reading = false;
            // Close has emptied _received, and a read that ends late must not fill it again.
            if (!self->_closing) {
              self->_received.insert(self->_received.end(), self->_block.begin(), self->_block.begin() + count);
            }
          }
          if (error) return self->finish(error == asio::error::eof ? TcpEnd::ByPeer : TcpEnd::Lost);
          self->read();
        });
  }

  void write() {
    {
      const std::scoped_lock lock(_lock);
      // _sending is not empty while a write runs. Its bytes must stay in place until the handler,
      // so Send adds to _unsent.
      if (!_connected || _end != TcpEnd::None || !_sending.empty() || _unsent.empty()) return;
      _sending.swap(_unsent);
    }
    asio::async_write(_socket, asio::buffer(_sending), [self = shared_from_this()](std::error_code error, std::size_t) {
      {
        const std::scoped_lock lock(self->_lock);
        self->_sending.clear();
      }
      if (error) return self->finish(TcpEnd::Lost);
      self->write();
    });
  }

  void finish(TcpEnd end) {
    {
      const std::scoped_lock lock(_lock);
      // Closing the socket makes the waiting operations fail, and their handlers come here too, a
      // read with Lost for instance; that must not replace the true reason.
      if (_end == TcpEnd::None) _end = end;
    }
    std::error_code ignored;
    _socket.close(ignored);
  }

  tcp::socket _socket;
  tcp::resolver _resolver;
  TcpOptions _options;
  std::array<std::uint8_t, 16 * 1024> _block;

  mutable std::mutex _lock;  // for all below; never held while anything outside is called
  std::vector<std::uint8_t> _received, _unsent, _sending;
  bool _connected = false;
  bool _reading = false;
  bool _closing = false;
  TcpEnd _end = TcpEnd::None;
};

class RealConnection : public TcpConnection {
 public:
  RealConnection(std::shared_ptr<asio::io_context> context, std::shared_ptr<Socket> socket)
      : _context(std::move(context)), _socket(std::move(socket)) {}
  ~RealConnection() override { _socket->Close(); }

  TcpState State() const override { return _socket->State(); }
  TcpEnd End() const override { return _socket->End(); }
  void Send(ByteView bytes) override { _socket->Send(bytes); }
  std::size_t Unsent() const override { return _socket->Unsent(); }
  std::size_t Receive(std::span<std::uint8_t> to) override { return _socket->Receive(to); }
  void Close() override { _socket->Close(); }

 private:
  std::shared_ptr<asio::io_context> _context;  // may outlive the network at the end of the program
  std::shared_ptr<Socket> _socket;
};

}  // namespace

class Tcp::Worker {
 public:
  ~Worker() {
    // _work alone would keep run going; stop ends it all the same, and join waits for a handler
    // that is still running.
    Context->stop();
    _thread.join();
  }
  const std::shared_ptr<asio::io_context> Context = std::make_shared<asio::io_context>(1);

 private:
  // Without it run would return as soon as no connection has anything to do.
  asio::executor_work_guard<asio::io_context::executor_type> _work = asio::make_work_guard(*Context);
  std::thread _thread{[this] { Context->run(); }};
};

// Both stand here because Worker is incomplete in the header, and unique_ptr needs the whole class
// to destroy it.
Tcp::Tcp() = default;
Tcp::~Tcp() = default;

std::unique_ptr<TcpConnection> Tcp::Connect(const TcpAddress& address, TcpOptions options) {
  if (!_worker) _worker = std::make_unique<Worker>();
  // Needs a shared owner before Connect is called, which uses shared_from_this.
  const auto socket = std::make_shared<Socket>(*_worker->Context, options);
  socket->Connect(address);
  return std::make_unique<RealConnection>(_worker->Context, socket);
}

// Only parses: no name is looked up, and a failure comes back as a code, not as an exception.
bool IsIpAddress(const std::string& text) {
  std::error_code error;
  asio::ip::make_address(text, error);
  return !error;
}
