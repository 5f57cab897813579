/*
 * Gathers lines in a queue and makes labels of them once a frame, so that writing threads leave
 * the labels alone.
 */
#include "devtools/LogView.hpp"

#include <cstdio>

#include "engine/ComponentKind.hpp"
#include "engine/text/Verbatim.hpp"

COMPONENT(LogView)

void LogView::Tap::Write(LogLevel level, std::string_view text) {
  static constexpr Color colors[] = {{0.4f, 0.4f, 0.4f}, {}, {0.7f, 0.4f, 0}, {0.8f, 0.1f, 0.1f}};
  // The number of the level picks the colour, so a new level needs an entry in the array.
  View.Write(std::string(text), colors[std::size_t(level)]);
  if (Before != nullptr) return Before->Write(level, text);
  std::fprintf(stderr, "%s\n", Printable(text).c_str());
}

void LogView::Write(std::string message, Color color) {
  const std::scoped_lock lock(_lock);
  _messageQueue.push_back({std::move(message), color});
}

void LogView::OnFrame() {
  std::vector<ColorString> fresh;
  {
    const std::scoped_lock lock(_lock);
    // The swap keeps the lock short: writers don't wait while labels are made.
    fresh.swap(_messageQueue);
  }
  if (fresh.empty()) return;
  const std::size_t most = std::size_t(std::max(PoolSize / 2, 1));
  // Lines that would be pushed out at once are skipped: with 50 fresh ones and room for 20, it
  // starts at 30.
  for (std::size_t i = fresh.size() - std::min(fresh.size(), most); i < fresh.size(); ++i) {
    if (_usedTexts.size() < most) {
      _usedTexts.emplace_back(textTemplate.Make(&scroll->Content->Object()));
    } else {
      _usedTexts.push_back(_usedTexts.front());
      _usedTexts.pop_front();
    }
    _usedTexts.back()->Object().SetIndex(-1);
    _usedTexts.back()->SetText(std::move(fresh[i].Message));
    _usedTexts.back()->Color = fresh[i].Color;
  }
  scroll->SetVerticalPosition(0);
}

void LogView::Clear() {
  for (const Ref<Label>& text : _usedTexts) text->Object().Destroy();
  _usedTexts.clear();
}
