/*
 * Runs HTTP exchanges through curl on one thread of its own. Send puts an Exchange into a list
 * under a lock and wakes the thread, which prepares it, drives it along with the others through
 * one multi handle and finishes it. The answer then goes back through Runtime::Post. Callers reach
 * a running exchange only through atomics, and curl_multi_wakeup is the one call that they make on
 * the multi handle meanwhile.
 */
#include "engine/host/Http.hpp"

#include <curl/curl.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <asio/ip/address.hpp>
#include <atomic>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/Runtime.hpp"
#include "engine/host/Files.hpp"

namespace {

constexpr long MostConnectionsToOneServer = 10;

// Whether an address is neither this device nor in the network that it stands in.
bool isPublic(const asio::ip::address& address) {
  if (address.is_v6() && address.to_v6().is_v4_mapped()) {
    return isPublic(asio::ip::make_address_v4(asio::ip::v4_mapped, address.to_v6()));
  }
  if (address.is_unspecified() || address.is_loopback() || address.is_multicast()) return false;
  if (address.is_v6()) {
    // The mask drops the lowest bit, so that fc and fd both count as local.
    return (address.to_v6().to_bytes()[0] & 0xFE) != 0xFC && !address.to_v6().is_link_local();
  }
  const auto [a, b, c, d] = address.to_v4().to_bytes();
  return a != 0 && a != 10 && a < 224 && !(a == 100 && b >= 64 && b < 128) && !(a == 169 && b == 254) &&
         !(a == 172 && b >= 16 && b < 32) && !(a == 192 && b == 168);
}

curl_socket_t openPublicSocket(void*, curlsocktype, curl_sockaddr* to) {
  asio::ip::address address;
  if (to->family == AF_INET) {
    const auto& known = reinterpret_cast<const sockaddr_in&>(to->addr);
    address = asio::ip::address_v4(ntohl(known.sin_addr.s_addr));
  } else if (to->family == AF_INET6) {
    asio::ip::address_v6::bytes_type bytes;
    std::memcpy(bytes.data(), &reinterpret_cast<const sockaddr_in6&>(to->addr).sin6_addr, bytes.size());
    address = asio::ip::address_v6(bytes);
  }
  return isPublic(address) ? ::socket(to->family, to->socktype | SOCK_CLOEXEC, to->protocol) : CURL_SOCKET_BAD;
}

class Exchange : public HttpCall {
 public:
  Exchange(HttpRequest request, Http::Done done, std::shared_ptr<CURLM> multi)
      : _request(std::move(request)), _done(std::move(done)), _multi(std::move(multi)) {}
  // curl doesn't copy the header list, so the list has to live as long as the exchange.
  ~Exchange() override {
    curl_slist_free_all(_headers);
    if (_easy) curl_easy_cleanup(_easy);
  }

  // Only leaves a mark and wakes the thread, where finish() then ends the exchange.
  void Abort() override {
    _aborted = true;
    if (const auto multi = _multi.lock()) curl_multi_wakeup(multi.get());
  }
  bool IsAborted() const { return _aborted; }
  HttpProgress Progress() const override { return {_received, _announced}; }

  CURL* Easy() const { return _easy; }
  const std::filesystem::path& File() const { return _request.File; }

  // Runs on the worker's thread. curl keeps `this` and the error buffer, so the exchange must stay
  // alive until its handle has left the multi handle.
  void Prepare() {
    _easy = curl_easy_init();
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_URL, _request.Url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_ERRORBUFFER, _error);
    set(CURLOPT_TIMEOUT_MS, long(_request.TimeOut.TotalMilliseconds()));
    set(CURLOPT_MAXFILESIZE_LARGE, curl_off_t(_request.MaxSize));
    set(CURLOPT_WRITEFUNCTION, &Exchange::write);
    set(CURLOPT_WRITEDATA, this);
    // A proxy, which curl also takes from the environment, would look for this address on its own
    // machine.
    if (isLoopback(_request.Url)) set(CURLOPT_NOPROXY, "*");
    if (_request.OnlyPublic) set(CURLOPT_OPENSOCKETFUNCTION, &openPublicSocket);
    // Redirects are followed for Get alone. A Post gets the 3xx status as its answer, which
    // IsSuccess turns down.
    if (_request.Method == HttpMethod::Get) {
      set(CURLOPT_FOLLOWLOCATION, 1L);
      set(CURLOPT_MAXREDIRS, 5L);
      return;
    }
    set(CURLOPT_POST, 1L);
    // Bytes that arrive behind an answer would be taken for the answer to the next request on this connection.
    set(CURLOPT_FORBID_REUSE, 1L);
    set(CURLOPT_READFUNCTION, &Exchange::read);
    set(CURLOPT_READDATA, this);
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_request.Body.size()));
    _headers = curl_slist_append(_headers, "Expect:");  // don't ask before a long body: many servers never answer that
    _headers = curl_slist_append(_headers, ("Content-Type: " + _request.ContentType).c_str());
    set(CURLOPT_HTTPHEADER, _headers);
  }

  // Must run only once, as it moves the callback and the answer away. Status and End are set
  // before closeFile, which decides by them whether the file stays and may still turn the answer
  // into a failure.
  void Finish(CURLcode code) {
    long status = 0;
    curl_off_t announced = -1;
    curl_easy_getinfo(_easy, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(_easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
    _answer.Status = int(status);
    if (announced >= 0) _answer.Announced = std::uint64_t(announced);
    _answer.End = endOf(code);
    if (code != CURLE_OK) _answer.Error = *_error ? _error : curl_easy_strerror(code);
    closeFile();
    Runtime::Post([done = std::move(_done), answer = std::move(_answer)]() mutable { done(std::move(answer)); });
  }

 private:
  template <class T>
  void set(CURLoption option, T value) {
    curl_easy_setopt(_easy, option, value);
  }

  static bool isLoopback(const std::string& url) {
    return url.find("://127.") != std::string::npos || url.find("://localhost") != std::string::npos;
  }

  HttpEnd endOf(CURLcode code) const {
    // A complete answer wins over a late abort. The two marks come before the code, since curl
    // reports a write that take() refused as a plain write error.
    if (code == CURLE_OK) return HttpEnd::Answered;
    if (_aborted) return HttpEnd::Aborted;
    if (_tooLarge) return HttpEnd::TooLarge;
    switch (code) {
      case CURLE_UNSUPPORTED_PROTOCOL:
      case CURLE_URL_MALFORMAT:
      case CURLE_COULDNT_RESOLVE_PROXY:
      case CURLE_COULDNT_RESOLVE_HOST:
      case CURLE_COULDNT_CONNECT:
      case CURLE_SSL_CONNECT_ERROR:
      case CURLE_PEER_FAILED_VERIFICATION:
        return HttpEnd::Unreachable;
      case CURLE_OPERATION_TIMEDOUT:
        return HttpEnd::TimedOut;
      case CURLE_PARTIAL_FILE:
        return HttpEnd::CutShort;
      case CURLE_FILESIZE_EXCEEDED:
        return HttpEnd::TooLarge;
      default:
        return HttpEnd::Failed;
    }
  }

  // Gives the body once. When the connection breaks before an answer, curl would send a body that it can have again to
  // the server a second time, and a purchase would be made twice.
  static std::size_t read(char* to, std::size_t, std::size_t room, Exchange* self) {
    // With a body of 100 bytes and room for 64, the calls give 64, 36 and then 0. `_sent` never
    // goes back.
    const ByteView rest = ByteView(self->_request.Body).subspan(self->_sent);
    const std::size_t size = std::min(room, rest.size());
    std::copy_n(rest.begin(), size, to);
    self->_sent += size;
    return size;
  }

  static std::size_t write(const char* data, std::size_t, std::size_t size, Exchange* self) {
    // A number other than `size` makes curl break off the exchange.
    return self->take({reinterpret_cast<const std::uint8_t*>(data), size}) ? size : 0;
  }

  bool take(ByteView bytes) {
    // The headers are in when the first bytes come, so the length and the status can be asked for
    // now.
    if (_received == 0) {
      curl_off_t announced = 0;
      curl_easy_getinfo(_easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
      _announced = announced > 0 ? announced : 0;
      if (!_request.File.empty() && !openFile()) return false;
    }
    _received += bytes.size();
    // The piece that goes past the limit is counted but not kept: with a MaxSize of 100 and 80
    // received, 30 more end the exchange and 80 stay. Exactly 100 still pass.
    _tooLarge = _received > _request.MaxSize;
    if (_tooLarge) return false;
    if (_file) return wrote(std::fwrite(bytes.data(), 1, bytes.size(), _file) == bytes.size());
    _answer.Body.insert(_answer.Body.end(), bytes.begin(), bytes.end());
    return true;
  }

  // The page that explains a failure stays out of the file.
  bool openFile() {
    long status = 0;
    curl_easy_getinfo(_easy, CURLINFO_RESPONSE_CODE, &status);
    // With no file open, take() keeps the bytes in the answer's Body.
    if (status < 200 || status >= 300) return true;
    _fileProblem = MakePlaceFor(_request.File);
    if (!_fileProblem) _file = std::fopen(part().c_str(), "wbe");
    return wrote(_file != nullptr);
  }

  // Keeps the first reason why the file can't be written.
  bool wrote(bool worked) {
    if (!worked && !_fileProblem) _fileProblem = {errno, std::generic_category()};
    return worked;
  }

  // Gives the part file its real name only after a success whose bytes are on the disk, and
  // removes it otherwise.
  void closeFile() {
    if (_request.File.empty()) return;
    const bool wanted = _answer.IsSuccess();
    if (wanted && !_file) openFile();  // an empty answer has written nothing yet
    const bool kept = _file && wanted && wrote(std::fflush(_file) == 0 && ::fsync(::fileno(_file)) == 0);
    // `kept` stands last so that the file is closed even when it isn't wanted.
    const bool written = _file && wrote(std::fclose(_file) == 0) && kept;
    if (written) std::filesystem::rename(part(), _request.File, _fileProblem);
    if (written && !_fileProblem) return;
    std::error_code ignored;
    std::filesystem::remove(part(), ignored);
    // Without a file problem the exchange itself has failed, and End and Error already say why.
    if (!_fileProblem) return;
    _answer.End = HttpEnd::Failed;
    _answer.Error = _request.File.string() + ": " + _fileProblem.message();
  }

  std::filesystem::path part() const { return _request.File.string() + ".part"; }

  HttpRequest _request;
  Http::Done _done;
  // Weak, since a caller may hold its HttpCall longer than the worker lives.
  std::weak_ptr<CURLM> _multi;
  CURL* _easy = nullptr;
  curl_slist* _headers = nullptr;
  char _error[CURL_ERROR_SIZE] = "";
  HttpAnswer _answer;
  std::size_t _sent = 0;  // of the body
  std::FILE* _file = nullptr;
  std::error_code _fileProblem;
  bool _tooLarge = false;
  std::atomic<bool> _aborted = false;
  std::atomic<std::uint64_t> _received = 0, _announced = 0;
};

}  // namespace

// One thread for all exchanges.
class Http::Worker {
 public:
  Worker() {
    // Static, so that curl is set up once for the process, however many workers follow.
    static const CURLcode prepared = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (prepared != CURLE_OK) throw std::runtime_error(curl_easy_strerror(prepared));
    _multi = std::shared_ptr<CURLM>(curl_multi_init(), &curl_multi_cleanup);
    curl_multi_setopt(_multi.get(), CURLMOPT_MAX_HOST_CONNECTIONS, MostConnectionsToOneServer);
    // Comes last, because run() uses `_multi` at once.
    _thread = std::thread([this] { run(); });
  }
  ~Worker() { Stop(); }

  // Ends what is on its way as aborted.
  void Stop() {
    // The destructor calls this again after the runtime's end has done so, and then there is
    // nothing left to join.
    if (!_thread.joinable()) return;
    _stopping = true;
    curl_multi_wakeup(_multi.get());
    _thread.join();
  }
  bool IsStopped() const { return _stopping; }

  Ptr<HttpCall> Send(HttpRequest request, Done done) {
    const auto exchange = std::make_shared<Exchange>(std::move(request), std::move(done), _multi);
    {
      const std::scoped_lock lock(_lock);
      _fresh.push_back(exchange);
    }
    // A wakeup that comes while the thread isn't polling makes its next poll return at once, so
    // none is lost.
    curl_multi_wakeup(_multi.get());
    return Ptr<HttpCall>(std::shared_ptr<HttpCall>(exchange));
  }

 private:
  void run() {
    while (!_stopping) {
      begin();
      int running = 0;
      curl_multi_perform(_multi.get(), &running);
      finish();
      // Returns at traffic, a wakeup or one of curl's own timeouts, and after a second at the
      // latest.
      curl_multi_poll(_multi.get(), nullptr, 0, 1000, nullptr);
    }
    // begin() runs again in each round, because an exchange that waits for a file can start only
    // when the other has ended. The mark from Abort makes endOf report Aborted.
    while (begin(), !_running.empty()) {
      _running.back()->Abort();
      end(_running.size() - 1, CURLE_ABORTED_BY_CALLBACK);
    }
  }

  // Starts the exchanges that are new. One that writes the same file as another waits for the other's end.
  void begin() {
    const std::scoped_lock lock(_lock);
    std::erase_if(_fresh, [this](const std::shared_ptr<Exchange>& exchange) {
      // Stays in the list and is asked again in the next round. Exchanges started earlier in this
      // same pass count as well.
      if (isWritten(exchange->File())) return false;
      exchange->Prepare();
      curl_multi_add_handle(_multi.get(), exchange->Easy());
      _running.push_back(exchange);
      return true;
    });
  }

  bool isWritten(const std::filesystem::path& file) const {
    return !file.empty() && std::any_of(_running.begin(), _running.end(),
                                        [&](const auto& exchange) { return exchange->File() == file; });
  }

  void finish() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(_multi.get(), &left)) {
      // Copied before end(), since the message is no longer valid once its handle is removed.
      const CURLcode code = message->data.result;
      for (std::size_t i = 0; i < _running.size(); ++i) {
        if (_running[i]->Easy() == message->easy_handle) {
          end(i, code);
          break;
        }
      }
    }
    // Goes backwards, as end() erases from the list. Complete answers were taken out above, so an
    // abort can't undo them.
    for (std::size_t i = _running.size(); i-- > 0;) {
      if (_running[i]->IsAborted()) end(i, CURLE_ABORTED_BY_CALLBACK);
    }
  }

  void end(std::size_t index, CURLcode code) {
    // This copy keeps the exchange alive after the erase, when the caller may have dropped its
    // own.
    const auto exchange = _running[index];
    _running.erase(_running.begin() + index);
    curl_multi_remove_handle(_multi.get(), exchange->Easy());
    exchange->Finish(code);
    curl_multi_wakeup(_multi.get());  // another exchange may have waited for this file
  }

  std::shared_ptr<CURLM> _multi;
  std::atomic<bool> _stopping = false;
  std::mutex _lock;
  std::vector<std::shared_ptr<Exchange>> _fresh;    // guarded by the lock
  std::vector<std::shared_ptr<Exchange>> _running;  // of the thread alone
  std::thread _thread;
};

Http::Http() = default;
Http::~Http() = default;

Ptr<HttpCall> Http::Send(HttpRequest request, Done done) {
  // The first Send starts the thread, and so does the first one after the runtime has stopped it.
  // No lock guards `_worker`, so two threads mustn't call Send at once.
  if (!_worker || _worker->IsStopped()) {
    _worker = std::make_shared<Worker>();
    // The code that asked is gone with the runtime, and the next runtime must not hear the answer.
    Runtime::AtEnd([weak = std::weak_ptr<Worker>(_worker)] {
      // The worker may have gone before the runtime ends, and this job doesn't keep it alive.
      if (const auto worker = weak.lock()) worker->Stop();
    });
  }
  return _worker->Send(std::move(request), std::move(done));
}
