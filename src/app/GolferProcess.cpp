/*
 * Passes questions to a second process and hands the strokes back as futures. Ask puts a turn into
 * the queue and wakes the worker thread, which takes one question at a time, starts the process if
 * none is running, and waits for the stroke. In that process Answer reads turns and writes strokes
 * until the line ends. Both sides use the same records, a length and then the encoded bytes.
 */
#include "app/GolferProcess.hpp"

#include <cstdio>
#include <exception>
#include <stdexcept>

#include "engine/Runtime.hpp"
#include "engine/host/DeviceFacts.hpp"
#include "engine/host/Host.hpp"
#include "golfer/GolferCourse.hpp"
#include "serialization/Codec.hpp"

namespace {

// Sends a record with its length before it.
template <class Line, class Record>
bool sendRecord(const Line& send, const Record& record) {
  // The length travels as four bytes in the machine's own order, so both ends must agree on it.
  const Bytes bytes = Encode(record);
  const auto size = std::uint32_t(bytes.size());
  return send(&size, sizeof size) && send(bytes.data(), bytes.size());
}

template <class Record, class Line>
bool receiveRecord(const Line& receive, Record& record) {
  std::uint32_t size = 0;
  if (!receive(&size, sizeof size)) return false;
  Bytes bytes(size);
  if (!receive(bytes.data(), bytes.size())) return false;
  record = Decode<Record>(bytes);
  return true;
}

}  // namespace

// Hangs up before joining, as the worker may be waiting for a stroke. Questions still in the queue
// are dropped, and their futures then report a broken promise.
GolferProcess::~GolferProcess() {
  {
    const std::scoped_lock lock(_lock);
    _isOver = true;
    if (_process) _process->HangUp();
  }
  _news.notify_one();
  _worker.join();
}

std::future<GolferStroke> GolferProcess::Ask(const GolferTurn& turn) {
  const std::scoped_lock lock(_lock);
  Question& question = _questions.emplace_back(Question{turn, {}});
  // The worker can't take the question yet: the lock is held until the future has been fetched
  // from it.
  _news.notify_one();
  return question.Answer.get_future();
}

void GolferProcess::work() {
  while (true) {
    std::unique_lock lock(_lock);
    _news.wait(lock, [this] { return _isOver || !_questions.empty(); });
    if (_isOver) return;
    Question question = std::move(_questions.front());
    _questions.pop_front();
    try {
      // Done under the lock, because the destructor looks at _process too. A process that has
      // ended is replaced with the next question.
      if (!_process || !_process->IsRunning()) _process.emplace(std::vector<std::string>{"--golfers"}, "golfers.txt");
      // Thinking takes time, and meanwhile others must be able to ask or to end this object.
      lock.unlock();
      question.Answer.set_value(ask(question.Turn));
    } catch (const std::exception&) {
      // A failure reaches only the one who asked; the worker goes on with the next question.
      question.Answer.set_exception(std::current_exception());
    }
  }
}

GolferStroke GolferProcess::ask(const GolferTurn& turn) {
  GolferStroke stroke;
  const auto send = [this](auto... what) { return _process->Send(what...); };
  const auto receive = [this](auto... what) { return _process->Receive(what...); };
  if (!sendRecord(send, turn) || !receiveRecord(receive, stroke)) throw std::runtime_error("the golfers have gone");
  return stroke;
}

void GolferProcess::Answer() {
  const auto send = [](auto... what) { return SendAll(OtherProcess::Line, what...); };
  const auto receive = [](auto... what) { return ReceiveAll(OtherProcess::Line, what...); };
  DataFolders folders = DataFolders::OfUser();
  const UseHost<DataFolders> useFolders(folders);
  Runtime runtime;
  GolferCourse course(folders.Content);
  GolferTurn turn;
  while (receiveRecord(receive, turn)) {
    GolferStroke stroke;  // stays empty when something is wrong with the question
    try {
      stroke = course.Play(turn);
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s\n", error.what());
    }
    // An empty stroke is sent as well, since the other side waits for one answer to each question.
    if (!sendRecord(send, stroke)) return;
  }
}
