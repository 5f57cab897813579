#pragma once

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <optional>
#include <thread>

#include "app/OtherProcess.hpp"
#include "peers/GolferTurn.hpp"

// Golfers who think in a process of their own: a process has one course, and the game's is at work. It starts with the
// first question.
class GolferProcess {
 public:
  GolferProcess() : _worker([this] { work(); }) {}
  ~GolferProcess();

  // On any thread.
  std::future<GolferStroke> Ask(const GolferTurn& turn);

  // --- In the other process: answers until nobody asks any more.
  static void Answer();

 private:
  struct Question {
    GolferTurn Turn;
    std::promise<GolferStroke> Answer;
  };

  void work();
  GolferStroke ask(const GolferTurn& turn);

  std::mutex _lock;
  std::condition_variable _news;
  std::deque<Question> _questions;
  std::optional<OtherProcess> _process;
  bool _isOver = false;
  std::thread _worker;  // last: uses everything above
};
