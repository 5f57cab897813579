#pragma once

#include <deque>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Template.hpp"
#include "engine/host/Log.hpp"
#include "engine/text/Text.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollView.hpp"

// Shows on the screen the last lines that the program has logged or written to this view. Any thread may write.
class LogView : public Component {
 public:
  Ref<ScrollView> scroll;
  Template<Label> textTemplate;
  int PoolSize = 40;  // the view keeps half as many lines
  FIELDS(scroll, textTemplate, PoolSize)

  void Write(std::string message, Color color = {});
  void Write(std::string_view format, Color color, const auto& first, const auto&... rest) {
    Write(FormatText(format, first, rest...), color);
  }
  void Clear();

  void OnWake() override { _tap.Before = Log::SetSink(&_tap); }
  void OnDestroyed() override { Log::SetSink(_tap.Before); }
  void OnFrame() override;

 private:
  struct ColorString {
    std::string Message;
    ::Color Color;
  };
  struct Tap : LogSink {
    explicit Tap(LogView& view) : View(view) {}
    void Write(LogLevel level, std::string_view text) override;
    LogView& View;
    LogSink* Before = nullptr;  // where the log went before; still gets every line
  };

  Tap _tap{*this};
  std::mutex _lock;
  std::vector<ColorString> _messageQueue;  // guarded by the lock
  std::deque<Ref<Label>> _usedTexts;       // the oldest first
};
