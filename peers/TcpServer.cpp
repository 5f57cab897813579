#include "peers/TcpServer.hpp"

#include <array>
#include <asio.hpp>
#include <deque>
#include <thread>

#include "engine/Guard.hpp"

namespace {

using asio::ip::tcp;

class Peer : public TcpPeer {
 public:
  Peer(tcp::socket socket, const TcpHandlers& handlers, int number) : _socket(std::move(socket)), _handlers(handlers) {
    Number = number;
    std::error_code ignored;
    _socket.set_option(tcp::no_delay(true), ignored);
  }

  void Start() {
    if (_handlers.Opened && !Guarded("server", [this] { _handlers.Opened(*this); })) return close();
    read();
  }

  void Send(ByteView bytes) override {
    asio::post(_socket.get_executor(), [self = self(), copy = Bytes(bytes)] {
      if (self->_closing) return;
      self->_unsent.push_back(copy);
      if (self->_unsent.size() == 1) self->write();
    });
  }
  void Close() override {
    asio::post(_socket.get_executor(), [self = self()] {
      self->_closing = true;
      if (self->_unsent.empty()) self->close();
    });
  }
  void Break() override {
    asio::post(_socket.get_executor(), [self = self()] {
      std::error_code ignored;
      self->_socket.set_option(asio::socket_base::linger(true, 0), ignored);
      self->close();
    });
  }
  void After(TimeSpan delay, std::function<void()> action) override {
    auto timer =
        std::make_shared<asio::steady_timer>(_socket.get_executor(), std::chrono::microseconds(delay.Ticks / 10));
    timer->async_wait([self = self(), timer, action = std::move(action)](std::error_code) {
      if (self->_socket.is_open()) Guarded("server", action);
    });
  }

 private:
  std::shared_ptr<Peer> self() { return std::static_pointer_cast<Peer>(shared_from_this()); }

  void read() {
    _socket.async_read_some(asio::buffer(_block), [self = self()](std::error_code error, std::size_t count) {
      if (error) return self->close();
      const ByteView bytes(self->_block.data(), count);
      if (!Guarded("server", [&] { self->_handlers.Received(*self, bytes); })) return self->close();
      self->read();
    });
  }

  void write() {
    asio::async_write(_socket, asio::buffer(_unsent.front()), [self = self()](std::error_code error, std::size_t) {
      if (error) return self->close();
      self->_unsent.pop_front();
      if (!self->_unsent.empty()) return self->write();
      if (self->_closing) self->close();
    });
  }

  void close() {
    if (!_socket.is_open()) return;
    std::error_code ignored;
    _socket.shutdown(tcp::socket::shutdown_send, ignored);
    _socket.close(ignored);
    if (_handlers.Closed) Guarded("server", [this] { _handlers.Closed(*this); });
  }

  tcp::socket _socket;
  const TcpHandlers& _handlers;
  std::array<std::uint8_t, 16 * 1024> _block;
  std::deque<Bytes> _unsent;
  bool _closing = false;
};

}  // namespace

class TcpServer::Worker {
 public:
  Worker(TcpHandlers handlers, std::uint16_t port)
      : _handlers(std::move(handlers)), _acceptor(_context, tcp::endpoint(asio::ip::address_v4::loopback(), port)) {
    accept();
    _thread = std::thread([this] { _context.run(); });
  }
  ~Worker() { Stop(); }
  void Stop() {
    _context.stop();
    if (_thread.joinable()) _thread.join();
  }
  std::uint16_t Port() const { return _port; }

 private:
  void accept() {
    _acceptor.async_accept([this](std::error_code error, tcp::socket socket) {
      if (!error) std::make_shared<Peer>(std::move(socket), _handlers, ++_count)->Start();
      accept();
    });
  }

  const TcpHandlers _handlers;
  asio::io_context _context{1};
  tcp::acceptor _acceptor;
  const std::uint16_t _port = _acceptor.local_endpoint().port();
  int _count = 0;
  std::thread _thread;
};

TcpServer::TcpServer(TcpHandlers handlers, std::uint16_t port)
    : _worker(std::make_unique<Worker>(std::move(handlers), port)) {}
TcpServer::~TcpServer() = default;
std::uint16_t TcpServer::Port() const { return _worker->Port(); }
void TcpServer::Stop() { _worker->Stop(); }
