#pragma once

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <optional>
#include <thread>

#include "app/OtherProcess.hpp"
#include "peers/GolferTurn.hpp"

// Thinks for golfers whom nobody plays, in a process of its own: a process has one course, and that of the game is
// needed for the game. The process starts with the first question.
class GolferProcess {
 public:
  GolferProcess() : _worker([this] { work(); }) {}
  ~GolferProcess();

  // Can be called on any thread.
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
