/*
 * Waits half a second, slides a label that is too long for its box, and starts over. OnFrame
 * counts the time and calls RunText once a round; the end of the tween, or a text that fits, leads
 * to reset(), which puts the text back and opens the next round.
 */
#include "ui/TextScrollLeftToRight.hpp"

#include <algorithm>

#include "engine/ComponentKind.hpp"
#include "engine/Time.hpp"
#include "engine/maths/Math.hpp"
#include "engine/ui/RectTransform.hpp"

COMPONENT(TextScrollLeftToRight)

void TextScrollLeftToRight::reset() {
  _isRun = false;
  _elapsed = 0;
  std::exchange(_sequence, {}).Kill();
  _width = RectTransform::Of(*this).Size().x - adjustWidth;
  if (!scrollText) return;
  scrollText->Rect().SetPivot({0, 0.5f});
  scrollText->Rect().SetAnchoredPosition({startOffsetX, 0});
}

void TextScrollLeftToRight::OnFrame() {
  constexpr float pause = 0.5f;
  _elapsed += Time::Delta();
  if (_elapsed <= pause || std::exchange(_isRun, true)) return;
  RunText();
}

void TextScrollLeftToRight::RunText() {
  if (!IsActive() || !scrollText) return;
  // With a box of 200 and a text of 260, 60 are hidden: the label becomes 260 wide and slides to
  // startOffsetX - 60.
  const float hidden = float(Math::RoundToInt(scrollText->PreferredWidth())) - _width;
  // A text that has no room would shrink.
  scrollText->Rect().SetSize({_width + std::max(hidden, 0.0f), scrollText->Rect().Size().y});
  if (hidden < 0 || hidden <= runWidth) return reset();
  Sequence run;
  run.Append(MoveTo(scrollText->Rect(), {startOffsetX - hidden, 0}, scrollTime));
  if (right) run.Append(MoveTo(scrollText->Rect(), {startOffsetX, 0}, scrollTime));
  // RunText is public and may be called while a slide is still running.
  _sequence.Kill();
  _sequence = run.Run().OnComplete([self = Ref(*this)] {
    if (self) self->reset();
  });
}
