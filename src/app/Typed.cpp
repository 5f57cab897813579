#include "app/Typed.hpp"

#include <iostream>
#include <sstream>

#include "app/Hands.hpp"
#include "engine/host/Keys.hpp"
#include "engine/ui/ScreenText.hpp"
#include "engine/ui/Touches.hpp"

namespace {

bool drag(Show& show, Vector2 from, Vector2 to) {
  constexpr int frames = 15;
  Touches::Press(from);
  for (int i = 1; i <= frames && show.NextFrame(); ++i) Touches::Move(from + (to - from) * (float(i) / frames));
  show.NextFrame();
  Touches::Release();
  return show.NextFrame();
}

bool touch(Show& show, Hands& hands, std::istream& words) {
  Vector2 from, to;
  if (!(words >> from.x >> from.y)) return false;
  return words >> to.x >> to.y ? drag(show, from, to) : hands.TapAt(from);
}

// Waits a little for a button that is still on its way.
bool tap(Hands& hands, const std::string& word) {
  for (int tries = 0; tries < 30; ++tries) {
    if (hands.Tap(word)) return true;
    if (!hands.Wait(0.1f)) return false;
  }
  return false;
}

bool follow(Show& show, Hands& hands, const std::string& line) {
  std::istringstream words(line);
  std::string order, rest;
  words >> order;
  if (order == "touch") return touch(show, hands, words);
  std::getline(words >> std::ws, rest);
  if (order == "tap") return tap(hands, rest);
  if (order == "back") return Keys::Press(Key::Back), show.NextFrame();
  if (order == "wait") return hands.Wait(std::stof(rest));
  if (order == "play") return hands.PlayUntil([] { return false; }, std::stof(rest)), true;
  if (order == "picture") return show.Save(rest), show.NextFrame();
  if (order == "text") return std::cout << ScreenText() << std::flush, true;
  return false;
}

}  // namespace

bool FollowOrders(Show& show) {
  Hands hands(show);
  bool allDone = true;
  for (std::string line; std::getline(std::cin, line);) {
    const bool isDone = line.empty() || follow(show, hands, line);
    if (!isDone) std::cerr << "Not done: " << line << '\n';
    allDone = allDone && isDone;
  }
  return allDone;
}
